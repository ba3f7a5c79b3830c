namespace Hollowmere.Core;

/// <summary>Signing in, sharing and inviting through Facebook. Each event carries a text: the result, or what went wrong.</summary>
public abstract class IFacebookService
{
    public bool IsSupported { get; protected init; }
    public bool IsInitialized { get; protected set; }

    public Signal<string> OnFacebookInitializationFailed { get; } = new();
    public Signal<string> OnFacebookLoginFailed { get; } = new();
    public Signal<string> OnFacebookLoginCancelled { get; } = new();
    public Signal<string> OnFacebookLoginSucceeded { get; } = new();
    public Signal<string> OnFacebookRefreshAccessTokenFailed { get; } = new();

    /// <summary>With the new token, which must never be logged.</summary>
    public Signal<string> OnFacebookRefreshAccessTokenSucceeded { get; } = new();

    /// <summary>With the key "GUI_FACEBOOK_NOT_LOGGED_IN" if nobody is signed in.</summary>
    public Signal<string> OnFacebookShareLinkFailed { get; } = new();
    public Signal<string> OnFacebookShareLinkCancelled { get; } = new();
    public Signal<string> OnFacebookShareLinkSucceeded { get; } = new();
    public Signal<string> OnFacebookShareFeedFailed { get; } = new();
    public Signal<string> OnFacebookShareFeedCancelled { get; } = new();
    public Signal<string> OnFacebookShareFeedSucceeded { get; } = new();
    public Signal<string> OnFacebookAppInviteFailed { get; } = new();
    public Signal<string> OnFacebookAppInviteCancelled { get; } = new();
    public Signal<string> OnFacebookAppInviteSucceeded { get; } = new();

    public abstract AccessToken? GetAccessToken();
    public abstract bool IsInitializedAndLoggedIn();

    /// <summary>Signs in, or refreshes the token of whoever is signed in.</summary>
    public abstract void Login();

    /// <summary>As <see cref="Login"/>, but a refreshed token goes to the callback and raises nothing.</summary>
    public abstract void AttemptToRefreshToken(Action<string> onToken);
    public abstract void Logout();
    public abstract void ShareLink(string linkURL, string linkTitle = "", string linkDescription = "", string imageURL = "");
    public abstract void ShareToFeed(
        string toId, string linkURL, string linkTitle, string linkCaption, string linkDescription, string imageURL, string mediaSource);
    public abstract void FBAppInvite();
}
