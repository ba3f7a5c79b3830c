using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class CustomizationService(ServiceLogger logger) : ICustomizationService
{
    Dictionary<UserItemType, Dictionary<int, ICustomizationData>> items = [];

    public override void Load(XDocument data)
    {
        var root = data.RootNamed("Customization");
        items = new()
        {
            [UserItemType.Character] = Section("Character", item => new CustomizationCharacterData(item)),
            [UserItemType.Pet] = Section("Pet", item => new CustomizationPetData(item)),
            [UserItemType.Background] = Section("Background", item => new CustomizationBackgroundData(item)),
            [UserItemType.House] = Section("House", item => new CustomizationHouseData(item)),
            [UserItemType.DeathAnimation] = Section("DeathAnimation", item => new CustomizationDeathAnimationData(item)),
            [UserItemType.LobbyIcon] = Section("LobbyIcon", item => new CustomizationLobbyIconData(item)),
            [UserItemType.Scroll] = Section("Scroll", item => new CustomizationScrollData(item)),
            [UserItemType.Taunt] = Section("Taunt", item => new CustomizationTauntData(item)),
            [UserItemType.UITheme] = Section("UITheme", item => new CustomizationUIThemeData(item)),
        };
        logger.Log($"Added {GetCount(UserItemType.UITheme)} UI Themes!");

        Dictionary<int, ICustomizationData> Section(string kind, Func<XElement, ICustomizationData> read) =>
            root.Required($"Customization{kind}s").Elements(kind).Select(read).ToDictionary(item => item.id);
    }

    public override IReadOnlyDictionary<int, ICustomizationData> GetCommonData(UserItemType itemType) =>
        items.GetValueOrDefault(itemType) ?? [];
}
