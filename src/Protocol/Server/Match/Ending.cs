/*
 * Describes what is sent once a game is decided: the winners, the chat and player states of the
 * results screen, achievements and wins to share, and used scrolls. Most of these are flat runs of
 * fields, written and read by the same Fields method. Two need more care: the player states have
 * commas between their bytes, and the scroll id may fail to parse.
 */
namespace Hollowmere.Protocol.Server;

public sealed class SomeoneHasWonMessage() : BaseMessage(MessageType.SomeoneHasWon)
{
    public int WinningFaction;
    public List<int> WinningPositions = [];

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref WinningFaction);
        wire.EachPlusOne(WinningPositions);
    }
}

public sealed class AfterGameScreenChatMessage() : BaseMessage(MessageType.AfterGameScreenChat)
{
    public int Position;
    public string Message = "";

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Position);
        wire.Text(ref Message);
    }
}

public sealed class AfterGameScreenUserInfoMessage() : BaseMessage(MessageType.AfterGameScreenUserInfo)
{
    public Dictionary<int, EndGamePartyMemberStatus> UserState = [];

    protected override void Fields(ref Wire wire) => wire.Map(UserState, (ref bytes, ref seat) =>
    {
        bytes.PlusOne(ref seat.Key);
        // The comma has a fixed place, and its value is not checked when reading: whatever byte
        // stands there is passed over.
        bytes.Byte(',');
        bytes.Raw(ref seat.Value);
        // When writing, Has returns its argument, so a comma follows every entry, even the last.
        // When reading, it is passed over only if something is left, so a list without the final
        // comma is read as well.
        if (bytes.Has(true)) bytes.Byte(',');
    });
}

public sealed class FacebookShareAchievementMessage() : BaseMessage(MessageType.FacebookShareAchievement)
{
    public int AchievementId;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref AchievementId);
}

public sealed class FacebookShareWinMessage() : BaseMessage(MessageType.FacebookShareWin)
{
    public int WinningGroupId;

    protected override void Fields(ref Wire wire) => wire.Raw(ref WinningGroupId);
}

public sealed class ScrollConsumedMessage() : BaseMessage(MessageType.ScrollConsumed)
{
    /// <summary>-1 if the server's text was not a number.</summary>
    public int ScrollId;

    /// <summary>
    /// Judged from the number alone, so a message built with -1 counts as flawed too.
    /// </summary>
    public override bool IsFlawed => ScrollId == -1;

    protected override void Fields(ref Wire wire)
    {
        // A failed parse is stored as -1 because 0 is what a new message holds and would not show
        // the failure.
        if (!wire.TryNumber(ref ScrollId)) ScrollId = -1;
    }
}
