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
    /// Shows the match as it stands, now and at the end of every frame in which it may have changed, once the own role is known.
    /// A piece that draws itself this way cannot miss an event, however late it loads.
    /// </summary>
    protected void KeepShowing(Action<Player> show)
    {
        var isDue = false;
        Listen(Services.NetworkService.OnAnyMessage, _ => ShowSoon());
        Listen(Game.OnGamePhaseChanged, ShowSoon);
        Listen(Game.OnAbilityTargetsChanged, _ => ShowSoon());
        Listen(Game.OnChangedLocally, ShowSoon);
        Listen(Services.ChatService.OnIgnoreStatusChanged, (_, _) => ShowSoon());
        ShowSoon();

        void ShowSoon()
        {
            if (isDue) return;
            isDue = true;
            After(Wait.EndOfFrame, () =>
            {
                isDue = false;
                if (Match.Me is { CurrentRole: not null } me) show(me);
            });
        }
    }
}
