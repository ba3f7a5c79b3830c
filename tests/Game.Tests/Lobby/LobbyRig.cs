/*
 * Lets tests read the lobby's role rows, buttons and countdown, and act on them through the screen
 * as a player would. The acting methods end in clicks or key presses and return the Rehearsal, so
 * calls can be chained. Part searches below one given control and throws unless exactly one match
 * bears the name.
 */
using Avalonia.VisualTree;

namespace Hollowmere.Game.Tests;

/// <summary>A player's hands and eyes in the lobby.</summary>
static class LobbyRig
{
    public static int[] RoleRows(this Rehearsal r) => [.. r.All<RoleListItem>().Select(row => row.Role!.Id)];

    public static bool IsCounting(this Rehearsal r) => r.Find<LobbyMoonController>().IsCounting;

    public static bool Offers(this Rehearsal r, string name) =>
        r.All<Control>().Any(each => each.Name == name && each.IsEffectivelyEnabled);

    public static T Part<T>(this Control whole, string name) where T : Control =>
        whole.GetVisualDescendants().OfType<T>().Single(part => part.Name == name);

    public static Rehearsal Say(this Rehearsal r, string text) => r.Type("chatInput", text).Press(Key.Enter);

    public static Rehearsal Strike(this Rehearsal r, int row) => r.Click(r.All<RoleListItem>().ElementAt(row).Part<Button>("RemoveButton"));

    public static Rehearsal Pick(this Rehearsal r, params int[] roles)
    {
        if (!r.Find<Panel>("Square").Part<HostControlPanelController>("HostPanel").IsLowered) r.Click("AddRoleButton").Settle();
        foreach (var role in roles)
        {
            var categories = r.Services.LobbyService.CurrentLobby!.GameMode.Catalog!.Entries;
            // The position among the catalog's entries doubles as the position of the category's
            // radio button, so both must keep one order. A role in no category gives -1, on which
            // ElementAt throws.
            var category = categories.FindIndex(entry => entry.RoleConfigs.Exists(offer => offer.Role.Id == role));
            r.Click(r.All<RadioButton>().ElementAt(category));
            r.Click(r.All<CatalogCard>().Single(card => card.Offer.Role.Id == role).Part<Button>("AddButton"));
        }
        return r;
    }
}
