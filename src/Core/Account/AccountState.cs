namespace Hollowmere.Core;

/// <summary>What the server has told of an account. It outlasts a lost line, and the next account begins with a new one.</summary>
sealed class AccountState
{
    public bool IsLoggedIn { get; set; }
    public bool DidSettingsPrecedeLogin { get; set; }
    public string CaptchaQuestion { get; set; } = "";

    /// <summary>How often the player has answered the open question wrongly.</summary>
    public int CaptchaFailures { get; set; }

    public bool IsNameChangeRequired { get; set; }
    public string RequestedName { get; set; } = "";

    // Names that the server has yet to judge. Its answers name none, but come in this order.
    public Queue<string> CheckedNames { get; } = [];
    public Queue<string> WantedNames { get; } = [];

    public UserInformation Info { get; } = new();
    public UserInventory Inventory { get; } = new();
    public List<int> EarnedAchievements { get; } = [];
    public UserSelections Selections { get; set; } = new();
    public UserSelections RemoteSelections { get; set; } = new();

    /// <summary>Whether the server has told what the player wears. Sending before that would replace it with an empty choice.</summary>
    public bool HasSelections { get; set; }

    public UserStatistics Statistics { get; set; }

    /// <summary>
    /// How many matches had been counted when the last one was decided. The server may credit some, which open Ranked, and leave them out
    /// of the results.
    /// </summary>
    public int GamesUntilDecision { get; set; }

    public Dictionary<int, RankedInformation> RankedInfoMap { get; } = [];
    public PermissionLevel Brand { get; set; } = PermissionLevel.Classic;
    public List<int> ActiveGameModes { get; } = [];
    public IReadOnlyList<SpecialEvent> SpecialEvents { get; set; } = [];
    public bool HasSpecialEvents { get; set; }

    /// <summary>When the daily bonus can be won again.</summary>
    public DateTime? DailyBonusAt { get; set; }
    public IReadOnlyList<FriendReferral> ReferralCodes { get; set; } = [];
    public FriendReferralAward? ReferralAward { get; set; }
    public FriendReferralFeedback? ReferralFeedback { get; set; }
}
