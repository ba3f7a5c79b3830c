using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

// The lines that all players get: phases, votes, trials and revelations.
public sealed partial class GameSceneChatListener
{
    int trialsRemaining;

    void FollowSeats()
    {
        Listen(Game.OnStringTableMessage, id => Tell(MatchMarkup.NewsKey(id)));
        Listen(Game.OnUserChosenName, (_, name, id) => Chat.Write($"{Markup.Defuse(name)} {l10n($"GAME_{id}")}", l10nStyle($"GAME_{id}")));
        Listen(Game.OnInvalidName, reason => Tell($"GUI_INVALID_NAME_MESSAGE{reason}"));
        Listen(Game.OnUserLeftGame, TellLeft);
        Listen(Game.OnUserDisconnected, TellLeft);
        Row(Game.OnUserDied, "GUI_YOU_HAVE_DIED");

        void TellLeft(Player player) =>
            TellOf(player.Position, player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME");
    }

    void FollowPhases()
    {
        Listen(Game.OnFirstDayTransition, () => Chat.TurnPage("GUI_DAY_NUMBER", 1));
        Listen(Game.OnDayTransition, day => Chat.TurnPage("GUI_DAY_NUMBER", day));
        Listen(Game.OnNight, BeginNight);
        // What the night allows (a full moon, a trap that is ready) may come in the same breath.
        // A player who comes back hears all nights at once, and needs advice on the last alone.
        Listen(Game.OnNight, night => After(Wait.Frame, () =>
        {
            if (Match.NightNumber == night) AdviseOnTheNight();
        }));
        Listen(Game.OnFullMoonNight, () =>
        {
            Tell("GAME_100");
            if (Match.Me is { IsAlive: true, CurrentRole.FullMoonNotice: { Length: > 0 } notice }) Chat.Write(notice, "notice");
        });
        Row(Game.OnOneDayBeforeStalemate, "GUI_ONE_DAY_BEFORE_STALEMATE");
        Listen(Game.OnGameOver, (_, winners) =>
        {
            var names = Markup.Defuse(string.Join(", ", winners.Select(winner => winner.Name)));
            Tell(winners.Count switch { 0 => "GUI_SOMEONE_HAS_WON_DRAW", 1 => "GUI_XHAS_WON_SINGULAR", _ => "GUI_XHAS_WON_PLURAL" },
                ("name", names), ("names", names));
        });
    }

    void FollowTrials()
    {
        Listen(Game.OnDay, _ => trialsRemaining = Match.GameMode?.TrialCount ?? 0);
        Listen(Game.OnVoting, _ => Tell(trialsRemaining switch
        {
            > 1 => "GUI_TRIALS_REMAINING_PLURAL",
            1 => "GUI_TRIALS_REMAINING_SINGLE",
            _ => "GUI_NO_TRIALS_REMAINING",
        }, ("number", trialsRemaining)));
        Listen(Game.OnUserVoted, (voter, target) =>
            TellOf(voter, target, voter == Anonymous ? "GUI_ANON_VOTED_AGAINST_Y" : "GUI_XUSER_VOTED_AGAINST_Y"));
        Listen(Game.OnUserChangedVote, (voter, _, target) =>
            TellOf(voter, target, voter == Anonymous ? "GUI_ANON_CHANGED_VOTE" : "GUI_XUSER_CHANGED_VOTE"));
        Listen(Game.OnUserCanceledVote, (voter, _) =>
            TellOf(voter, voter == Anonymous ? "GUI_ANON_CANCELED_VOTE" : "GUI_XUSER_CANCELED_VOTE"));
        Row(Game.OnMayorRevealed, "GUI_XMAYOR_REVEALED");

        Listen(Game.OnJudgementVoted, juror => TellOfJuror(juror, "GUI_XJUDGEMENT_HAS_VOTED"));
        Listen(Game.OnChangedJudgementVote, juror => TellOfJuror(juror, "GUI_XJUDGEMENT_CHANGED_VOTE"));
        Listen(Game.OnCanceledJudgementVote, juror => TellOfJuror(juror, "GUI_XJUDGEMENT_CANCELLED"));
        Listen(Game.OnTellJudgmentVotes, (juror, vote) =>
        {
            if (vote == (int)Verdict.Guilty) TellOfJuror(juror, "GUI_XJUDGEMENT_VOTED_Y", $"<color=red>{l10n("GUI_GUILTY")}</color>");
            if (vote == (int)Verdict.Innocent) TellOfJuror(juror, "GUI_XJUDGEMENT_VOTED_Y", $"<color=green>{l10n("GUI_INNOCENT")}</color>");
            if (vote == (int)Verdict.Abstained) TellOfJuror(juror, "GUI_XABSTAINED", l10n("GUI_ABSTAINED"));
        });
        Listen(Game.OnGuilty, (innocent, guilty) => TellVerdict("GUI_TOWN_DECIDED_TO_LYNCH_THEM", guilty, innocent));
        Listen(Game.OnInnocent, (innocent, guilty) =>
        {
            trialsRemaining--;
            TellVerdict("GUI_TOWN_DECIDED_TO_PARDON_THEM", innocent, guilty);
        });
    }

    void TellOfJuror(int juror, string key, string verdict = "")
    {
        if (juror != Anonymous) Tell(key, ("name", SeatName(juror)), ("verdict", verdict));
    }

    void TellVerdict(string key, int winning, int losing) =>
        Tell(key, ("name", SeatName(Match.TrialPosition)), ("x", $"<b>{winning}</b>"), ("y", $"<b>{losing}</b>"));
}
