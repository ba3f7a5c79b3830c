namespace Hollowmere.Game;

/// <summary>Dying in the night: a red flash, and a card of condolence. A death by day needs none; the whole town is watching.</summary>
public sealed partial class OwnDeath : MatchPanel
{
    const double CardSeconds = 10;

    Routine? showing;

    public OwnDeath() => InitializeComponent();

    protected override void Start()
    {
        Listen(Game.Heard<Server.UserDiedMessage>(), _ =>
        {
            if (Match.CurrentPhase == GameState.Phase.Night && !IsVisible) showing = Run(DisplayAttackedScreen());
        });
        // The card hangs where the stone will stand.
        Listen(Game.OnPlayerDied, _ =>
        {
            showing?.Stop();
            Show(false);
        });
    }

    void Show(bool isShown)
    {
        IsVisible = isShown;
        OnChanged.Raise();
    }

    IEnumerable<Wait> DisplayAttackedScreen()
    {
        var drop = new TranslateTransform(0, -420);
        (Flash.IsVisible, Card.RenderTransform) = (true, drop);
        Show(true);
        yield return Wait.For(Clock.Over(0.1, t => Flash.Opacity = 0.8 * t));
        yield return Wait.For(Clock.Over(0.8, t => (Flash.Opacity, drop.Y) = (0.8 * (1 - t), Math.Round(-420 * (1 - Ease.Out(t))))));
        Flash.IsVisible = false;
        yield return Wait.Seconds(CardSeconds - 0.9);
        Show(false);
    }
}
