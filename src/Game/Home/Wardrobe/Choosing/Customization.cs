using static Hollowmere.Game.CustomizationType;

namespace Hollowmere.Game;

public enum CustomizationType { Character, Pet, House, Background, LobbyIcon, DeathAnimation, Scroll, Name, UITheme }

/// <summary>What the wardrobe asks about a kind of thing. Scrolls and the name have ways of their own.</summary>
public static class Customization
{
    public enum SortOrder { Alphabetical = 1, Chronological }

    /// <summary>The server may replace the record at any time, so nobody keeps it.</summary>
    static UserSelections Selections => Services.UserService.Selections;

    extension(CustomizationType type)
    {
        public string GuiTag => type switch
        {
            Character => "GUI_CUSTOMIZATION_CHARACTERS",
            Pet => "GUI_CUSTOMIZATION_PETS",
            House => "GUI_CUSTOMIZATION_HOUSES",
            Background => "GUI_CUSTOMIZATION_MAPS",
            LobbyIcon => "GUI_CUSTOMIZATION_LOBBY_ICONS",
            CustomizationType.DeathAnimation => "GUI_CUSTOMIZATION_DEATH",
            UITheme => "GUI_CUSTOMIZATION_UITHEMES",
            _ => "",
        };

        public UserItemType ItemType => type switch
        {
            Character => UserItemType.Character,
            Pet => UserItemType.Pet,
            House => UserItemType.House,
            Background => UserItemType.Background,
            LobbyIcon => UserItemType.LobbyIcon,
            CustomizationType.DeathAnimation => UserItemType.DeathAnimation,
            UITheme => UserItemType.UITheme,
            _ => UserItemType.Undefined,
        };

        public ICustomizationData? Chosen => type.Find(Choice(type));

        public void Choose(int id)
        {
            Choice(type) = id;
            if (type == UITheme) Services.ThemeService.LoadTheme(id, transition: true);
        }

        public ICustomizationData? Find(int id) => type switch
        {
            Character => Services.CustomizationService.GetCharacterData(id),
            Pet => Services.CustomizationService.GetPetData(id),
            House => Services.CustomizationService.GetHouseData(id),
            Background => Services.CustomizationService.GetBackgroundData(id),
            LobbyIcon => Services.CustomizationService.GetLobbyIconData(id),
            CustomizationType.DeathAnimation => Services.CustomizationService.GetDeathAnimationData(id, Selections.character),
            UITheme => Services.CustomizationService.GetUIThemeData(id),
            _ => null,
        };

        /// <summary>What the player owns of the kind, and last "none" and "by chance" where they make sense.</summary>
        public List<ICustomizationData> Choices(string filter, SortOrder order)
        {
            var table = Services.UserService.Inventory[type.ItemType];
            var owned = table.Where(entry => entry.Value > 0).Select(entry => type.Find(entry.Key)).OfType<ICustomizationData>()
                .Where(item => item.Name == "" || Fits(item));
            List<ICustomizationData> choices = order == SortOrder.Alphabetical
                ? [.. owned.OrderBy(item => item.Name, StringComparer.InvariantCultureIgnoreCase).ThenBy(item => item.id)]
                : [.. owned.OrderByDescending(item => item.id)];
            if (type == Pet) Append(UserSelections.NO_PET);
            if (type is Character or House or Pet && table.Count > 1) Append(UserSelections.RANDOM_SELECTION);
            return choices;

            bool Fits(ICustomizationData item) => item.Name.Contains(filter, StringComparison.InvariantCultureIgnoreCase);

            void Append(int id)
            {
                if (type.Find(id) is { } item && Fits(item)) choices.Add(item);
            }
        }
    }

    static ref int Choice(CustomizationType type)
    {
        switch (type)
        {
            case Character: return ref Selections.character;
            case Pet: return ref Selections.pet;
            case House: return ref Selections.house;
            case Background: return ref Selections.background;
            case LobbyIcon: return ref Selections.lobbyIcon;
            case CustomizationType.DeathAnimation: return ref Selections.deathAnimation;
            case UITheme: return ref Selections.uiTheme;
            default: throw new ArgumentOutOfRangeException(nameof(type), type, "Unhandled customization type.");
        }
    }
}
