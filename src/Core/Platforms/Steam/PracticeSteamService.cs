namespace Hollowmere.Core;

/// <summary>A Steam for the practice town. It has no cloud and no store; two stored settings say as whom it answers, and how.</summary>
public sealed class PracticeSteamService : ISteamService
{
    /// <summary>The stored user id. Made up at the first need, if nobody has set it.</summary>
    public const string UserIdKey = "Steam.UserId";

    /// <summary>The name of an <see cref="Answer"/>.</summary>
    public const string AnswerKey = "Steam.Answer";

    /// <summary>The last three are read at start: Steam is not running, is not the real one, or fails.</summary>
    public enum Answer { Agree, Borrowed, Forged, Refuse, Absent, Invalid, Broken }

    /// <summary>The user id that the town is known to have tied to an account. No message tells this after a login by password.</summary>
    const string LinkedIdKey = "Steam.LinkedId";

    readonly StoredSettings settings;
    readonly Random random;
    readonly ServiceLogger logger;
    bool cameByTicket;

    public PracticeSteamService(IUserService user, INetworkService network, StoredSettings settings, Random random, ServiceLogger logger)
    {
        (this.settings, this.random, this.logger) = (settings, random, logger);
        LastSteamInitStatus = Told switch
        {
            Answer.Absent => SteamInitStatus.FailedClientNull,
            Answer.Invalid => SteamInitStatus.FailedClientInvalid,
            Answer.Broken => SteamInitStatus.FailedClientException,
            _ => SteamInitStatus.Success,
        };
        if (Told == Answer.Broken) LastSteamInitException = "The practice Steam was told to fail.";
        IsSupported = true;
        IsInitialized = LastSteamInitStatus == SteamInitStatus.Success;
        network.OnMessageSent.Listen(message =>
        {
            if (message is Client.LoginRequest) cameByTicket = message is Client.LoginSteamWithIDAndAuthTicket;
        });
        user.OnAccountCreationOrLinkingSucceeded.Listen(() => IsLinked = true);
        user.OnSteamLoginAccountNotLinked.Listen(() => IsLinked = false);
        user.OnLoginCompleted.Listen(() =>
        {
            if (cameByTicket) IsLinked = true;
            CurrentSteamLinkStatus = IsLinked ? SteamLinkStatus.Linked : SteamLinkStatus.PleaseLink;
        });
    }

    bool IsLinked
    {
        get => settings.GetString(LinkedIdKey) == $"{GetUserSteamID()}";
        set => settings.SetString(LinkedIdKey, value ? $"{GetUserSteamID()}" : "");
    }

    Answer Told => Enum.TryParse(settings.GetString(AnswerKey), ignoreCase: true, out Answer answer) ? answer : Answer.Agree;

    public override string GetAuthTicket()
    {
        if (!IsInitialized) return "null_error";
        if (Told == Answer.Refuse) return "error";
        if (Told == Answer.Forged) return random.GetHexString(32);
        return new PracticeTicket($"{GetUserSteamID()}", Told == Answer.Borrowed).Write(random);
    }

    public override ulong GetUserSteamID()
    {
        if (!IsInitialized) return 0;
        if (ulong.TryParse(settings.GetString(UserIdKey), out var id) && id > 0) return id;
        id = (ulong)random.Next(100_000_000, 1_000_000_000);
        settings.SetString(UserIdKey, $"{id}");
        settings.Save();
        return id;
    }

    public override void ShowSteamLinkPopup(bool ignoreSuppress) => OnShowSteamLinkPopup.Raise(ignoreSuppress);
    public override void ShowSteamStoreAppPage() => logger.Log("The practice Steam has no store page.");
}
