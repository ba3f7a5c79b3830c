/*
 * Carries what the server reports about referring friends: awards, the player's codes, and the
 * result of using a code. In the first and last message, a leading byte decides which fields
 * follow, so it must be mapped before them. Fields that don't follow keep their defaults.
 */
namespace Hollowmere.Protocol.Server;

public sealed class ReferAFriendUpdateMessage() : BaseMessage(MessageType.ReferAFriendUpdate)
{
    public int awardType;
    public int townpointsAwarded;

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref awardType);
        // Types from 5 up bring no points, so townpointsAwarded stays 0 for them.
        if (awardType < 5) wire.LenientNumber(ref townpointsAwarded);
    }
}

public sealed class ReferralCodesMessage() : BaseMessage(MessageType.ReferralCodes)
{
    public List<FriendReferral> referralCodesList = [];

    public override bool HoldsSecrets => true;

    protected override void Fields(ref Wire wire) => wire.NoneOrEach('*', referralCodesList, (ref entries, ref referral) =>
    {
        var pieces = entries.Split(',');
        pieces.Text(ref referral.Code);
        var status = pieces.Ascii();
        status.Raw(ref referral.Status);
        // Raw has taken one character by now, so a longer status such as "12" leaves one over.
        // Parse turns this exception into a NetworkMessageParseException.
        if (status.Left > 0) throw new FormatException("A code's status must be one character.");
        // The friend's name is an optional third piece: it is written only if there is one, and
        // read only if it came.
        if (pieces.Has(referral.FriendUsername != "")) pieces.Text(ref referral.FriendUsername);
    });
}

public sealed class ReferralFeedbackMessage() : BaseMessage(MessageType.ReferralFeedback)
{
    public FriendReferralFeedback Feedback = new(default);

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref Feedback.Status);
        // Success brings one name as the whole remaining payload, a mismatch brings two split by a
        // comma, and other statuses bring nothing more.
        if (Feedback.Status == FriendReferralFeedback.FriendReferralFeedbackStatus.REFERRAL_SUCCESS)
            wire.Text(ref Feedback.ReferrerUsername);
        if (Feedback.Status != FriendReferralFeedback.FriendReferralFeedbackStatus.REFERRAL_MISMATCH) return;
        var pieces = wire.Split(',');
        pieces.Text(ref Feedback.ReferrerMismatchUsername1);
        pieces.Text(ref Feedback.ReferrerMismatchUsername2);
    }
}
