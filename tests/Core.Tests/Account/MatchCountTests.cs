namespace Hollowmere.Core.Tests;

public sealed class MatchCountTests
{
    [Theory]
    [InlineData(GameModeIds.Classic, "ann", false, EndGameResult.Win, "1 1 0 0")]
    [InlineData(GameModeIds.Classic, "Ann", false, EndGameResult.Loss, "1 0 1 0")]
    [InlineData(GameModeIds.Classic, "Ann", true, EndGameResult.Win, "1 0 0 1")]
    [InlineData(GameModeIds.Ranked, "Ann", false, EndGameResult.Win, "0 0 0 0")]
    [InlineData(GameModeIds.Classic, "Bob", false, EndGameResult.Win, "0 0 0 0")]
    public void Only_the_players_own_unranked_matches_are_counted(
        int mode, string seated, bool isDraw, EndGameResult result, string counters)
    {
        using var town = new TownRig();
        var client = town.LogIn("Ann");

        client.Hear(new Server.UserStatisticsMessage(), new Server.AfterGameScreenDataMessage
        {
            GameMode = mode, GameResult = result, WinningGroup = town.Town.Rules.WinningGroups.First(group => group.IsDraw == isDraw).Id,
            PlayerList = [new() { OriginalName = "Goody", AccountName = seated, Roles = [RoleIds.Doctor] }],
        });

        var counted = client.Services.UserService.Statistics;
        Assert.Equal(counters, $"{counted.GamesPlayed} {counted.GamesWon} {counted.GamesLost} {counted.GamesDrawn}");
    }
}
