/*
 * Shares links and feed posts through the Facebook client, and sends app invites. Each public
 * method first checks that somebody is signed in, and the two shares also need a link; a refusal
 * raises the operation's failed signal at once, without calling the client. Otherwise the client's
 * answer goes to Finish, which raises one signal: failed, cancelled or succeeded.
 */
namespace Hollowmere.Core;

public sealed partial class FacebookService
{
    public override void ShareLink(string linkURL, string linkTitle = "", string linkDescription = "", string imageURL = "")
    {
        if (!CanShare("link", linkURL, OnFacebookShareLinkFailed)) return;
        // Changes only the wording of the log; the client gets the same kind of post either way.
        var isBareLink = linkTitle == "" && linkDescription == "" && imageURL == "";
        logger.Log($"Calling Facebook ShareLink{(isBareLink ? "" : " for Photo")}");
        client!.ShareLink(new(linkURL, linkTitle, linkDescription, imageURL),
            result => Finish("share link", result, OnFacebookShareLinkFailed, OnFacebookShareLinkCancelled, OnFacebookShareLinkSucceeded));
    }

    public override void ShareToFeed(
        string toId, string linkURL, string linkTitle, string linkCaption, string linkDescription, string imageURL, string mediaSource)
    {
        if (!CanShare("feed", linkURL, OnFacebookShareFeedFailed)) return;
        logger.Log("Calling Facebook FeedShare");
        client!.FeedShare(new(linkURL, linkTitle, linkDescription, imageURL, linkCaption, toId, mediaSource),
            result => Finish("share feed", result, OnFacebookShareFeedFailed, OnFacebookShareFeedCancelled, OnFacebookShareFeedSucceeded));
    }

    public override void FBAppInvite()
    {
        if (!IsInitializedAndLoggedIn())
        {
            Report("User is not logged into Facebook so AppInvite was not called.", OnFacebookAppInviteFailed);
            return;
        }
        logger.Log("Calling Facebook AppRequest");
        client!.AppRequest("Message", "Message",
            result => Finish("app invite", result, OnFacebookAppInviteFailed, OnFacebookAppInviteCancelled, OnFacebookAppInviteSucceeded));
    }

    /// <summary>
    /// The sign-in is checked before the link, so a signed-out caller with an empty link hears only
    /// the not-logged-in key. True also means that client is not null, on which the callers'
    /// client! relies.
    /// </summary>
    bool CanShare(string what, string link, Signal<string> onFailed)
    {
        if (!IsInitializedAndLoggedIn())
        {
            logger.Log("Unable to share to Facebook. You are not logged into Facebook.");
            onFailed.Raise("GUI_FACEBOOK_NOT_LOGGED_IN");
            return false;
        }
        if (link == "") Report($"Unable to share {what} to Facebook. linkURL was empty.", onFailed);
        return link != "";
    }

    /// <summary>
    /// An error outranks a cancellation: a result with both raises onFailed.
    /// </summary>
    void Finish(string what, FacebookResult? result, Signal<string> onFailed, Signal<string> onCancelled, Signal<string> onSucceeded)
    {
        if (result is null)
        {
            Report($"Facebook {what} failed. Result was null.", onFailed);
        }
        else if (WithoutToken(result.Error) is { Length: > 0 } error)
        {
            logger.LogError($"Facebook {what} failed. Error: {error}");
            onFailed.Raise(error);
        }
        else
        {
            // Listeners get this text even when it is empty; the substitute sentence goes only to
            // the log.
            var raw = WithoutToken(result.RawResult);
            var outcome = result.Cancelled ? "cancelled" : "succeeded";
            logger.Log($"Facebook {what} {outcome}. Result: {(raw == "" ? "No result data available." : raw)}");
            (result.Cancelled ? onCancelled : onSucceeded).Raise(raw);
        }
    }
}
