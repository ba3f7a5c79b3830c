namespace Hollowmere.Game;

/// <summary>Counts down to the logout. The detector takes it away at any key or press.</summary>
public sealed partial class IdleWarning : UIController
{
    public IdleWarning(Action wake)
    {
        InitializeComponent();
        AwakeButton.Click += (_, _) => wake();
    }

    /// <summary>Nothing that has come later lies over it.</summary>
    public bool IsInSight => IsInFront(this);

    protected override Layer PopupLayer => Layer.Deadlines;

    protected override void Start() => TimerDisplay.ScheduleFor(AFKDetectorController.SECONDS_UNTIL_LOGOUT);
}
