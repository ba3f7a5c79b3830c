using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The wait for a ranked match: a sign that counts down, and the popups that the queue calls for.</summary>
public sealed partial class RankedQueueController : UIController
{
    const string Call = "Sound/Home/RankedQueueSound";

    AcceptRankedPopupController? acceptPopup;
    DialogController? question, backInQueue;
    RankedTimeoutPopupController? timeoutPopup;

    public RankedQueueController() => InitializeComponent();

    public bool IsWaiting
    {
        get;
        private set
        {
            IsVisible = field = value;
            OnWaitingChanged.Raise();
        }
    }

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
    }

    void HandleOnStartRankedQueue(int isRequeue, int secondsUntilQueue)
    {
        Logger.Log($"Entered HandleStartRankedQueue - isRequeue: {isRequeue}, secondsTillQueue: {secondsUntilQueue}");
        IsWaiting = true;
        this.Pop(from: 0.8);
        RankedQueueTimerLabel.ScheduleFor(Math.Max(1, secondsUntilQueue));
        if (isRequeue == 0) return;
        ClosePopups();
        PlaySound(Call);
        backInQueue = ShowDialog(Presets[Preset.OK] with
        {
            title = l10n("GUI_RANKED_BACK_IN_QUEUE_TITLE"), message = l10n("GUI_RANKED_BACK_IN_QUEUE"), iconImage = "sands-of-time",
        }).AutoClose();
    }

    void HandleOnAcceptRankedPopup()
    {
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
        ClosePopups();
        PlaySound(Call);
        timeoutPopup = ShowPopup(new RankedTimeoutPopupController(duration));
    }

    void HandleOnLeaveRankedQueue()
    {
        IsWaiting = false;
        RankedQueueTimerLabel.Stop();
        acceptPopup?.Close();
    }

    void ClosePopups()
    {
        foreach (var popup in (Controller?[])[acceptPopup, question, backInQueue, timeoutPopup]) popup?.Close();
    }
}
