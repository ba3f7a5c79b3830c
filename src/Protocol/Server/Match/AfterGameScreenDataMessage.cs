namespace Hollowmere.Protocol.Server;

/// <summary>The results: a few numbers, then "(name,account,seat,role,role),(…)" for every seat.</summary>
public sealed class AfterGameScreenDataMessage() : BaseMessage(MessageType.AfterGameScreenData)
{
    public int EndGameTimeSeconds;
    public int GameMode;
    public int WinningGroup;

    /// <summary>A win or a loss. The server never says that it was a draw: the client's rules decide that.</summary>
    public EndGameResult GameResult;

    /// <summary>Travels without its sign, which follows from the result.</summary>
    public int ELOChange;
    public int MeritPointsAwarded;
    public List<EndGamePartyMemberInfo> PlayerList = [];

    protected override void Fields(ref Wire wire)
    {
        wire.NumberUntil(',', ref EndGameTimeSeconds);
        wire.Raw(ref GameMode);
        wire.Raw(ref WinningGroup);
        var hasWon = wire.Byte(GameResult == EndGameResult.Win ? 2 : 1) > 1;
        var change = wire.Byte(Math.Abs(ELOChange) + 1) - 1;
        if (wire.IsReading) (GameResult, ELOChange) = hasWon ? (EndGameResult.Win, change) : (EndGameResult.Loss, -change);
        wire.PlusOne(ref MeritPointsAwarded);
        for (var i = 0; i == 0 || wire.Has(i < PlayerList.Count); i++)
        {
            if (wire.IsReading) PlayerList.Add(new());
            else if (PlayerList.Count == 0) throw new InvalidOperationException("The results must name at least one player.");
            wire.SkipPast(i == 0 ? "(" : ",(");
            Entry(ref wire, PlayerList[i]);
        }
    }

    // Seats and roles are single bytes that may equal a comma or a bracket, so they are told from those by their place alone.
    static void Entry(ref Wire wire, EndGamePartyMemberInfo player)
    {
        wire.TextUntil(',', ref player.OriginalName);
        wire.TextUntil(',', ref player.AccountName);
        wire.PlusOne(ref player.Position);
        for (var i = 0; HasRole(ref wire, i < player.Roles.Count); i++)
        {
            if (wire.IsReading) player.Roles.Add(0);
            player.Roles[i] = wire.Byte(player.Roles[i] + 1) - 1;
        }
    }

    /// <summary>Writes or reads the comma before the next role, or the bracket after the last.</summary>
    static bool HasRole(ref Wire wire, bool whenWriting)
    {
        if (!wire.IsReading)
        {
            wire.Byte(whenWriting ? ',' : ')');
            return whenWriting;
        }
        // Of a seat or role only the first byte counts: the rest, up to the comma, is passed over.
        while (wire.Left > 1 && !wire.IsAt("),("u8))
            if (wire.Byte(0) == ',') return true;
        // The frame's last byte ends the list, whatever it is.
        wire.Byte(0);
        return false;
    }
}
