using static Hollowmere.Game.TargetEventType;

namespace Hollowmere.Game;

/// <summary>The slip that unfolds beside the selected row of either list, with the buttons that are seldom needed.</summary>
public sealed partial class ActionPanelController : MatchPanel
{
    const double Gap = 12, Lowest = 696;

    /// <summary>
    /// Where an announcement of two lines ends in the middle of the stage. The slip stays below that, or the announcement would lie on it.
    /// </summary>
    const double UnderTheAnnouncements = 152;

    readonly Button[] buttons;
    readonly TranslateTransform place = new();
    TargetMenuItemController? selected;

    public ActionPanelController()
    {
        InitializeComponent();
        buttons = [WhisperAction, LastWillAction, DeathNoteAction, TauntAction, IgnoreAction, UnignoreAction, ReportAction];
        foreach (var (action, button) in Actions.Zip(buttons))
            button.Click += (_, _) => OnTargetEvent.Raise(new(action, selected!.Target.Player));
        OnTargetEvent.Listen(_ => Select(null));
        RenderTransform = place;
        LayoutUpdated += (_, _) => StayBesideTheRow();
    }

    public static TargetEventType[] Actions { get; } = [Whisper, LastWill, DeathNote, Taunt, Ignore, Unignore, Report];

    /// <summary>A button was pressed, here or in a row.</summary>
    public Signal<TargetEvent> OnTargetEvent { get; } = new();

    /// <summary>How far down the middle of the stage is taken by something that would cover the slip.</summary>
    public Func<double> MiddleTakenDownTo { get; set; } = () => 0;

    public void Select(TargetMenuItemController? row)
    {
        selected?.SetSelected(false);
        selected = row;
        IsVisible = false;
        if (row is null) return;
        // Hidden and shown again, it comes to lie on all papers.
        IsVisible = true;
        this.StandsFor(row.Target.Player.Name);
        row.SetSelected(true);
        UpdatePanel();
        StayBesideTheRow();
        if (Array.Find(buttons, button => button.IsVisible) is { } first) FocusSoon(first);
    }

    protected override void Start()
    {
        KeepShowing(_ => UpdatePanel());
        Listen(Game.OnGamePhaseChanged, () => Select(null));
    }

    protected override bool HandleEscape()
    {
        Select(null);
        return true;
    }

    void UpdatePanel()
    {
        if (selected?.Target is not { } target) return;
        foreach (var (action, button) in Actions.Zip(buttons)) button.IsVisible = target.Offers(action);
        var hasWill = !string.IsNullOrWhiteSpace(target.Player.LastWill);
        (LastWillLabel.Text, LastWillIcon.Glyph) = hasWill ? (l10n("GUI_LAST_WILL"), "tool-will") : (l10n("GUI_NO_LAST_WILL"), "blot");
        LastWillAction.Classes.Set("paper", !hasWill);
        NameLabel.Text = MatchMarkup.ShownName(target.Player);
        CauseOfDeathLabel.IsVisible = target.Player.DeathInfo is not null;
        if (target.Player.DeathInfo is { } death) CauseOfDeathLabel.Text = $"{l10n("GUI_CAUSE_OF_DEATH")}: {CauseOf(death)}";
    }

    /// <summary>
    /// Keeps the slip beside its row, on the side towards the middle of the stage, or below the row while the middle is taken. It goes when
    /// its row does.
    /// </summary>
    void StayBesideTheRow()
    {
        if (selected is null) return;
        if (!selected.IsEffectivelyVisible || selected.TranslatePoint(default, (Visual)Parent!) is not { } row) Select(null);
        else
        {
            var isAtTheRight = row.X > Theatre.StageSize.Width / 2;
            var left = isAtTheRight ? row.X - Gap - Width : row.X + selected.Bounds.Width + Gap;
            var top = Math.Max(row.Y - Gap, UnderTheAnnouncements);
            if (isAtTheRight && top < MiddleTakenDownTo()) (left, top) = (row.X, row.Y + selected.Bounds.Height);
            (place.X, place.Y) = (Math.Round(left), Math.Round(Math.Min(top, Lowest - Bounds.Height)));
        }
    }

    static string CauseOf(PlayerDeathInfo death)
    {
        if (death.WasLynched) return l10n("GUI_HANGED");
        var killers = death.How.Select(Game.ActiveGameRules.Killers.GetValueOrDefault).Where(killer => killer is { Name.Length: > 0 })
            .Select(killer => MatchMarkup.Coloured($"<b>{killer!.Name}</b>", killer.NameColor)).Distinct().ToList();
        return killers.Count > 0 ? string.Join(", ", killers) : l10n("GUI_SUICIDE");
    }
}
