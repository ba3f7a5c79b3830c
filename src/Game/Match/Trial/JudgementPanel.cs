using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The two pans. They sink to the side of the own vote; the same vote again takes it back, as it does on the server.</summary>
public sealed partial class JudgementPanel : MatchPanel
{
    const double TiltDegrees = 6, ArmLength = 202;

    static readonly Rect Swing = new(420, 250, 440, 110);

    readonly Courtroom courtroom;
    readonly RotateTransform tilt = new();
    readonly TranslateTransform leftPan = new(), rightPan = new();
    Routine? tipping;

    /// <param name="neighbours">What may lie where the pans hang. While it does, a ballot under the banner takes their place.</param>
    public JudgementPanel(Courtroom courtroom, Func<IEnumerable<Control>> neighbours)
    {
        InitializeComponent();
        this.courtroom = courtroom;
        courtroom.Beam.RenderTransform = tilt;
        (InnocentButton.RenderTransform, GuiltyButton.RenderTransform) = (leftPan, rightPan);
        GuiltyButton.Click += (_, _) => Judge(Game.JudgeGuilty, other: InnocentButton);
        InnocentButton.Click += (_, _) => Judge(Game.JudgeInnocent, other: GuiltyButton);
        BallotGuiltyButton.Click += (_, _) => Judge(Game.JudgeGuilty, other: InnocentButton, flip: GuiltyButton);
        BallotInnocentButton.Click += (_, _) => Judge(Game.JudgeInnocent, other: GuiltyButton, flip: InnocentButton);
        LayoutUpdated += (_, _) =>
        {
            Ballot.IsVisible = IsVisible && neighbours().Any(IsInTheWay);
            Pans.IsVisible = courtroom.Dock.IsVisible = !Ballot.IsVisible;
        };
    }

    /// <summary>The key of the word that the player has laid in the scales.</summary>
    public string? VerdictKey => !IsVisible ? null
        : GuiltyButton.IsChecked == true ? "GUI_HUD_GUILTY" : InnocentButton.IsChecked == true ? "GUI_HUD_INNOCENT" : null;

    /// <summary>The accused and the dead get no scales. A pardon ends the judgement, but not its phase.</summary>
    public static bool IsDue(GameState match) =>
        match is { CurrentPhase: GameState.Phase.Judgement, IsAccusedPardoned: false, Me.IsAlive: true, PlayerOnTrial: { } accused }
        && accused != match.Me;

    protected override void Start()
    {
        Listen(Game.OnGamePhaseChanged, SetPhase);
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), _ => Hide());
        SetPhase();
    }

    bool IsInTheWay(Control other) =>
        other.IsVisible && other.TranslatePoint(default, this) is { } corner && Swing.Intersects(new(corner, other.Bounds.Size));

    void SetPhase()
    {
        if (IsDue(Match)) Show(Match.PlayerOnTrial!);
        else Hide();
    }

    void Show(Player accused)
    {
        courtroom.Show(accused);
        Question.Text = l10n("GUI_TOWN_MAY_VOTE_ON_THEM", ("name", Markup.Defuse(accused.Name)));
        GuiltyButton.IsChecked = InnocentButton.IsChecked = false;
        IsVisible = true;
        Tip(from: TiltDegrees);
    }

    void Hide()
    {
        IsVisible = false;
        courtroom.Hide();
    }

    void Judge(Action send, ToggleButton other, ToggleButton? flip = null)
    {
        flip?.IsChecked = !flip.IsChecked;
        send();
        other.IsChecked = false;
        OnChanged.Raise();
        Tip(from: tilt.Angle);
    }

    void Tip(double from)
    {
        var to = GuiltyButton.IsChecked == true ? TiltDegrees : InnocentButton.IsChecked == true ? -TiltDegrees : 0;
        tipping?.Stop();
        tipping = Run(Clock.Over(1.2, t =>
        {
            tilt.Angle = to + (from - to) * Math.Pow(1 - t, 3) * Math.Cos(t * 3 * Math.PI);
            rightPan.Y = ArmLength * Math.Sin(double.DegreesToRadians(tilt.Angle));
            leftPan.Y = -rightPan.Y;
        }));
    }
}
