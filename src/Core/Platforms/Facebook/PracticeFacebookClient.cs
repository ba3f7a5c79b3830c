namespace Hollowmere.Core;

/// <summary>Signs in without a question and posts nowhere. Two stored settings say as whom, and how it answers.</summary>
public sealed class PracticeFacebookClient(Clock clock, StoredSettings settings, Random random) : IFacebookClient
{
    /// <summary>Made up and stored at the first sign-in, if nobody has set it.</summary>
    public const string UserIdKey = "Facebook.UserId";

    /// <summary>The name of a <see cref="Answer"/>.</summary>
    public const string AnswerKey = "Facebook.Answer";

    /// <summary><see cref="Absent"/> is read at start, and means a device without Facebook.</summary>
    public enum Answer { Agree, Refuse, Cancel, Absent }

    const string Refusal = "The practice client was told to refuse.";

    public bool IsInitialized { get; private set; }
    public AccessToken? CurrentAccessToken { get; private set; }

    public static PracticeFacebookClient? UnlessAbsent(Clock clock, StoredSettings settings, Random random) =>
        AnswerIn(settings) == Answer.Absent ? null : new(clock, settings, random);

    public void Initialize(Action onComplete, Action<bool> onShown)
    {
        IsInitialized = true;
        clock.After(Wait.Frame, onComplete);
    }

    public void ActivateApp() { }

    public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<FacebookResult?> onResult) => Reply(result =>
    {
        if (AnswerIn(settings) == Answer.Agree) CurrentAccessToken = NewToken(permissions);
        onResult(result);
    });

    public void RefreshCurrentAccessToken(Action<AccessToken?, string> onResult) => clock.After(Wait.Frame, () =>
    {
        if (AnswerIn(settings) != Answer.Agree || CurrentAccessToken is null) onResult(null, Refusal);
        else onResult(CurrentAccessToken = NewToken(CurrentAccessToken.Permissions), "");
    });

    public void LogOut() => CurrentAccessToken = null;

    public void ShareLink(FacebookPost post, Action<FacebookResult?> onResult) => Reply(onResult);

    public void AppRequest(string message, string title, Action<FacebookResult?> onResult) => Reply(onResult);

    static Answer AnswerIn(StoredSettings settings) =>
        Enum.TryParse(settings.GetString(AnswerKey), ignoreCase: true, out Answer answer) ? answer : Answer.Agree;

    void Reply(Action<FacebookResult?> onResult) => clock.After(Wait.Frame, () => onResult(AnswerIn(settings) switch
    {
        Answer.Agree => new("done"),
        Answer.Cancel => new("cancelled", Cancelled: true),
        _ => new("refused", Refusal),
    }));

    AccessToken NewToken(IReadOnlyList<string> permissions)
    {
        if (!settings.HasKey(UserIdKey))
        {
            settings.SetString(UserIdKey, "1" + random.GetString("0123456789", 14));
            settings.Save();
        }
        return new(settings.GetString(UserIdKey), random.GetHexString(32), permissions);
    }
}
