/*
 * Shows the wardrobe, with its drawers, scrolls and will, and the player's profile. A state starts
 * from an ordinary account with AtHome, from a full inventory with OwningEverything, or from a
 * given look with Wearing, and then opens the wardrobe or profile. Looks arrive as a
 * SelectionSettingsMessage, as they would from the server, while the inventory is filled directly
 * in the client's UserService.
 */
using static Hollowmere.Protocol.ItemType;

namespace Hollowmere.Gallery;

public static class WardrobeStates
{
    public static void Newcomer(Rehearsal r) => r.AtHome().InWardrobe();

    [BothLayouts]
    public static void Dressed(Rehearsal r) => r.OwningEverything().InWardrobe().Click("CharacterDrawer");

    public static void InWinter(Rehearsal r) =>
        Wearing(r, new() { character = 13, house = 2, background = 2, pet = 4, uiTheme = 1 }).Click("DeathAnimationDrawer");

    public static void AtHarvest(Rehearsal r) =>
        Wearing(r, new() { character = 14, house = 1, background = 1, pet = 2, uiTheme = 2 }).Click("PetDrawer");

    public static void ByChance(Rehearsal r) =>
        Wearing(r, new() { character = -3, house = -3, background = 3, pet = -2, uiTheme = 3 }).Click("UIThemeDrawer");

    [BothLayouts]
    public static void Characters(Rehearsal r) =>
        r.OwningEverything().InWardrobe().Open(Character).Click("FilterButton").Click(r.Cell(12));

    public static void Pets(Rehearsal r) => r.OwningEverything().InWardrobe().Open(Pet);

    public static void Houses(Rehearsal r) => r.OwningEverything().InWardrobe().Open(House);

    public static void Scenery(Rehearsal r) => r.OwningEverything().InWardrobe().Open(Background);

    public static void Badges(Rehearsal r) => r.OwningEverything().InWardrobe().Open(LobbyIcon);

    public static void Farewells(Rehearsal r) => r.OwningEverything().InWardrobe().Open(ItemType.DeathAnimation);

    public static void Colours(Rehearsal r) => r.AtHome().InWardrobe().Open(UITheme);

    [BothLayouts]
    public static void Scrolls(Rehearsal r) => r.OwningEverything().InWardrobe().Click("ScrollsEditButton").Settle().Click(r.Cell(2));

    [BothLayouts]
    public static void SpentScroll(Rehearsal r)
    {
        // The entry stays with a count of 0 and is not removed. Jester is also among the scrolls
        // that OwningEverything equips, so the spent scroll is one that the player still carries.
        r.OwningEverything().Services.UserService.Inventory[Scroll][RoleIds.Jester] = 0;
        r.InWardrobe().Click("ScrollsEditButton").Settle().Click(r.Cell(RoleIds.Jester));
    }

    /// <summary>
    /// The second Type names no control, so the will comes out whole only if the click on NameBlank
    /// leaves the input ready for more.
    /// </summary>
    [BothLayouts]
    public static void Will(Rehearsal r) => r.AtHome().InWardrobe().Click("WillTemplatesButton").Settle()
        .Type("WillTemplateInput", "I am ").Click("NameBlank").Type(", and I tell no lies.\nNight 1: ");

    [BothLayouts]
    public static void Profile(Rehearsal r) => r.AtHome().Click("ProfileButton");

    [BothLayouts]
    public static void ProfileScrolls(Rehearsal r) => r.AtHome().Click("ProfileButton").Settle().Click("ScrollsTab").Pass(1);

    public static void ProfileTaunts(Rehearsal r) => r.AtHome().Click("ProfileButton").Settle().Click("TauntsTab");

    /// <summary>
    /// Expects the home scene to be showing; unlike InShop, it does not go there by itself.
    /// </summary>
    public static Rehearsal InWardrobe(this Rehearsal r) => r.Click("CustomizationButton").Settle();

    /// <summary>At home, with the whole catalogue. The town knows nothing of it.</summary>
    public static Rehearsal OwningEverything(this Rehearsal r)
    {
        var user = r.AtHome().Services.UserService;
        // Ids below zero are kept out of the inventory, though they can be worn: ByChance wears
        // -3, and the look below carries the scroll -2.
        foreach (var kind in Enum.GetValues<ItemType>())
            user.Inventory.AddIfNotOwned(kind, [.. r.Services.CustomizationService.GetCommonData(kind).Keys.Where(id => id >= 0)]);
        UserSelections look = new() { character = 3, pet = 1, inGameName = "Oda Thistle", scrolls = [RoleIds.Sheriff, RoleIds.Jester, -2] };
        return r.Hear(new Server.SelectionSettingsMessage { Selections = look });
    }

    /// <summary>Pulls out a drawer that is shut, and clicks it again.</summary>
    public static Rehearsal Open(this Rehearsal r, ItemType type) =>
        r.Click($"{type}Drawer").Settle().Click($"{type}Drawer").Settle();

    /// <summary>
    /// Throws if no cell on screen has the id, so the drawer or the scroll editor must be open
    /// first.
    /// </summary>
    public static CustomizationSelectionListItem Cell(this Rehearsal r, int id) =>
        r.All<CustomizationSelectionListItem>().First(cell => cell.Id == id);

    /// <summary>
    /// The look is heard before the wardrobe opens, so the wardrobe starts with it on. Nothing is
    /// added to the inventory.
    /// </summary>
    static Rehearsal Wearing(Rehearsal r, UserSelections look) =>
        r.AtHome().Hear(new Server.SelectionSettingsMessage { Selections = look }).InWardrobe();
}
