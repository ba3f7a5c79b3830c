using System.Xml.Linq;
using static Hollowmere.Core.ICustomizationData;

namespace Hollowmere.Core;

/// <summary>
/// Every cosmetic item, by kind and id. A negative id that means nothing to a kind reads as 0; an unknown one gives null.
/// </summary>
public abstract class ICustomizationService : ILoaded<XDocument>
{
    public abstract void Load(XDocument data);

    public abstract IReadOnlyDictionary<int, ICustomizationData> GetCommonData(UserItemType itemType);

    /// <summary>Exactly this item, which must exist.</summary>
    public ICustomizationData GetCommonData(UserItemType itemType, int id) => GetCommonData(itemType)[id];

    public int GetCount(UserItemType type) => GetCommonData(type).Count;

    public CustomizationHouseData? GetHouseData(int id) => Find<CustomizationHouseData>(UserItemType.House, id, RandomId);

    public CustomizationCharacterData? GetCharacterData(int id) => Find<CustomizationCharacterData>(UserItemType.Character, id, RandomId);

    public CustomizationBackgroundData? GetBackgroundData(int id) => Find<CustomizationBackgroundData>(UserItemType.Background, id);

    public CustomizationPetData? GetPetData(int id) => Find<CustomizationPetData>(UserItemType.Pet, id, RandomId, NoneId);

    public CustomizationLobbyIconData? GetLobbyIconData(int id) => Find<CustomizationLobbyIconData>(UserItemType.LobbyIcon, id);

    public CustomizationScrollData? GetScrollData(int id) => Find<CustomizationScrollData>(UserItemType.Scroll, id, NoneId);

    public CustomizationUIThemeData? GetUIThemeData(int id) => Find<CustomizationUIThemeData>(UserItemType.UITheme, id);

    /// <summary>Also points the item's preview and tile at this character's movie.</summary>
    public CustomizationDeathAnimationData? GetDeathAnimationData(int animId, int characterId)
    {
        var death = Find<CustomizationDeathAnimationData>(UserItemType.DeathAnimation, animId);
        if (death is not null && Find<CustomizationCharacterData>(UserItemType.Character, characterId) is { } character)
            death.PreviewFile = death.TileFile = $"{character.File}/{death.DeathAnimationName}";
        return death;
    }

    T? Find<T>(UserItemType kind, int id, params ReadOnlySpan<int> specialIds) where T : ICustomizationData =>
        (T?)GetCommonData(kind).GetValueOrDefault(id >= 0 || specialIds.Contains(id) ? id : 0);
}
