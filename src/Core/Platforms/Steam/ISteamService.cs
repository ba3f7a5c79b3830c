namespace Hollowmere.Core;

/// <summary>Tickets, cloud settings and achievements of Steam. Ask <see cref="IsSupported"/> first.</summary>
public abstract class ISteamService
{
    public enum SteamInitStatus { None, Success, FailedClientInvalid, FailedClientNull, FailedClientException }

    public enum SteamLinkStatus { NotInitialized, Linked, MustLink, PleaseLink, PurchaseSentToServer }

    /// <summary>Steam's servers know of a ticket only a moment after it was handed out.</summary>
    public const double SecondsUntilTicketIsGood = 2;

    public bool IsSupported { get; protected init; }
    public bool IsInitialized { get; protected set; }
    public SteamLinkStatus CurrentSteamLinkStatus { get; set; }
    public SteamInitStatus LastSteamInitStatus { get; protected set; }
    public string? LastSteamInitException { get; protected set; }

    public Signal OnSteamTransactionCancelled { get; } = new();

    /// <summary>Raised with true if the popup must be shown even to a player who has asked not to see it again.</summary>
    public Signal<bool> OnShowSteamLinkPopup { get; } = new();

    /// <summary>Without a ticket <see cref="GetAuthTicket"/> answers "error", or "null_error" if Steam has not started.</summary>
    public static bool IsTicket(string answer) => answer.ToLowerInvariant() is not ("" or "error" or "null_error");

    public abstract string GetAuthTicket();
    public abstract ulong GetUserSteamID();

    // Without the real Steam there is nothing behind these. The cloud and the achievements are asked for by nobody yet.
    public virtual void Update() { }
    public virtual void Destroy() { }
    public virtual void ShowSteamStoreAppPage() { }
    public virtual void ShowSteamLinkPopup(bool ignoreSuppress) { }
    public virtual bool IsCloudEnabledForApp() => false;
    public virtual void SaveSettingsToSteamCloud() { }
    public virtual void GetSettingsFromSteamCloud() { }
    public virtual void GrantSteamAchievement(string achievementSteamID, bool apply) { }
}
