/*
 * Carries the match over its end: winners first, then the results, then chat, statuses and things
 * to share. Only the winners' message is tied to a running match; the rest is registered with
 * AtAnyTime. OnServerSomeoneHasWon sets the EndGame phase that the achievement handler checks, and
 * OnServerAfterGameScreenData creates the ActiveEndGameData whose rows the status handler updates.
 * Each handler stores its data before raising its signal.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowEnding()
    {
        InMatch<SomeoneHasWonMessage>(OnServerSomeoneHasWon);
        AtAnyTime<AfterGameScreenDataMessage>(OnServerAfterGameScreenData);
        AtAnyTime<AfterGameScreenChatMessage>(message => OnAfterGameScreenChat.Raise(message.Position, message.Message));
        AtAnyTime<AfterGameScreenUserInfoMessage>(OnServerAfterGameScreenUserInfo);
        AtAnyTime<FacebookShareAchievementMessage>(OnServerFacebookShareAchievement);
        AtAnyTime<FacebookShareWinMessage>(OnServerFacebookShareWin);
    }

    void OnServerSomeoneHasWon(SomeoneHasWonMessage message)
    {
        List<Player> winners = [];
        // ForEachKnown calls back with seats, which are gathered as players because the signal
        // below hands on the whole list.
        ForEachKnown(message.WinningPositions, seat => winners.Add(PlayerAt(seat)));
        foreach (var winner in winners) winner.HasWon = true;
        // Must come before OnGameOver, so that its listeners see the new phase.
        SetGamePhase(Phase.EndGame);
        OnGameOver.Raise(message.WinningFaction, winners);
    }

    void OnServerAfterGameScreenData(AfterGameScreenDataMessage message)
    {
        var results = ActiveEndGameData = new(message);
        // Match.Me is tested before Me is used, because this message may arrive when no seat is
        // known. Without an own row the draw check is skipped, but the results are still stored
        // and announced.
        if (Match.Me is not null && results.GetPlayerInfo(Me.Position) is { } mine)
        {
            mine.UserStatus = EndGamePartyMemberStatus.Joined;
            if (ActiveGameRules.IsDraw(results.WinningGroup, mine.FinalRoleId)) results.GameResult = EndGameResult.Draw;
        }
        OnGameClosed.Raise();
    }

    void OnServerFacebookShareWin(FacebookShareWinMessage message)
    {
        Match.WinToShare = message.WinningGroupId;
        OnFacebookShareWin.Raise(message.WinningGroupId);
    }

    /// <summary>A feat that is announced in the middle of a match is not offered.</summary>
    void OnServerFacebookShareAchievement(FacebookShareAchievementMessage message)
    {
        // Only the stored offer depends on the phase; the signal below is raised in either case.
        if (Match.CurrentPhase == Phase.EndGame) Match.AchievementToShare = message.AchievementId;
        OnFacebookShareAchievement.Raise(message.AchievementId);
    }

    void OnServerAfterGameScreenUserInfo(AfterGameScreenUserInfoMessage message)
    {
        foreach (var (seat, status) in message.UserState)
        {
            // Only a real change passes: an unknown seat or the same status again is skipped
            // without a signal.
            if (ActiveEndGameData.GetPlayerInfo(seat) is not { } row || row.UserStatus == status) continue;
            row.UserStatus = status;
            OnEndGamePartyMemberStatusChanged.Raise(seat, status);
        }
    }
}
