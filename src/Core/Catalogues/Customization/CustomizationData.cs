/*
 * Models the cosmetic items, one class per kind, each filled from an XML element on construction.
 * The base class reads the common fields and takes one file for both preview and tile; a subclass
 * picks that file and the preview type, and may replace the tile afterwards. Item type and shop
 * shelf come from the ItemKind passed in, not from the XML. Absent elements give "", 0 or false.
 */
using System.Drawing;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>A still picture, or a movie.</summary>
public enum PreviewType { Image, Lwf }

/// <summary>What every cosmetic item has.</summary>
public abstract class ICustomizationData(ItemKind kind, XElement item, PreviewType previewType, string file)
{
    public int id { get; } = item.IntOf("id");
    public string Name { get; } = item.TextOf("Name");
    public PreviewType previewType { get; } = previewType;
    public string PreviewFile { get; set; } = file;
    public string TileFile { get; set; } = file;

    /// <summary>The tile by night, where the kind has one.</summary>
    public string? TileToggleFile { get; protected init; }

    /// <summary>
    /// Asked of the kind each time, so items of one kind cannot disagree.
    /// </summary>
    public ItemType CustomizationUserItemType => kind.Type;
    public Shop.CategoryType ShopCategoryType => kind.Shelf;

    /// <summary>
    /// Open to subclasses through init, because a death animation overrides what is read here.
    /// </summary>
    public float PreviewOffsetX { get; protected init; } = item.FloatOf("PreviewOffsetX");
    public float PreviewOffsetY { get; protected init; } = item.FloatOf("PreviewOffsetY");
    public float ScaleX { get; } = item.FloatOf("ScaleX");
    public float ScaleY { get; } = item.FloatOf("ScaleY");
}

/// <summary>
/// The base constructor needs the path before the File property can be used, so the element is read
/// twice. The movies are those that CharacterService names: "TopIdle" and "Dead" in the character's
/// folder.
/// </summary>
public sealed class CustomizationCharacterData(ItemKind kind, XElement item)
    : ICustomizationData(kind, item, PreviewType.Lwf, item.TextOf("File") + "/TopIdle")
{
    /// <summary>The folder of its movies.</summary>
    public string File { get; } = item.TextOf("File");

    public string DeathPoseFile => File + "/Dead";
}

public sealed class CustomizationPetData(ItemKind kind, XElement item)
    : ICustomizationData(kind, item, PreviewType.Lwf, item.TextOf("File") + "/TopIdle")
{
    /// <summary>
    /// The mourning pose is the pet's "Hanging" movie, in the same folder as its preview.
    /// </summary>
    public string MourningPoseFile { get; } = item.TextOf("File") + "/Hanging";
    public bool UseEndGameMourningPose { get; } = item.BoolOf("UseEndGameMourningPose");
}

public sealed class CustomizationHouseData : ICustomizationData
{
    /// <summary>
    /// The base first sets the tile to the preview file; the body then replaces it with the day
    /// picture. If &lt;DayFile&gt; is absent the tile becomes "" and does not fall back to the
    /// preview.
    /// </summary>
    public CustomizationHouseData(ItemKind kind, XElement item)
        : base(kind, item, PreviewType.Image, item.TextOf("PreviewFile")) =>
        (TileFile, TileToggleFile) = (item.TextOf("DayFile"), item.TextOf("NightFile"));
}

public sealed class CustomizationBackgroundData : ICustomizationData
{
    /// <summary>
    /// The tiles come from the same &lt;DayFile&gt; and &lt;NightFile&gt; names that BackgroundData
    /// reads. An absent night picture gives "", while null is left to kinds that have none.
    /// </summary>
    public CustomizationBackgroundData(ItemKind kind, XElement item)
        : base(kind, item, PreviewType.Image, item.TextOf("PreviewFile")) =>
        (TileFile, TileToggleFile) = (item.TextOf("DayFile"), item.TextOf("NightFile"));
}

/// <summary>A way to die. Each character has its own movie of it; the files are those of the character that was looked up last.</summary>
public sealed class CustomizationDeathAnimationData : ICustomizationData
{
    /// <summary>
    /// No file is read from the element, since the movie depends on a character as well; the
    /// settable file properties take it later.
    /// </summary>
    public CustomizationDeathAnimationData(ItemKind kind, XElement item)
        : base(kind, item, PreviewType.Lwf, "")
    {
        DeathAnimationName = item.TextOf("DeathAnimationName");
        // Runs after the base has read the offsets, so any in the element are ignored. The scales
        // are kept.
        PreviewOffsetX = PreviewOffsetY = 0;
    }

    public string DeathAnimationName { get; }
}

/// <summary>
/// One picture serves as both preview and tile.
/// </summary>
public sealed class CustomizationLobbyIconData(ItemKind kind, XElement item)
    : ICustomizationData(kind, item, PreviewType.Image, item.TextOf("File"));

public sealed class CustomizationTauntData(ItemKind kind, XElement item)
    : ICustomizationData(kind, item, PreviewType.Image, item.TextOf("File"));

public sealed class CustomizationScrollData(ItemKind kind, XElement item)
    : ICustomizationData(kind, item, PreviewType.Image, item.TextOf("File"))
{
    /// <summary>
    /// Without the element this is 0, which cannot be told from a written 0.
    /// </summary>
    public int Role { get; } = item.IntOf("Role");
    public int Odds { get; } = item.IntOf("Odds");
}

/// <summary>
/// Themes share one fixed picture, so only the tints, name and id tell them apart; a &lt;File&gt;
/// in the element has no effect.
/// </summary>
public sealed class CustomizationUIThemeData(ItemKind kind, XElement item)
    : ICustomizationData(kind, item, PreviewType.Image, "ui/shared/Light_Gradient_Backing.png")
{
    public Color PrimaryTint { get; } = item.TextOf("PrimaryTint").ParseColor();
    public Color SecondaryTint { get; } = item.TextOf("SecondaryTint").ParseColor();
}
