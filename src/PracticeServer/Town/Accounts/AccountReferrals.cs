namespace Hollowmere.PracticeServer;

/// <summary>An account's part in referrals: as the one who sends friends, and as the one who was sent.</summary>
public sealed class AccountReferrals
{
    public List<FriendReferral> Codes { get; set; } = [];

    /// <summary>Newcomers who have arrived, and for whom the award has not been handed over yet.</summary>
    public List<string> Unthanked { get; set; } = [];

    /// <summary>How many times the player has been told that there are more codes to be had.</summary>
    public int UnlocksTold { get; set; }

    /// <summary>What became of the name or code in the registration form. Kept until the first login.</summary>
    public FriendReferralFeedback.FriendReferralFeedbackStatus? Verdict { get; set; }
    public int ReferrerId { get; set; }
}
