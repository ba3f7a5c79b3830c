using System.Xml.Linq;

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

    public CustomizationHouseData? GetHouseData(int id) => (CustomizationHouseData?)Find(ItemType.House, id);

    public CustomizationCharacterData? GetCharacterData(int id) => (CustomizationCharacterData?)Find(ItemType.Character, id);

    public CustomizationBackgroundData? GetBackgroundData(int id) => (CustomizationBackgroundData?)Find(ItemType.Background, id);

    public CustomizationPetData? GetPetData(int id) => (CustomizationPetData?)Find(ItemType.Pet, id);

    public CustomizationLobbyIconData? GetLobbyIconData(int id) => (CustomizationLobbyIconData?)Find(ItemType.LobbyIcon, id);

    public CustomizationScrollData? GetScrollData(int id) => (CustomizationScrollData?)Find(ItemType.Scroll, id);

    public CustomizationTauntData? GetTauntData(int id) => (CustomizationTauntData?)Find(ItemType.Taunt, id);

    public CustomizationUIThemeData? GetUIThemeData(int id) => (CustomizationUIThemeData?)Find(ItemType.UITheme, id);

    public CustomizationDeathAnimationData? GetDeathAnimationData(int animId, int characterId) =>
        (CustomizationDeathAnimationData?)Find(ItemType.DeathAnimation, animId, characterId);

    /// <summary>An item of any kind. A way to die gets this character's movie for its preview and its tile.</summary>
    public ICustomizationData? Find(ItemType type, int id, int characterId = 0)
    {
        var kind = ItemKind.Of(type);
        var isKnown = id >= 0
            || (id == UserSelections.RANDOM_SELECTION && kind.HasRandom) || (id == UserSelections.NO_PET && kind.HasNone);
        var item = GetCommonData(type).GetValueOrDefault(isKnown ? id : 0);
        // Chance, a negative id, has no movie of a death.
        if (item is CustomizationDeathAnimationData death && GetCharacterData(Math.Max(0, characterId)) is { } character)
            death.PreviewFile = death.TileFile = $"{character.File}/{death.DeathAnimationName}";
        return item;
    }
}
