namespace Hollowmere.Game;

/// <summary>Asks whether the player takes the seat that was found. Silence declines.</summary>
public sealed partial class AcceptRankedPopupController : UIController
{
    public const int SECONDS_REMAINING = 10;

    const int SecondsForConfirmation = 5;

    bool userAccepted, userDeclined;

    public AcceptRankedPopupController()
    {
        InitializeComponent();
        AcceptButton.Click += (_, _) => Accept();
        DeclineButton.Click += (_, _) => Decline();
    }

    /// <summary>With ACCEPT or DECLINE of <see cref="DialogDetails.Button"/>.</summary>
    public Signal<int> OnButtonActivated { get; } = new();

    protected override Layer PopupLayer => Layer.Deadlines;

    protected override void Start()
    {
        MessageLabel.Text = l10n("GUI_RANKED_FOUND");
        Listen(TimerDisplay.OnCountdownComplete, Finish);
        TimerDisplay.ScheduleFor(SECONDS_REMAINING);
        FocusSoon(AcceptButton);
        if (Root.PlatformConfig.IsLocalTesting) After(1, Accept);
    }

    protected override bool HandleEscape()
    {
        if (!userAccepted) Decline();
        return true;
    }

    void Accept()
    {
        // Whoever has declined has no seat any more.
        if (userAccepted || userDeclined) return;
        userAccepted = true;
        AcceptButton.IsEnabled = DeclineButton.IsEnabled = false;
        MessageLabel.Text = l10n("GUI_RANKED_ACCEPTED");
        OnButtonActivated.Raise(DialogDetails.Button.ACCEPT);
    }

    void Decline()
    {
        userDeclined = true;
        OnButtonActivated.Raise(DialogDetails.Button.DECLINE);
    }

    void Finish()
    {
        if (userAccepted) Close();
        else
        {
            Decline();
            // The server's confirmation closes the popup; a silent server must not leave the player shut in.
            After(SecondsForConfirmation, Close);
        }
    }
}
