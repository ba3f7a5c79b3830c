/*
 * Signs players in to Facebook, refreshes their tokens, and posts shares and invites, answering
 * through signals. The constructor starts the client if there is one, and FinishInitializing sets
 * IsInitialized once the library says it is up. Login and AttemptToRefreshToken share one path,
 * which ends in FinishRefresh or FinishLogin; shares and invites need a signed-in player and end
 * in Finish. Library texts pass through WithoutToken before they are logged or raised, while a
 * refreshed token goes unmasked to the callback alone.
 */
namespace Hollowmere.Core;

public sealed class FacebookService : IFacebookService
{
    const string PublicProfile = "public_profile", LoginSucceeded = "Facebook login succeeded.";

    readonly IFacebookClient? client;
    readonly ServiceLogger logger;

    /// <summary>Without a client, Facebook is not supported and everything fails at once.</summary>
    public FacebookService(IFacebookClient? client, ServiceLogger logger)
    {
        (this.client, this.logger) = (client, logger);
        IsSupported = client is not null;
        logger.Log("Constructing FacebookService...");
        logger.Log($"Facebook is {(IsSupported ? "" : "not ")}supported by current platform.");
        if (client is not null) Initialize(client);
    }

    public override AccessToken? GetAccessToken() => client?.CurrentAccessToken;

    /// <summary>
    /// Asks the client itself, not this service's IsInitialized. A null client gives false, so
    /// after a true answer client! cannot be null.
    /// </summary>
    public override bool IsInitializedAndLoggedIn() => client is { IsInitialized: true, CurrentAccessToken: not null };

    /// <summary>
    /// This callback runs only after a refresh. A fresh sign-in ends in FinishLogin, which raises
    /// OnFacebookLoginSucceeded with the library's text and no refresh signal.
    /// </summary>
    public override void Login() => AttemptToRefreshToken(token =>
    {
        OnFacebookRefreshAccessTokenSucceeded.Raise(token);
        OnFacebookLoginSucceeded.Raise(LoginSucceeded);
    });

    public override void AttemptToRefreshToken(Action<string> onToken)
    {
        // Matches a null client as well as one that has not started.
        if (client is not { IsInitialized: true })
        {
            Report("Unable to login. Facebook is not initialized.", OnFacebookInitializationFailed, OnFacebookLoginFailed);
        }
        else if (client.CurrentAccessToken?.Permissions.Contains(PublicProfile) == true)
        {
            // Reached only with a token that grants public_profile. With no token the
            // null-conditional check yields null, which is not true, so the player is asked to
            // sign in below.
            client.RefreshCurrentAccessToken((token, error) => FinishRefresh(token, error, onToken));
        }
        else
        {
            logger.Log("Calling Facebook LogInWithReadPermissions");
            client.LogInWithReadPermissions([PublicProfile], FinishLogin);
        }
    }

    public override void Logout()
    {
        logger.Log(IsInitializedAndLoggedIn() ? "Calling Facebook LogOut" : "Facebook is already logged out.");
        if (IsInitializedAndLoggedIn()) client!.LogOut();
    }

    public override void ShareLink(string linkURL, string linkTitle = "", string linkDescription = "", string imageURL = "")
    {
        // CanShare has already raised the failed signal, so there is nothing left to report here.
        if (!CanShare("link", linkURL, OnFacebookShareLinkFailed)) return;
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
    /// Runs at construction and again whenever the program is shown. If the library is up, it only
    /// activates the app; if not, it starts the library once more.
    /// </summary>
    void Initialize(IFacebookClient library)
    {
        if (library.IsInitialized)
        {
            library.ActivateApp();
            return;
        }
        library.Initialize(() => FinishInitializing(library), isShown =>
        {
            // False means the program was just hidden, which calls for nothing.
            if (!isShown) return;
            logger.Log("Resuming application - initializing Facebook.");
            Initialize(library);
        });
    }

    void FinishInitializing(IFacebookClient library)
    {
        // Completion does not mean success, so the library's own state decides. A failure here is
        // only logged; signals follow when somebody tries to log in.
        if (!library.IsInitialized)
        {
            logger.LogWarning("Failed to Initialize the Facebook SDK");
            return;
        }
        IsInitialized = true;
        logger.Log(IsInitializedAndLoggedIn() ? "Facebook is logged in." : "Facebook is not logged in.");
        library.ActivateApp();
    }

    /// <summary>
    /// A null token means failure, and raises the login signal as well as the refresh signal, even
    /// for a caller of AttemptToRefreshToken. The error text goes only to the log, as it may be
    /// empty.
    /// </summary>
    void FinishRefresh(AccessToken? token, string error, Action<string> onToken)
    {
        if (token is not null)
        {
            onToken(token.TokenString);
            return;
        }
        const string Failure = "Facebook is initialized and logged in but unable to refresh Facebook access token.";
        logger.Log(Failure);
        if (error != "") logger.Log($"Error: {WithoutToken(error)}");
        OnFacebookRefreshAccessTokenFailed.Raise(Failure);
        OnFacebookLoginFailed.Raise(Failure);
    }

    /// <summary>
    /// Success is judged by whether the client now holds a token. Error and Cancelled are looked at
    /// only when it does not.
    /// </summary>
    void FinishLogin(FacebookResult? result)
    {
        if (result is null)
        {
            Report("Facebook login failed. Result was null.", OnFacebookLoginFailed);
        }
        else if (IsInitializedAndLoggedIn())
        {
            logger.Log(LoginSucceeded);
            OnFacebookLoginSucceeded.Raise(WithoutToken(result.RawResult));
        }
        else
        {
            // A cancelled result may have no error text: new("cancelled", Cancelled: true) falls
            // back to its raw "cancelled", which goes to OnFacebookLoginCancelled.
            var text = WithoutToken(result.Error == "" ? result.RawResult : result.Error);
            logger.Log($"Facebook login {(result.Cancelled ? "cancelled" : "failed")}. Result: {text}");
            (result.Cancelled ? OnFacebookLoginCancelled : OnFacebookLoginFailed).Raise(text);
        }
    }

    /// <summary>
    /// Raises onFailed once for each refusal: with a key if nobody is signed in, with a plain
    /// sentence if the link is empty.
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
    /// Checks for null, then for an error, then for a cancellation. A result with raw text
    /// "refused" and a non-empty Error raises onFailed with the Error, and "refused" is dropped.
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
            var raw = WithoutToken(result.RawResult);
            var outcome = result.Cancelled ? "cancelled" : "succeeded";
            logger.Log($"Facebook {what} {outcome}. Result: {(raw == "" ? "No result data available." : raw)}");
            (result.Cancelled ? onCancelled : onSucceeded).Raise(raw);
        }
    }

    /// <summary>
    /// Signals are raised in the order given, each with the sentence that was logged.
    /// </summary>
    void Report(string failure, params Signal<string>[] signals)
    {
        logger.Log(failure);
        foreach (var signal in signals) signal.Raise(failure);
    }

    // A library's results may quote the token, and both this service and the screens log them.
    string WithoutToken(string text) => GetAccessToken()?.TokenString is { Length: > 0 } token ? text.Replace(token, "******") : text;
}
