namespace Hollowmere.Game;

/// <summary>The wait for a ranked match: a sign that counts down, and the popups that the queue calls for.</summary>
public sealed partial class RankedQueueController : UIController
{
    const string Call = "Sound/Home/RankedQueueSound";

    AcceptRankedPopupController? acceptPopup;
    DialogController? question;
    RankedBackInQueuePopupController? backInQueue;
    RankedTimeoutPopupController? timeoutPopup;

    public RankedQueueController() => InitializeComponent();

    /// <summary>
    /// Whether the player still waits for a match. A timeout or a party ends the wait, but the sign hangs until the queue has been left.
    /// </summary>
    public bool IsWaiting { get; set; }

    /// <summary>The sign has been hung up or taken down.</summary>
    public Signal OnWaitingChanged { get; } = new();

    /// <summary>Asks a question about leaving, which is withdrawn if a match is found meanwhile.</summary>
    public void AskToLeave(string titleKey, string messageKey, Action onYes)
    {
        question?.Close();
        question = this.Ask(l10n(titleKey), l10n(messageKey), onYes);
    }

    protected override void Start()
    {
        var lobby = Services.LobbyService;
        Listen(lobby.OnStartRankedQueue, HandleOnStartRankedQueue);
        Listen(lobby.OnAcceptRankedPopup, HandleOnAcceptRankedPopup);
        Listen(lobby.OnRankedTimeoutDuration, HandleOnRankedTimeoutDuration);
        Listen(lobby.OnLeaveRankedQueue, HandleOnLeaveRankedQueue);
        Listen(RankedQueueTimerLabel.OnCountdownComplete, () => Services.NetworkService.VerifySocketConnection());
        // The queue may have begun in the poll that brought the player home.
        After(Wait.Frame, () =>
        {
            var (isRequeue, seconds) = lobby.LastRankedQueueStart;
            if (lobby.IsInRankedQueue && !IsVisible) HandleOnStartRankedQueue(isRequeue, seconds);
        });
    }

    void HandleOnStartRankedQueue(int isRequeue, int secondsUntilQueue)
    {
        Logger.Log($"Entered HandleStartRankedQueue - isRequeue: {isRequeue}, secondsTillQueue: {secondsUntilQueue}");
        IsWaiting = IsVisible = true;
        OnWaitingChanged.Raise();
        this.Pop(from: 0.8);
        RankedQueueTimerLabel.Seconds = Math.Max(1, secondsUntilQueue);
        if (isRequeue == 0) return;
        ClosePopups();
        PlaySound(Call);
        backInQueue = ShowPopup(new RankedBackInQueuePopupController());
    }

    void HandleOnAcceptRankedPopup()
    {
        Logger.Log("Entered HandleOnAcceptRankedPopup");
        ClosePopups();
        PlaySound(Call);
        acceptPopup = ShowPopup(new AcceptRankedPopupController());
        acceptPopup.OnButtonActivated.Listen(id =>
        {
            var accepts = id == DialogDetails.Button.ACCEPT;
            Logger.Log($"User {(accepts ? "accepted" : "declined")} the Ranked Match.");
            if (accepts) Services.LobbyService.AcceptRankedQueue();
            else Services.LobbyService.LeaveRankedQueue();
        });
    }

    void HandleOnRankedTimeoutDuration(int duration)
    {
        Logger.Log($"Entered HandleRankedTimeoutDuration - Duration: {duration}");
        IsWaiting = false;
        timeoutPopup?.Close();
        PlaySound(Call);
        timeoutPopup = ShowPopup(new RankedTimeoutPopupController(duration));
    }

    void HandleOnLeaveRankedQueue()
    {
        Logger.Log("Entered HandleOnLeaveRankedQueue");
        IsWaiting = IsVisible = false;
        OnWaitingChanged.Raise();
        RankedQueueTimerLabel.Stop();
        acceptPopup?.Close();
    }

    void ClosePopups()
    {
        foreach (var popup in (Controller?[])[acceptPopup, question, backInQueue]) popup?.Close();
    }
}
