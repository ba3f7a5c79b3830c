using System.Drawing;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>A still picture, or a movie.</summary>
public enum PreviewType { Image, Lwf }

/// <summary>What every cosmetic item has.</summary>
public abstract class ICustomizationData(XElement item, ItemType kind, Shop.CategoryType category, PreviewType previewType, string file)
{
    /// <summary>The items that stand for "pick one by chance" and for "no pet" or "no scroll".</summary>
    public const int RandomId = -3, NoneId = -2;

    public int id { get; } = item.IntOf("id");
    public string Name { get; } = item.TextOf("Name");
    public PreviewType previewType { get; } = previewType;
    public string PreviewFile { get; set; } = file;
    public string TileFile { get; set; } = file;

    /// <summary>The tile by night, where the kind has one.</summary>
    public string? TileToggleFile { get; protected init; }

    public ItemType CustomizationUserItemType { get; } = kind;
    public Shop.CategoryType ShopCategoryType { get; } = category;

    public float PreviewOffsetX { get; protected init; } = item.FloatOf("PreviewOffsetX");
    public float PreviewOffsetY { get; protected init; } = item.FloatOf("PreviewOffsetY");
    public float ScaleX { get; } = item.FloatOf("ScaleX");
    public float ScaleY { get; } = item.FloatOf("ScaleY");
}

public sealed class CustomizationCharacterData(XElement item)
    : ICustomizationData(item, ItemType.Character, Shop.CategoryType.Character, PreviewType.Lwf, item.TextOf("File") + "/TopIdle")
{
    /// <summary>The folder of its movies.</summary>
    public string File { get; } = item.TextOf("File");

    public string DeathPoseFile => File + "/Dead";
}

public sealed class CustomizationPetData(XElement item)
    : ICustomizationData(item, ItemType.Pet, Shop.CategoryType.Pet, PreviewType.Lwf, item.TextOf("File") + "/TopIdle")
{
    public string MourningPoseFile { get; } = item.TextOf("File") + "/Hanging";
    public bool UseEndGameMourningPose { get; } = item.BoolOf("UseEndGameMourningPose");
}

public sealed class CustomizationHouseData : ICustomizationData
{
    public CustomizationHouseData(XElement item)
        : base(item, ItemType.House, Shop.CategoryType.House, PreviewType.Image, item.TextOf("PreviewFile")) =>
        (TileFile, TileToggleFile) = (item.TextOf("DayFile"), item.TextOf("NightFile"));
}

public sealed class CustomizationBackgroundData : ICustomizationData
{
    public CustomizationBackgroundData(XElement item)
        : base(item, ItemType.Background, Shop.CategoryType.Background, PreviewType.Image, item.TextOf("PreviewFile")) =>
        (TileFile, TileToggleFile) = (item.TextOf("DayFile"), item.TextOf("NightFile"));
}

/// <summary>Its files are those of the character with which it was looked up last.</summary>
public sealed class CustomizationDeathAnimationData : ICustomizationData
{
    public CustomizationDeathAnimationData(XElement item)
        : base(item, ItemType.DeathAnimation, Shop.CategoryType.DeathAnimation, PreviewType.Lwf, "") =>
        (DeathAnimationName, PreviewOffsetX, PreviewOffsetY) = (item.TextOf("DeathAnimationName"), 0, 0);

    public string DeathAnimationName { get; }
}

public sealed class CustomizationLobbyIconData(XElement item)
    : ICustomizationData(item, ItemType.LobbyIcon, Shop.CategoryType.LobbyIcon, PreviewType.Image, item.TextOf("File"));

public sealed class CustomizationTauntData(XElement item)
    : ICustomizationData(item, ItemType.Taunt, Shop.CategoryType.Taunt, PreviewType.Image, item.TextOf("File"));

public sealed class CustomizationScrollData(XElement item)
    : ICustomizationData(item, ItemType.Scroll, Shop.CategoryType.Scroll, PreviewType.Image, item.TextOf("File"))
{
    public int Role { get; } = item.IntOf("Role");
    public int Odds { get; } = item.IntOf("Odds");
}

public sealed class CustomizationUIThemeData(XElement item)
    : ICustomizationData(item, ItemType.UITheme, Shop.CategoryType.Undefined, PreviewType.Image, "ui/shared/Light_Gradient_Backing.png")
{
    public Color PrimaryTint { get; } = item.TextOf("PrimaryTint").ParseColor();
    public Color SecondaryTint { get; } = item.TextOf("SecondaryTint").ParseColor();
}
