using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The scales. They sink to the side of the own vote; the same vote again takes it back, as it does on the server.</summary>
public sealed partial class JudgementPanel : MatchPanel
{
    const double TiltDegrees = 6, ArmLength = 202;

    readonly RotateTransform tilt = new();
    readonly TranslateTransform leftPan = new(), rightPan = new();
    Routine? tipping;

    public JudgementPanel()
    {
        InitializeComponent();
        (Beam.RenderTransform, InnocentButton.RenderTransform, GuiltyButton.RenderTransform) = (tilt, leftPan, rightPan);
        GuiltyButton.Click += (_, _) => Judge(Game.JudgeGuilty, other: InnocentButton);
        InnocentButton.Click += (_, _) => Judge(Game.JudgeInnocent, other: GuiltyButton);
    }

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
        JudgementPlayerNameLabel.Text = l10n("GUI_TOWN_MAY_VOTE_ON_THEM", ("name", Markup.Defuse(accused.Name)));
        Accused.File = Services.CharacterService.GetCharacterData(accused)?.Animations[ActorAnimation.Afraid].FileName;
        (GuiltyButton.IsChecked, InnocentButton.IsChecked, IsVisible) = (false, false, true);
        Tip(from: TiltDegrees);
    }

    void Hide() => (IsVisible, Accused.File) = (false, null);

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
