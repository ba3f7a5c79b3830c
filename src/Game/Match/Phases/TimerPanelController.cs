using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The banner that names day and phase, and the clock beside it.</summary>
public sealed partial class TimerPanelController : MatchPanel
{
    static readonly Dictionary<Phase, (string Timing, string Icon, string? Name)> TimedPhases = new()
    {
        [Phase.RoleInfo] = (Timings.RoleInfo, "phase-day", null),
        [Phase.FirstDay] = (Timings.FirstDay, "phase-day", null),
        [Phase.Night] = (Timings.Night, "phase-night", null),
        [Phase.Discussion] = (Timings.Discussion, "phase-discussion", "GUI_DISCUSSION"),
        [Phase.Voting] = (Timings.Voting, "phase-voting", "GUI_VOTING"),
        [Phase.Defense] = (Timings.Defense, "phase-defense", "GUI_DEFENSE"),
        [Phase.Judgement] = (Timings.Judgement, "phase-judgement", "GUI_JUDGEMENT"),
        [Phase.LastWords] = (Timings.LastWords, "phase-last-words", "GUI_LAST_WORDS"),
        [Phase.EndGame] = (Timings.GameOver, "phase-end", "GUI_GAMEOVER"),
    };

    Routine? countdown;

    public TimerPanelController() => InitializeComponent();

    protected override void Start()
    {
        Listen(Game.OnGamePhaseChanged, SetPhase);
        Listen(Game.OnPlayerLynched, _ => EndLastWords());
        Listen(Game.OnVoting, SetTime);
        Listen(Services.LocalizationService.OnUILanguageChanged, NamePhase);
        SetPhase();
    }

    static string Title(Phase phase, string? name)
    {
        if (phase == Phase.EndGame) return l10n(name!);
        if (phase is Phase.NightTransition or Phase.Night) return $"{l10n("GUI_NIGHT_NUMBER")} {Match.NightNumber}";
        return $"{l10n("GUI_DAY_NUMBER")} {Match.DawningDayNumber}" + (name is null ? "" : $" · {l10n(name)}");
    }

    void SetPhase()
    {
        NamePhase();
        SetTime(TimedPhases.TryGetValue(Match.CurrentPhase, out var timed) ? Seconds(timed.Timing) : 0);
    }

    void NamePhase()
    {
        var phase = Match.CurrentPhase;
        CurrentPhaseIcon.IsVisible = TimedPhases.TryGetValue(phase, out var timed);
        Banner.Title = Title(phase, timed.Name);
        Banner.Subtitle = l10n($"GUI_PHASE_MOTTO_{Math.Max((int)phase, (int)Phase.FirstDayTransition)}");
        Banner.Fill = Palette.Brush(phase == Phase.Night ? "River" : "PrimaryTint");
        CurrentPhaseIcon.Glyph = timed.Icon;
        if (IsMobilePlatform) return;
        Dial.Stroke = Palette.Brush(phase == Phase.Night ? "River" : "Brick");
        ToolTip.SetTip(CurrentPhaseIcon, l10n(timed.Name ?? (phase == Phase.Night ? "GUI_NIGHT" : "GUI_DAY")));
    }

    /// <summary>The phase goes on through the execution, but nobody speaks any more.</summary>
    void EndLastWords() => (Banner.Title, CurrentPhaseIcon.IsVisible, Dial.IsVisible) = (Title(Match.CurrentPhase, null), false, false);

    void SetTime(int seconds)
    {
        countdown?.Stop();
        Dial.IsVisible = seconds > 0;
        Dial.ScheduleFor(seconds);
        // When the next phase is due, a line that has gone dead is noticed.
        if (seconds > 0) countdown = After(seconds, () => Services.NetworkService.VerifySocketConnection());
    }
}
