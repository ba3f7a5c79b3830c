namespace Hollowmere.Protocol;

public enum EndGameResult { Loss, Win, Draw }

public enum EndGamePartyMemberStatus { Default, Joined, Disconnected, Left }

/// <summary>One seat of a finished match.</summary>
public sealed class EndGamePartyMemberInfo(string originalName, string accountName, int position, EndGamePartyMemberStatus status)
{
    /// <summary>The name that the player went by in the match.</summary>
    public string OriginalName = originalName;
    public string AccountName = accountName;
    public int Position = position;

    /// <summary>The player's roles, from the one that was dealt to the last.</summary>
    public List<int> Roles = [];
    public EndGamePartyMemberStatus UserStatus = status;

    public EndGamePartyMemberInfo() : this("", "", 0, EndGamePartyMemberStatus.Default) { }

    public int BeginningRoleId => Roles.FirstOrDefault(-1);
    public int FinalRoleId => Roles.LastOrDefault(-1);
}

/// <summary>A finished match, as the local player sees it.</summary>
public sealed class EndGameData
{
    public int GameModeId;
    public EndGameResult GameResult;
    public List<EndGamePartyMemberInfo> PartyMemberList = [];
    public int WinningGroup = -1;
    public int ELOChange;
    public int MeritPointsAwarded;
    public int EndGameTimeSeconds = 100;

    public EndGameData() { }

    /// <summary>Shares the message's list of players.</summary>
    public EndGameData(Server.AfterGameScreenDataMessage results)
    {
        GameModeId = results.GameMode;
        GameResult = results.GameResult;
        WinningGroup = results.WinningGroup;
        PartyMemberList = results.PlayerList;
        ELOChange = results.ELOChange;
        MeritPointsAwarded = results.MeritPointsAwarded;
        EndGameTimeSeconds = results.EndGameTimeSeconds;
    }

    public EndGamePartyMemberInfo? GetPlayerInfo(string accountName) =>
        PartyMemberList.FindLast(member => member.AccountName.Trim().Equals(accountName.Trim(), StringComparison.OrdinalIgnoreCase));

    public EndGamePartyMemberInfo? GetPlayerInfo(int position) => PartyMemberList.FindLast(member => member.Position == position);
}
