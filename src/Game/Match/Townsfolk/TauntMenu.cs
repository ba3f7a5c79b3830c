/*
 * Builds the menu of taunts that the player can use on one target. Offers filters the inventory by
 * the current phase, and For turns each result into an option that sends the taunt to the target's
 * seat.
 */
namespace Hollowmere.Game;

/// <summary>The player's own taunts, as far as the hour allows them.</summary>
static class TauntMenu
{
    static IServiceLocator Services => GlobalServiceLocator.Instance!;

    public static List<TauntItem> Offers(Player target)
    {
        var (match, taunts) = (Services.GameService.ActiveGameState, Services.TauntService);
        // A taunt needs a count above 0, valid data and a phase that matches its kind. One meant
        // for both day and night passes in either.
        return
        [
            .. from owned in Services.UserService.Inventory[UserItemType.Taunt]
               where owned.Value > 0 && taunts.IsValidTaunt(owned.Key)
               let data = taunts.GetTauntData(owned.Key)
               where (data.IsDayTaunt() && match.IsInTauntableDayPhase()) || (data.IsNightTaunt() && match.IsInTauntableNightPhase())
               select new TauntItem(target, data, owned.Value),
        ];
    }

    public static ChoiceMenu For(Player target)
    {
        var game = Services.GameService;
        var menu = new ChoiceMenu("role-jester", UIController.l10n("GUI_TAUNT_MENU_TITLE", ("name", MatchMarkup.SeatName(target))),
            Offers(target).Select(taunt =>
                new ChoiceMenu.Option($"<b>{taunt.data.Name}</b>  ×{taunt.quantity}", () => game.Taunt(target.Position, taunt.data.Id))));
        // The options were chosen for the phase in which the menu opened, so any change of phase
        // closes it. The menu's lifetime bounds the listening.
        game.OnGamePhaseChanged.Listen(menu.OnDone.Raise, menu.Lifetime);
        return menu;
    }
}
