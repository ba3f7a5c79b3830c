namespace Hollowmere.Core;

/// <summary>A Facebook for the practice town: it knows the people who have signed in on this device, and posts nowhere.</summary>
public sealed class PracticeFacebookClient(Clock clock, StoredSettings settings, Random random) : IFacebookClient
{
    /// <summary>The stored id of whoever signed in last. Where no screen asks, they sign in again. Made up if nobody has set it.</summary>
    public const string UserIdKey = "Facebook.UserId";

    /// <summary>The name of a <see cref="Answer"/>.</summary>
    public const string AnswerKey = "Facebook.Answer";

    /// <summary><see cref="Absent"/> is read at start, and means a device without Facebook.</summary>
    public enum Answer { Agree, Refuse, Cancel, Absent }

    const string PeopleKey = "Facebook.People", Refusal = "The practice client was told to refuse.";

    /// <summary>Asks a screen who is signing in. The answer is the id of one of the <see cref="People"/>, or null to cancel.</summary>
    public Signal<Action<string?>> OnAsksWhoIsThere { get; } = new();

    public IEnumerable<(string Id, string Name)> People =>
        from line in settings.GetString(PeopleKey).Split('\n') let person = line.Split(' ', 2) where person.Length == 2
        select (person[0], person[1]);

    public bool IsInitialized { get; private set; }
    public AccessToken? CurrentAccessToken { get; private set; }

    public static PracticeFacebookClient? UnlessAbsent(Clock clock, StoredSettings settings, Random random) =>
        AnswerIn(settings) == Answer.Absent ? null : new(clock, settings, random);

    /// <summary>Adds somebody new, who gets a number if the name is taken. Returns the id.</summary>
    public string AddPerson(string name)
    {
        var id = NewId();
        var namesakes = People.Count(person => person.Name == name || person.Name.StartsWith($"{name} ("));
        if (namesakes > 0) name += $" ({namesakes + 1})";
        settings.SetString(PeopleKey, $"{id} {name}\n{settings.GetString(PeopleKey)}");
        return id;
    }

    public void Initialize(Action onComplete, Action<bool> onShown)
    {
        IsInitialized = true;
        clock.After(Wait.Frame, onComplete);
    }

    public void ActivateApp() { }

    public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<FacebookResult?> onResult) => Reply(result =>
    {
        if (AnswerIn(settings) != Answer.Agree) onResult(result);
        else if (OnAsksWhoIsThere.HasListeners) OnAsksWhoIsThere.Raise(SignIn);
        else SignIn(settings.GetString(UserIdKey, otherwise: NewId()));

        void SignIn(string? userId)
        {
            if (userId is not null)
            {
                settings.SetString(UserIdKey, userId);
                settings.Save();
                CurrentAccessToken = NewToken(userId, permissions);
            }
            onResult(userId is null ? new("cancelled", Cancelled: true) : result);
        }
    });

    public void RefreshCurrentAccessToken(Action<AccessToken?, string> onResult) => clock.After(Wait.Frame, () =>
    {
        if (AnswerIn(settings) != Answer.Agree || CurrentAccessToken is not { } expired)
        {
            onResult(null, Refusal);
            return;
        }
        CurrentAccessToken = NewToken(expired.UserId, expired.Permissions);
        onResult(CurrentAccessToken, "");
    });

    public void LogOut() => CurrentAccessToken = null;

    public void ShareLink(FacebookPost post, Action<FacebookResult?> onResult) => Reply(onResult);

    public void FeedShare(FacebookPost post, Action<FacebookResult?> onResult) => Reply(onResult);

    public void AppRequest(string message, string title, Action<FacebookResult?> onResult) => Reply(onResult);

    static Answer AnswerIn(StoredSettings settings) =>
        Enum.TryParse(settings.GetString(AnswerKey), ignoreCase: true, out Answer answer) ? answer : Answer.Agree;

    void Reply(Action<FacebookResult?> onResult) => clock.After(Wait.Frame, () => onResult(AnswerIn(settings) switch
    {
        Answer.Agree => new("done"),
        Answer.Cancel => new("cancelled", Cancelled: true),
        _ => new("refused", Refusal),
    }));

    string NewId() => "1" + random.GetString("0123456789", 14);

    AccessToken NewToken(string userId, IReadOnlyList<string> permissions) => new(userId, random.GetHexString(32), permissions);
}
