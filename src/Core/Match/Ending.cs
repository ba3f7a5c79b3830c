/*
 * Takes a match from the announcement of the winners to the results screen. The winners' message
 * marks the players and moves the phase to EndGame, which the later achievement message depends
 * on. The results message builds ActiveEndGameData, and user status messages then update its rows.
 * Those later messages are registered with AtAnyTime, so their handlers cannot count on a seated
 * player.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

/// <summary>The winners, the results, and the talk over them.</summary>
sealed class Ending(RunningMatch match, IGameService game)
{
    public void Follow()
    {
        match.OnceDealt<SomeoneHasWonMessage>(OnServerSomeoneHasWon);
        match.AtAnyTime<AfterGameScreenDataMessage>(OnServerAfterGameScreenData);
        match.AtAnyTime<AfterGameScreenChatMessage>();
        match.AtAnyTime<AfterGameScreenUserInfoMessage>(OnServerAfterGameScreenUserInfo);
        match.AtAnyTime<FacebookShareAchievementMessage>(OnServerFacebookShareAchievement);
        match.AtAnyTime<FacebookShareWinMessage>(message => match.State.WinToShare = message.WinningGroupId);
    }

    void OnServerSomeoneHasWon(SomeoneHasWonMessage message)
    {
        List<Player> winners = [];
        match.ForEachKnown(message.WinningPositions, seat => winners.Add(match.PlayerAt(seat)));
        // Writes true or false for each player, so a value from before does not survive.
        foreach (var player in match.State.Players) player.HasWon = winners.Contains(player);
        match.State.HasJustDied = false;
        // The phase changes before the signal, so listeners of OnGameOver already see EndGame.
        game.SetGamePhase(Phase.EndGame);
        game.OnGameOver.Raise(message.WinningFaction, winners);
    }

    void OnServerAfterGameScreenData(AfterGameScreenDataMessage message)
    {
        var results = game.ActiveEndGameData = new(message);
        // Me can be null here, and the results may have no row for the seat; either way the
        // results are still stored and OnGameClosed is raised. A draw is judged from the winning
        // group and the player's own final role.
        if (match.State.Me is { } me && results.GetPlayerInfo(me.Position) is { } mine)
        {
            mine.UserStatus = EndGamePartyMemberStatus.Joined;
            if (match.Rules.IsDraw(results.WinningGroup, mine.FinalRoleId)) results.GameResult = EndGameResult.Draw;
        }
        game.OnGameClosed.Raise();
    }

    /// <summary>A feat that is announced in the middle of a match is not offered.</summary>
    void OnServerFacebookShareAchievement(FacebookShareAchievementMessage message)
    {
        if (match.State.CurrentPhase == Phase.EndGame) match.State.AchievementToShare = message.AchievementId;
    }

    void OnServerAfterGameScreenUserInfo(AfterGameScreenUserInfoMessage message)
    {
        foreach (var (seat, status) in message.UserState)
        {
            // A seat without a row is skipped, and so is an unchanged status, so a repeated
            // message raises no second signal.
            if (game.ActiveEndGameData.GetPlayerInfo(seat) is not { } row || row.UserStatus == status) continue;
            row.UserStatus = status;
            game.OnEndGamePartyMemberStatusChanged.Raise(seat, status);
        }
    }
}
