using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class CustomizationService(ServiceLogger logger) : ICustomizationService
{
    Dictionary<ItemType, Dictionary<int, ICustomizationData>> items = [];

    public override void Load(XDocument data)
    {
        var root = data.RootNamed("Customization");
        items = new()
        {
            [ItemType.Character] = Section("Character", item => new CustomizationCharacterData(item)),
            [ItemType.Pet] = Section("Pet", item => new CustomizationPetData(item)),
            [ItemType.Background] = Section("Background", item => new CustomizationBackgroundData(item)),
            [ItemType.House] = Section("House", item => new CustomizationHouseData(item)),
            [ItemType.DeathAnimation] = Section("DeathAnimation", item => new CustomizationDeathAnimationData(item)),
            [ItemType.LobbyIcon] = Section("LobbyIcon", item => new CustomizationLobbyIconData(item)),
            [ItemType.Scroll] = Section("Scroll", item => new CustomizationScrollData(item)),
            [ItemType.Taunt] = Section("Taunt", item => new CustomizationTauntData(item)),
            [ItemType.UITheme] = Section("UITheme", item => new CustomizationUIThemeData(item)),
        };
        logger.Log($"Added {GetCount(ItemType.UITheme)} UI Themes!");

        Dictionary<int, ICustomizationData> Section(string kind, Func<XElement, ICustomizationData> read) =>
            root.Required($"Customization{kind}s").Elements(kind).Select(read).ToDictionary(item => item.id);
    }

    public override IReadOnlyDictionary<int, ICustomizationData> GetCommonData(ItemType itemType) =>
        items.GetValueOrDefault(itemType) ?? [];
}
