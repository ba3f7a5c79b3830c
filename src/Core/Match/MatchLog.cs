using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>Tells in the log how the match goes: who dies, how each trial ends, and who wins. Never what is said or written.</summary>
sealed class MatchLog(RunningMatch match, IGameService game, ServiceLogger logger)
{
    public void Follow()
    {
        game.OnPlayerDied.Listen(player =>
            logger.Log($"{player.Name} has {(player.WasLynched ? "been hanged" : "died")}. Role: {player.DeadRole?.Name}"));
        match.Heard<TrialGuiltyMessage>().Listen(trial => TellVerdict("guilty", trial.GuiltyVoteCount, trial.InnocentVoteCount));
        match.Heard<TrialNotGuiltyMessage>().Listen(trial => TellVerdict("not guilty", trial.GuiltyVoteCount, trial.InnocentVoteCount));
        game.OnGameOver.Listen((group, winners) =>
            logger.Log($"The match is over. Group {group} has won: {string.Join(", ", winners.Select(winner => winner.Name))}"));
    }

    void TellVerdict(string verdict, int guilty, int innocent) =>
        logger.Log($"{match.State.PlayerOnTrial?.Name} is found {verdict}, by {guilty} votes for guilty and {innocent} for innocent.");
}
