namespace Hollowmere.Core;

/// <summary>What the game needs of a Facebook library. Answers come on the main thread, later than the call.</summary>
public interface IFacebookClient
{
    bool IsInitialized { get; }

    /// <summary>Null while nobody is signed in.</summary>
    AccessToken? CurrentAccessToken { get; }

    /// <summary><paramref name="onShown"/> hears whenever the program is hidden (false) or shown again (true).</summary>
    void Initialize(Action onComplete, Action<bool> onShown);
    void ActivateApp();
    void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<FacebookResult?> onResult);

    /// <summary>Answers with the new token, or with none and an error text.</summary>
    void RefreshCurrentAccessToken(Action<AccessToken?, string> onResult);
    void LogOut();
    void ShareLink(FacebookPost post, Action<FacebookResult?> onResult);
    void FeedShare(FacebookPost post, Action<FacebookResult?> onResult);
    void AppRequest(string message, string title, Action<FacebookResult?> onResult);
}

/// <summary>Not a record, which would print its token.</summary>
public sealed class AccessToken(string userId, string tokenString, IReadOnlyList<string> permissions)
{
    public string UserId { get; } = userId;
    public string TokenString { get; } = tokenString;
    public IReadOnlyList<string> Permissions { get; } = permissions;
}

public sealed record FacebookResult(string RawResult, string Error = "", bool Cancelled = false);

/// <summary>What is left empty is not shown.</summary>
public sealed record FacebookPost(
    string Link, string Title, string Description, string Picture, string Caption = "", string ToId = "", string MediaSource = "");
