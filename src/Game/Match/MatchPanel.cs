using Avalonia.LogicalTree;

namespace Hollowmere.Game;

/// <summary>A piece of the game scene, with the running match at hand.</summary>
public abstract class MatchPanel : UIController
{
    protected static IGameService Game => Services.GameService;

    protected static GameState Match => Game.ActiveGameState;

    /// <summary>The scene, for a piece that has something to say in its header or chat.</summary>
    protected GameSceneUIController Hud => this.FindLogicalAncestorOfType<GameSceneUIController>(includeSelf: true)
        ?? throw new InvalidOperationException($"{GetType().Name} is not in the game scene.");

    /// <summary>How long the mode gives something (see <see cref="Timings"/>); 0 if it does not say.</summary>
    protected static int Seconds(string timing) => Math.Max(0, Match.GameMode?.TimingProfile.GetValueOrDefault(timing) ?? 0);

    /// <summary>
    /// Shows the match as it stands, at first and once in every frame in which it may have changed, once the own role is known.
    /// A piece that draws itself this way cannot miss an event, however late it loads.
    /// </summary>
    protected void KeepShowing(Action<Player> show)
    {
        var isDue = true;
        Listen(Services.NetworkService.OnAnyMessage, _ => isDue = true);
        Listen(Game.OnGamePhaseChanged, () => isDue = true);
        Listen(Game.OnAbilityTargetsChanged, _ => isDue = true);
        Listen(Game.OnChangedLocally, () => isDue = true);
        Listen(Services.ChatService.OnIgnoreStatusChanged, (_, _) => isDue = true);
        Listen(Services.LocalizationService.OnUILanguageChanged, () => isDue = true);
        Listen(Clock.OnUpdate, () =>
        {
            if (!isDue || Match.Me is not { CurrentRole: not null } me) return;
            isDue = false;
            show(me);
        });
    }
}
