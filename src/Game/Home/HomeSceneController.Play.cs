/*
 * Decides what play and back do from three things: party membership, the ranked queue and the
 * active view. WatchPartyAndQueue, called from Start, keeps the play button's label and the view
 * in step with them. Membership is tested before the queue throughout.
 */
namespace Hollowmere.Game;

// The play and back buttons, whose meaning depends on the party and the ranked queue.
public partial class HomeSceneController
{
    void WatchPartyAndQueue()
    {
        Listen(Services.FriendService.OnPartyStatusChanged, HandleOnPartyStatusChanged);
        Listen(Services.LobbyService.OnStartRankedQueue, (_, _) => ShowView(View.Home));
        Listen(RankedQueue.OnWaitingChanged, LabelPlayButton);
    }

    public void PlayHandler()
    {
        if (Services.FriendService.InParty) ShowView(View.Party);
        else if (!RankedQueue.IsWaiting) ShowView(View.GameModeSelect);
        else RankedQueue.AskToLeave("GUI_RANKED_EXIT_QUEUE_TITLE", "GUI_RANKED_EXIT_QUEUE_MESSAGE", Services.LobbyService.LeaveRankedQueue);
    }

    /// <summary>
    /// Square builds the home view if need be, so this works while another view is shown.
    /// </summary>
    void LabelPlayButton() => Square.LabelPlayButton(
        Services.FriendService.InParty ? "GUI_PARTY_BUTTON" : RankedQueue.IsVisible ? "GUI_RANKED_QUEUE" : "GUI_PLAY_BUTTON");

    void HandleOnPartyStatusChanged(bool inParty)
    {
        Logger.Log($"Entered HomeSceneController.HandleOnPartyStatusChanged - inParty = {inParty}");
        LabelPlayButton();
        // Moves only when membership and view disagree. Leaving a party at its table leads to
        // StartingView; leaving one while in the shop changes nothing.
        if (inParty != (ActiveView == View.Party)) ShowView(inParty ? View.Party : StartingView);
    }

    void BackHandler()
    {
        if (ActiveView != View.Home) ShowView(View.Home);
        else RankedQueue.AskToLeave("GUI_EXIT_QUORV", "GUI_ARE_YOU_SURE_EXIT", Quit);
    }

    void Quit()
    {
        // The party or queue is left before the window closes. Where the top level is no Window,
        // nothing is closed.
        if (Services.FriendService.InParty) Services.FriendService.LeaveParty();
        else if (RankedQueue.IsWaiting) Services.LobbyService.LeaveRankedQueue();
        (TopLevel.GetTopLevel(this) as Window)?.Close();
    }
}
