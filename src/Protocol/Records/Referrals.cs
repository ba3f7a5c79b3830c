/*
 * Holds referral codes, the awards and feedback that go with them, and the rule for when a player
 * may ask for more codes. That rule pairs GamesForCodes with CodesAllowed by position, so both
 * arrays need the same length and order.
 */
namespace Hollowmere.Protocol;

public enum FriendReferralStatus { UNUSED = 1, USED, REWARDED }

public sealed class FriendReferral(string code, FriendReferralStatus status, string friendUsername)
{
    /// <summary>
    /// Zero codes allowed still lets a player ask at this step, since the comparison in
    /// MayAskForMore includes the limit itself.
    /// </summary>
    public const int REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_1 = 10, REFERRAL_CODE_CODES_ALLOWED_1 = 0;
    public const int REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_2 = 25, REFERRAL_CODE_CODES_ALLOWED_2 = 5;
    public const int REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_3 = 50, REFERRAL_CODE_CODES_ALLOWED_3 = 10;
    public const int REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_4 = 100, REFERRAL_CODE_CODES_ALLOWED_4 = 15;
    public const int REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_5 = 250, REFERRAL_CODE_CODES_ALLOWED_5 = 20;

    /// <summary>After how many games a player may ask for codes, and then for more of them.</summary>
    public static readonly int[] GamesForCodes =
    [
        REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_1, REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_2, REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_3,
        REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_4, REFERRAL_CODE_GAMES_PLAYED_UNLOCK_AMT_5,
    ];

    /// <summary>
    /// The most codes that a player may hold and still ask, for the step at the same index. If an
    /// entry were missing, Zip would drop the last step without an error.
    /// </summary>
    static readonly int[] CodesAllowed =
    [
        REFERRAL_CODE_CODES_ALLOWED_1, REFERRAL_CODE_CODES_ALLOWED_2, REFERRAL_CODE_CODES_ALLOWED_3, REFERRAL_CODE_CODES_ALLOWED_4,
        REFERRAL_CODE_CODES_ALLOWED_5,
    ];

    public string Code = code;
    public FriendReferralStatus Status = status;

    /// <summary>Empty while the code is unused.</summary>
    public string FriendUsername = friendUsername;

    public FriendReferral() : this("", FriendReferralStatus.UNUSED, "") { }

    /// <summary>
    /// One step that fits is enough. With 30 games and 5 codes the step of 25 games passes; with 6
    /// codes it does not, and the next step needs 50 games, so the answer is false.
    /// </summary>
    public static bool MayAskForMore(int gamesPlayed, int codesHeld) =>
        GamesForCodes.Zip(CodesAllowed, (games, allowed) => gamesPlayed >= games && codesHeld <= allowed).Contains(true);
}

public sealed record FriendReferralAward(int AwardType, int TownPointsAwarded);

public sealed class FriendReferralFeedback(FriendReferralFeedback.FriendReferralFeedbackStatus status)
{
    public enum FriendReferralFeedbackStatus { INVALID_CODE = 1, CODE_USED, REFERRAL_MISMATCH, REFERRAL_SUCCESS, UNLOCKED_MORE_CODES }

    public FriendReferralFeedbackStatus Status = status;
    public string ReferrerUsername = "", ReferrerMismatchUsername1 = "", ReferrerMismatchUsername2 = "";

    /// <summary>
    /// Fills in the referrer alone; the mismatch names stay empty. The constructor below does the
    /// reverse.
    /// </summary>
    public FriendReferralFeedback(FriendReferralFeedbackStatus status, string referrerUsername) : this(status) =>
        ReferrerUsername = referrerUsername;

    public FriendReferralFeedback(FriendReferralFeedbackStatus status, string mismatchUsername1, string mismatchUsername2) : this(status) =>
        (ReferrerMismatchUsername1, ReferrerMismatchUsername2) = (mismatchUsername1, mismatchUsername2);
}
