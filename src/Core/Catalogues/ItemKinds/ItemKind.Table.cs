/*
 * Holds the one table from which the catalogues, the shop and the inventory learn how kinds
 * differ. ItemKind.Find searches it by type, CustomizationService reads each row that has
 * Customization, and ShopCatalogue reads each row that has a Shelf. The functions in a row are
 * only stored here and run later, on an item's element, a message or the player's selections. What
 * a row leaves out keeps the default of ItemKind: Pet is read from "Pet" elements in "ShopPets",
 * while Currency must name its list and element itself. Type and Shelf must each be unique,
 * because both serve as dictionary keys.
 */
using static Hollowmere.Protocol.Client.SystemCommandId;
using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Core;

public sealed partial class ItemKind
{
    /// <summary>Every kind. What is worn lies in the wardrobe's drawers in this order.</summary>
    public static IReadOnlyList<ItemKind> All { get; } =
    [
        new(ItemType.Character)
        {
            // The other rows follow this pattern. Movies gives the animation for the tile and the
            // one for the purchase panel, here the same for each character; a row without Movies
            // has its Images read from the elements in Pictures. Once turns a list of ids into
            // counts of one, so 3, 3, 7 becomes 3 and 7, each owned once, where Counted keeps the
            // numbers sent. Choice returns a reference, so the same function serves to read and to
            // write the field. HasRandom lets the id for a random choice through ItemKind's users
            // such as ICustomizationService.Find, which otherwise reads a negative id as 0.
            Shelf = Shop.CategoryType.Character, Heading = "GUI_CUSTOMIZATION_CHARACTERS",
            Movies = _ => ("TopIdle", "TopIdle"), Customization = (kind, item) => new CustomizationCharacterData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedCharactersMessage>(message => message.characters),
            Choice = selections => ref selections.character, HasRandom = true, GrantCommand = GrantCharacter,
        },
        new(ItemType.Pet)
        {
            Shelf = Shop.CategoryType.Pet, Heading = "GUI_CUSTOMIZATION_PETS",
            Movies = _ => ("TopIdle", "TopIdle"), Customization = (kind, item) => new CustomizationPetData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedPetsMessage>(message => message.pets),
            Choice = selections => ref selections.pet, HasRandom = true, HasNone = true, GrantCommand = GrantPet,
        },
        new(ItemType.House)
        {
            Shelf = Shop.CategoryType.House, Heading = "GUI_CUSTOMIZATION_HOUSES",
            Pictures = ["DayFile", "NightFile"], Customization = (kind, item) => new CustomizationHouseData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedHousesMessage>(message => message.houses),
            Choice = selections => ref selections.house, HasRandom = true, GrantCommand = GrantHouse,
        },
        new(ItemType.Background)
        {
            Shelf = Shop.CategoryType.Background, Heading = "GUI_CUSTOMIZATION_MAPS",
            Pictures = ["DayFile", "NightFile"], Customization = (kind, item) => new CustomizationBackgroundData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedBackgroundsMessage>(message => message.backgrounds),
            Choice = selections => ref selections.background, GrantCommand = GrantBackground,
        },
        new(ItemType.LobbyIcon)
        {
            Shelf = Shop.CategoryType.LobbyIcon, Heading = "GUI_CUSTOMIZATION_LOBBY_ICONS",
            Pictures = ["File"], Customization = (kind, item) => new CustomizationLobbyIconData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedLobbyIconsMessage>(message => message.lobbyIcons),
            Choice = selections => ref selections.lobbyIcon, GrantCommand = GrantLobbyIcon,
        },
        new(ItemType.DeathAnimation)
        {
            Shelf = Shop.CategoryType.DeathAnimation, Heading = "GUI_CUSTOMIZATION_DEATH",
            Movies = item => (item.TextOf("DeathAnimationName"), item.TextOf("DeathAnimationName")),
            Customization = (kind, item) => new CustomizationDeathAnimationData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedDeathAnimationsMessage>(message => message.deathAnimations),
            Choice = selections => ref selections.deathAnimation, GrantCommand = GrantDeathAnimation,
        },
        new(ItemType.UITheme)
        {
            Heading = "GUI_CUSTOMIZATION_UITHEMES", Customization = (kind, item) => new CustomizationUIThemeData(kind, item),
            Owned = OwnedList.Once<Server.PurchasedThemesMessage>(message => message.themes),
            Choice = selections => ref selections.uiTheme,
        },
        new(ItemType.Scroll)
        {
            Shelf = Shop.CategoryType.Scroll,
            Pictures = ["File"], Customization = (kind, item) => new CustomizationScrollData(kind, item),
            Owned = OwnedList.Counted<Server.PurchasedScrollsMessage>(message => message.scrolls),
            HasNone = true, GrantCommand = GrantScroll,
        },
        new(ItemType.Taunt)
        {
            Shelf = Shop.CategoryType.Taunt,
            Movies = _ => ("Preview", "FullPreview"), Customization = (kind, item) => new CustomizationTauntData(kind, item),
            Owned = OwnedList.Counted<Server.PurchasedTauntsMessage>(message => message.taunts),
        },
        new(ItemType.Pack)
        {
            Shelf = Shop.CategoryType.Pack, ResultCategory = ResultCategory.Pack,
            Owned = OwnedList.Once<Server.PurchasedPacksMessage>(message => message.packs), GrantCommand = GrantPack,
        },
        new(ItemType.Currency)
        {
            Shelf = Shop.CategoryType.TownPoints, ResultCategory = ResultCategory.Currency,
            ShopList = "ShopCurrencyItems", ShopElement = "ShopCurrencyItem",
        },
        new(ItemType.AccountItem)
        {
            Shelf = Shop.CategoryType.Account,
            Owned = OwnedList.Once<Server.PurchasedAccountItemsMessage>(message => message.items), GrantCommand = GrantAccountItem,
        },
        new(ItemType.Potion)
        {
            Shelf = Shop.CategoryType.Potion, ResultCategory = ResultCategory.Potion, ShopElement = "ShopPotion",
        },
    ];
}
