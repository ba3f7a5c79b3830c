using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>
/// What it costs to leave a match under way. Every question that leads out of one says so, and stays true while it is open.
/// </summary>
public static class Leaving
{
    static readonly RoleTag[] DeedsOfTheDead =
        [RoleTag.PostDeathDayAbility, RoleTag.PostDeathDayExpandedAbility, RoleTag.PostDeathNightAbility];

    static GameState Match => Services.GameService.ActiveGameState;

    public static bool IsInMatch => GlobalServiceLocator.IsReady && Services.ApplicationService.CurrentScene == Scene.Game
        && Match.CurrentPhase != Phase.EndGame;

    /// <param name="canReturn">Whether the seat is kept for a while, as after a lost line.</param>
    public static string Cost(bool canReturn = false) => l10n(Match switch
    {
        { HasDied: true, Me: { } me } when Array.Exists(DeedsOfTheDead, me.RoleHas) => "GUI_LEAVE_COST_GRAVE",
        { HasDied: true } => "GUI_LEAVE_COST_DEAD",
        { Me.HasWon: true } or { HasOutlivedRival: true } => "GUI_ADVICE_WON",
        _ => canReturn ? "GUI_LEAVE_COST_AWAY" : "GUI_LEAVE_COST_ALIVE",
    });

    /// <summary>A question that is asked everywhere, and in a match with what it costs there.</summary>
    public static string Question(string key, bool canReturn = false) =>
        IsInMatch ? $"{l10n(key)}\n\n{Cost(canReturn)}" : l10n(key);
}
