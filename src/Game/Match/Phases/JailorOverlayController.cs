namespace Hollowmere.Game;

/// <summary>The bars that come down for a night in jail.</summary>
public sealed partial class JailorOverlayController : MatchPanel
{
    const string CloseSound = "Sound/Game/JailCloseSound", OpenSound = "Sound/Game/JailOpenSound";

    readonly TranslateTransform lift = new();
    Routine? moving;

    public JailorOverlayController()
    {
        InitializeComponent();
        Bars.RenderTransform = lift;
    }

    public bool IsLocked { get; private set; }

    protected override void Start()
    {
        PreloadSounds(CloseSound, OpenSound);
        Listen(Game.OnBeingJailed, () => Lock(true));
        Listen(Game.OnDayTransition, _ => Lock(false));
    }

    void Lock(bool locked)
    {
        if (locked == IsLocked) return;
        (IsLocked, IsVisible) = (locked, true);
        PlaySound(locked ? CloseSound : OpenSound);
        moving?.Stop();
        moving = Run(Clock.Over(locked ? 0.6 : 1.2, t =>
            (lift.Y, IsVisible) = (-Theatre.StageSize.Height * (locked ? 1 - t * t : t * t), locked || t < 1)));
    }
}
