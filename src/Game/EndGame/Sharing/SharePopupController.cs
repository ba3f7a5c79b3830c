/*
 * Holds the course of a share, while the two derived popups supply only the link, the texts, the
 * emblem and the call that notifies the server. A click on the share button subscribes to
 * Facebook's three possible answers and then sends the link. Each answer closes the popup, so
 * another attempt needs a new one.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>A postcard that can be shared once. It closes with Facebook's answer, and tells the server of a success.</summary>
public partial class SharePopupController : UIController
{
    /// <param name="kind">What the log calls it.</param>
    protected SharePopupController(string kind, string link, Action notifyServer)
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
        ShareButton.Click += (_, _) => OnClickShareButton(kind, link, notifyServer);
    }

    // Facebook's answers name no post, so only the popup that has asked listens.
    void OnClickShareButton(string kind, string link, Action notifyServer)
    {
        var facebook = Services.FacebookService;
        // A second click would subscribe again, and one success would then notify the server
        // twice.
        ShareButton.IsEnabled = false;
        Listen(facebook.OnFacebookShareLinkSucceeded, _ =>
        {
            Logger.Log($"User successfully shared {kind} to Facebook.");
            notifyServer();
            Close();
        });
        Listen(facebook.OnFacebookShareLinkCancelled, _ =>
        {
            Logger.Log($"User cancelled Facebook Share {kind}.");
            Close();
        });
        Listen(facebook.OnFacebookShareLinkFailed, failure =>
        {
            // A failure without a text of its own is shown as it came, defused so that it cannot
            // act as markup.
            var reason = TextOrNull(failure) ?? Markup.Defuse(failure);
            Logger.LogError($"Facebook Share {kind} failed: {reason}");
            this.Tell(l10n("GUI_ERROR"), $"{l10n("GUI_FACEBOOK_SHARE_FAILED")} {reason}", IconType.ERROR);
            Close();
        });
        // Sent last, so that even an immediate answer finds its listener.
        facebook.ShareLink(link);
    }
}

public sealed class ShareWinPopupController : SharePopupController
{
    public ShareWinPopupController(int groupId)
        : base("Win", l10n("GUI_URL_SHARE_WIN", ("id", groupId)), Services.UserService.NotifySharedWinToFacebook)
    {
        // A group without a title of its own gets the general one for a victory.
        TitleText.Text = l10n(FirstKnown($"GUI_SHARE_WIN_{groupId}", "GUI_VICTORY"));
        DescriptionText.Text = l10n("GUI_SHARE_GREETINGS");
        Emblem.ShowGroup(groupId, Services.GameRulesService.GetGameRules());
    }
}

public sealed class ShareAchievementPopupController : SharePopupController
{
    public ShareAchievementPopupController(int id)
        : base("Achievement", l10n("GUI_URL_SHARE_ACHIEVEMENT", ("id", id)), Services.UserService.NotifySharedAchievementToFacebook)
    {
        (TitleText.Text, DescriptionText.Text) = (l10n($"GUI_ACHIEVEMENT_TITLE{id}"), l10n($"GUI_ACHIEVEMENT_DESC{id}"));
        // An achievement that is not found passes null as its icon instead of failing here.
        Emblem.Show(Services.AchievementService.GetAchievement(id)?.icon, Palette.Brush("Violet"));
    }
}
