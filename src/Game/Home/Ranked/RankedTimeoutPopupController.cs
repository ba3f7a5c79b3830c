namespace Hollowmere.Game;

/// <summary>Says how long the player must sit out of the ranked queue, and goes when that time is over.</summary>
public sealed partial class RankedTimeoutPopupController : UIController
{
    readonly int secondsRemaining;

    public RankedTimeoutPopupController(int secondsRemaining)
    {
        InitializeComponent();
        this.secondsRemaining = secondsRemaining;
        CloseButton.Click += (_, _) => Close();
    }

    protected override void Start()
    {
        Listen(TimerDisplay.OnCountdownComplete, () =>
        {
            PlaySound(ButtonClicks.Sound);
            Close();
        });
        TimerDisplay.ScheduleFor(Math.Max(1, secondsRemaining));
        FocusSoon(CloseButton);
    }
}
