namespace Hollowmere.Game;

/// <summary>A piece of the game scene, with the running match at hand. The scene hands it the few others that it speaks to.</summary>
public abstract class MatchPanel : UIController
{
    /// <summary>Something of the piece's own has changed, of which the match knows nothing: a tab, an open menu.</summary>
    public Signal OnChanged { get; } = new();

    protected static IGameService Game => Services.GameService;

    protected static GameState Match => Game.ActiveGameState;

    /// <summary>How long the mode gives something (see <see cref="Timings"/>); 0 if it does not say.</summary>
    protected internal static int Seconds(string timing) => Math.Max(0, Match.GameMode?.TimingProfile.GetValueOrDefault(timing) ?? 0);

    /// <summary>
    /// Shows the match as it stands, at first and once in every frame in which it may have changed, once the own role is known.
    /// A piece that draws itself this way cannot miss an event, however late it loads.
    /// </summary>
    protected void KeepShowing(Action<Player> show)
    {
        var isDue = true;
        Listen(OnChanged, () => isDue = true);
        Listen(Services.NetworkService.OnAnyMessage, _ => isDue = true);
        Listen(Game.OnGamePhaseChanged, () => isDue = true);
        Listen(Game.OnAbilityTargetsChanged, _ => isDue = true);
        Listen(Game.OnChangedLocally, () => isDue = true);
        Listen(Services.LocalizationService.OnUILanguageChanged, () => isDue = true);
        Listen(Clock.OnUpdate, () =>
        {
            if (!isDue || Match.Me is not { CurrentRole: not null } me) return;
            isDue = false;
            show(me);
        });
    }
}
