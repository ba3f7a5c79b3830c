using System.Xml.Linq;
using static Hollowmere.Core.ICustomizationData;

namespace Hollowmere.Core;

/// <summary>
/// Every cosmetic item, by kind and id. A negative id that means nothing to a kind reads as 0; an unknown one gives null.
/// </summary>
public abstract class ICustomizationService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    public abstract IReadOnlyDictionary<int, ICustomizationData> GetCommonData(ItemType itemType);

    /// <summary>Exactly this item, which must exist.</summary>
    public ICustomizationData GetCommonData(ItemType itemType, int id) => GetCommonData(itemType)[id];

    public int GetCount(ItemType type) => GetCommonData(type).Count;

    public CustomizationHouseData? GetHouseData(int id) => Find<CustomizationHouseData>(ItemType.House, id, RandomId);

    public CustomizationCharacterData? GetCharacterData(int id) => Find<CustomizationCharacterData>(ItemType.Character, id, RandomId);

    public CustomizationBackgroundData? GetBackgroundData(int id) => Find<CustomizationBackgroundData>(ItemType.Background, id);

    public CustomizationPetData? GetPetData(int id) => Find<CustomizationPetData>(ItemType.Pet, id, RandomId, NoneId);

    public CustomizationLobbyIconData? GetLobbyIconData(int id) => Find<CustomizationLobbyIconData>(ItemType.LobbyIcon, id);

    public CustomizationScrollData? GetScrollData(int id) => Find<CustomizationScrollData>(ItemType.Scroll, id, NoneId);

    public CustomizationTauntData? GetTauntData(int id) => Find<CustomizationTauntData>(ItemType.Taunt, id);

    public CustomizationUIThemeData? GetUIThemeData(int id) => Find<CustomizationUIThemeData>(ItemType.UITheme, id);

    /// <summary>Also points the item's preview and tile at this character's movie.</summary>
    public CustomizationDeathAnimationData? GetDeathAnimationData(int animId, int characterId)
    {
        var death = Find<CustomizationDeathAnimationData>(ItemType.DeathAnimation, animId);
        if (death is not null && Find<CustomizationCharacterData>(ItemType.Character, characterId) is { } character)
            death.PreviewFile = death.TileFile = $"{character.File}/{death.DeathAnimationName}";
        return death;
    }

    T? Find<T>(ItemType kind, int id, params ReadOnlySpan<int> specialIds) where T : ICustomizationData =>
        (T?)GetCommonData(kind).GetValueOrDefault(id >= 0 || specialIds.Contains(id) ? id : 0);
}
