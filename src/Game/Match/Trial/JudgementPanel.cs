using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The two pans. They sink to the side of the own vote; the same vote again takes it back, as it does on the server.</summary>
public sealed partial class JudgementPanel : MatchPanel
{
    const double TiltDegrees = 6, ArmLength = 202;

    readonly RotateTransform tilt = new();
    readonly TranslateTransform leftPan = new(), rightPan = new();
    Routine? tipping;

    public JudgementPanel()
    {
        InitializeComponent();
        (InnocentButton.RenderTransform, GuiltyButton.RenderTransform) = (leftPan, rightPan);
        GuiltyButton.Click += (_, _) => Judge(Game.JudgeGuilty, other: InnocentButton);
        InnocentButton.Click += (_, _) => Judge(Game.JudgeInnocent, other: GuiltyButton);
    }

    public Courtroom Courtroom { get; set => (field = value).Beam.RenderTransform = tilt; } = null!;

    /// <summary>The accused and the dead get no scales.</summary>
    public static bool IsDue(GameState match) =>
        match is { CurrentPhase: GameState.Phase.Judgement, Me.IsAlive: true, PlayerOnTrial: { } accused } && accused != match.Me;

    protected override void Start()
    {
        Listen(Game.OnGamePhaseChanged, SetPhase);
        Listen(Game.OnInnocent, (_, _) => Hide());
        SetPhase();
    }

    void SetPhase()
    {
        if (IsDue(Match)) Show(Match.PlayerOnTrial!);
        else Hide();
    }

    void Show(Player accused)
    {
        Courtroom.Show(accused);
        (GuiltyButton.IsChecked, InnocentButton.IsChecked, IsVisible) = (false, false, true);
        Tip(from: TiltDegrees);
    }

    void Hide()
    {
        IsVisible = false;
        Courtroom.Hide();
    }

    void Judge(Action send, ToggleButton other)
    {
        send();
        other.IsChecked = false;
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
