/*
 * Waits for two kinds of invitation, a win and an achievement, each with its own timer. An
 * invitation can come as a message or lie ready in the game state, and both ways lead to the same
 * handler. The handler checks the sign-in at once and opens the popup on the scene when the delay
 * is over.
 */
namespace Hollowmere.Game;

/// <summary>A while after the server invites it, offers a player who is signed in to Facebook to share a win or a feat.</summary>
public sealed class FacebookShareController(UIController scene) : Listener
{
    const int SECONDS_REMAINING = 4;

    Routine? shareWinTimer, shareAchievementTimer;

    protected override void Start()
    {
        Listen(Services.GameService.Heard<Server.FacebookShareWinMessage>(), message => HandleOnFacebookShareWin(message.WinningGroupId));
        Listen(Services.GameService.Heard<Server.FacebookShareAchievementMessage>(),
            message => HandleOnFacebookShareAchievement(message.AchievementId));
        // An invitation that came before this listener started is no longer heard as a message, so
        // it is taken from the state.
        var match = Services.GameService.ActiveGameState;
        if (match.WinToShare is { } groupId) HandleOnFacebookShareWin(groupId);
        if (match.AchievementToShare is { } achievementId) HandleOnFacebookShareAchievement(achievementId);
    }

    void HandleOnFacebookShareWin(int groupId)
    {
        if (!Services.FacebookService.IsInitializedAndLoggedIn()) return;
        // A newer invitation replaces the waiting one and starts the delay afresh: if it comes
        // after 3 seconds, the popup opens at 7.
        shareWinTimer?.Stop();
        shareWinTimer = After(SECONDS_REMAINING, () =>
        {
            Logger.Log("Showing Facebook Share Win popup.");
            if (groupId <= 0) Logger.LogWarning($"Unrecognized winning group: {groupId}");
            else scene.ShowPopup(new ShareWinPopupController(groupId));
        });
    }

    void HandleOnFacebookShareAchievement(int achievementId)
    {
        if (!Services.FacebookService.IsInitializedAndLoggedIn()) return;
        var phase = Services.GameService.ActiveGameState.CurrentPhase;
        Logger.Log($"Facebook Share Achievement | Current Game Phase: {phase}");
        if (phase != GameState.Phase.EndGame) return;
        Logger.Log($"Showing Share Achievement: {achievementId}");
        shareAchievementTimer?.Stop();
        shareAchievementTimer = After(SECONDS_REMAINING, () =>
        {
            Logger.Log("Showing Facebook Share Achievement popup.");
            // Zero is accepted as an achievement, while a winning group must be above zero.
            if (achievementId < 0) Logger.LogWarning($"Unrecognized achievement ID: {achievementId}");
            else scene.ShowPopup(new ShareAchievementPopupController(achievementId));
        });
    }
}
