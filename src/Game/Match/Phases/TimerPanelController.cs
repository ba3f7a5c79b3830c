using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The picture of each phase that has a clock.</summary>
public sealed class PhaseIconDictionary : SerializableDictionary<Phase, string>;

/// <summary>The name of each phase that has a clock, as a key of the string table.</summary>
public sealed class PhaseTooltipDictionary : SerializableDictionary<Phase, string>;

/// <summary>The banner that names day and phase, and the clock beside it.</summary>
public sealed partial class TimerPanelController : MatchPanel
{
    /// <summary>The phases that have a clock, and what the mode calls their time.</summary>
    public static readonly Dictionary<Phase, string> PhaseTimings = new()
    {
        [Phase.RoleInfo] = Timings.RoleInfo,
        [Phase.FirstDay] = Timings.FirstDay,
        [Phase.Night] = Timings.Night,
        [Phase.Discussion] = Timings.Discussion,
        [Phase.Voting] = Timings.Voting,
        [Phase.Defense] = Timings.Defense,
        [Phase.Judgement] = Timings.Judgement,
        [Phase.LastWords] = Timings.LastWords,
        [Phase.EndGame] = Timings.GameOver,
    };

    Routine? countdown;

    public TimerPanelController() => InitializeComponent();

    public PhaseIconDictionary PhaseIcons { get; } = [];
    public PhaseTooltipDictionary PhaseTooltips { get; } = [];

    /// <summary>A pardon is a phase of its own on the banner alone: in the match, the judgement goes on until the next phase.</summary>
    static Phase ShownPhase => Match.IsAccusedPardoned ? Phase.Innocent : Match.CurrentPhase;

    static string DayTitle => $"{l10n("GUI_DAY_NUMBER")} {Match.DawningDayNumber}";

    protected override void Start()
    {
        Listen(Game.OnGamePhaseChanged, SetPhase);
        Listen(Game.OnPlayerLynched, _ => SetPhase());
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), _ => SetPhase());
        Listen(Game.OnVoting, SetTime);
        Listen(Services.LocalizationService.OnUILanguageChanged, NamePhase);
        SetPhase();
    }

    string Title(Phase phase)
    {
        if (phase is Phase.NightTransition or Phase.Night) return $"{l10n("GUI_NIGHT_NUMBER")} {Match.NightNumber}";
        if (phase < Phase.Discussion || Match.IsAccusedHanged || !PhaseTooltips.TryGetValue(phase, out var name)) return DayTitle;
        return phase == Phase.EndGame ? l10n(name) : $"{DayTitle} · {l10n(name)}";
    }

    void SetPhase()
    {
        NamePhase();
        SetTime(!Match.IsAccusedHanged && PhaseTimings.TryGetValue(ShownPhase, out var timing) ? Seconds(timing) : 0);
    }

    void NamePhase()
    {
        var phase = ShownPhase;
        Banner.Title = Title(phase);
        Banner.Subtitle = l10n($"GUI_PHASE_MOTTO_{Math.Max((int)phase, (int)Phase.FirstDayTransition)}");
        Banner.Fill = Palette.Brush(phase == Phase.Night ? "River" : "PrimaryTint");
        CurrentPhaseIcon.Glyph = Match.IsAccusedHanged ? null : PhaseIcons.GetValueOrDefault(phase);
        CurrentPhaseIcon.IsVisible = CurrentPhaseIcon.Glyph is not null;
        if (IsMobilePlatform) return;
        Dial.Stroke = Palette.Brush(phase == Phase.Night ? "River" : "Brick");
        ToolTip.SetTip(CurrentPhaseIcon, PhaseTooltips.TryGetValue(phase, out var name) ? l10n(name) : null);
    }

    void SetTime(int seconds)
    {
        countdown?.Stop();
        Dial.IsVisible = seconds > 0;
        Dial.ScheduleFor(seconds);
        // When the next phase is due, a line that has gone dead is noticed.
        if (seconds > 0) countdown = After(seconds, () => Services.NetworkService.VerifySocketConnection());
    }
}
