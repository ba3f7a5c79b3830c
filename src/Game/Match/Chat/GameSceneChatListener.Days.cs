using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

// The lines that all players get: phases, votes, trials and revelations.
public sealed partial class GameSceneChatListener
{
    void FollowSeats()
    {
        Listen(Game.Heard<Server.StringTableMessage>(), message =>
        {
            var key = MatchMarkup.NewsKey(message.StringTableId);
            var notice = (Notice)message.StringTableId;
            // A change of two targets takes several messages, and each of them is refused.
            if (notice == Notice.ChoiceTooLate && Chat.Box.Messages is [.., { } last] && last.Text == l10n(key)) return;
            if (Notices.IsFinding(notice)) Chat.Learn(key);
            else Tell(key);
        });
        Listen(Game.Heard<Server.UserChosenNameMessage>(), message =>
        {
            var key = $"GAME_{message.StringTableId}";
            Chat.Write($"{Markup.Defuse(message.PlayerName)} {l10n(key)}", l10nStyle(key));
        });
        Listen(Game.Heard<Server.InvalidNameMessage>(), message => Tell(MatchMarkup.Numbered("GUI_INVALID_NAME_MESSAGE", message.Reason)));
        Listen(Game.OnUserLeftGame, TellLeft);
        Listen(Game.OnUserDisconnected, TellLeft);
        Row<Server.UserDiedMessage>("GUI_YOU_HAVE_DIED");

        void TellLeft(Player player) =>
            TellOf(player.Position, player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME");
    }

    void FollowPhases()
    {
        Listen(Game.OnFirstDayTransition, () => Chat.TurnPage("GUI_DAY_NUMBER", 1));
        Listen(Game.OnFirstDay, () => Chat.Box.AddMessage(l10n("GUI_ADVICE_ROLES"), ChatStyle.Info));
        Listen(Game.OnDayTransition, day => Chat.TurnPage("GUI_DAY_NUMBER", day));
        Listen(Game.OnNight, BeginNight);
        // What the night allows (a full moon, a trap that is ready) may come in the same breath.
        // A player who comes back hears all nights at once, and needs advice on the last alone.
        Listen(Game.OnNight, night => After(Wait.Frame, () =>
        {
            if (Match.NightNumber == night) AdviseOnTheNight();
        }));
        Listen(Game.Heard<Server.FullMoonNightMessage>(), _ =>
        {
            Tell(MatchMarkup.NewsKey((int)Notice.FullMoon));
            // Nobody goes hunting from jail or from a duel.
            if (Match.Me is not { IsAlive: true } me || me.Tags.IsSet(PlayerTag.RoleBlocked)) return;
            if (me.CurrentRole?.FullMoonNotice is { Length: > 0 } notice) Chat.Write(notice, "notice");
        });
        Row<Server.OneDayBeforeStalemateMessage>("GUI_ONE_DAY_BEFORE_STALEMATE");
        Listen(Game.OnGameOver, (_, winners) =>
        {
            var names = Markup.Defuse(string.Join(", ", winners.Select(winner => winner.Name)));
            Tell(winners.Count switch { 0 => "GUI_SOMEONE_HAS_WON_DRAW", 1 => "GUI_XHAS_WON_SINGULAR", _ => "GUI_XHAS_WON_PLURAL" },
                ("name", names), ("names", names));
        });
    }

    void FollowTrials()
    {
        Listen(Game.OnVoting, _ => Tell(Match.TrialsRemaining switch
        {
            > 1 => "GUI_TRIALS_REMAINING_PLURAL",
            1 => "GUI_TRIALS_REMAINING_SINGLE",
            _ => "GUI_NO_TRIALS_REMAINING",
        }, ("number", Match.TrialsRemaining)));
        Listen(Game.Heard<Server.UserVotedMessage>(), vote => TellOf(vote.SourcePosition, vote.TargetPosition,
            vote.SourcePosition == Anonymous ? "GUI_ANON_VOTED_AGAINST_Y" : "GUI_XUSER_VOTED_AGAINST_Y"));
        Listen(Game.Heard<Server.UserChangedVoteMessage>(), vote => TellOf(vote.SourcePosition, vote.TargetPosition,
            vote.SourcePosition == Anonymous ? "GUI_ANON_CHANGED_VOTE" : "GUI_XUSER_CHANGED_VOTE"));
        Listen(Game.Heard<Server.UserCanceledVoteMessage>(), vote => TellOf(vote.SourcePosition,
            vote.SourcePosition == Anonymous ? "GUI_ANON_CANCELED_VOTE" : "GUI_XUSER_CANCELED_VOTE"));
        Row<Server.MayorRevealedMessage>("GUI_XMAYOR_REVEALED");
        Listen(Game.Heard<Server.JudgementVotedMessage>(), juror => TellOfJuror(juror.Position, "GUI_XJUDGEMENT_HAS_VOTED"));
        Listen(Game.Heard<Server.ChangedJudgementVoteMessage>(), juror => TellOfJuror(juror.Position, "GUI_XJUDGEMENT_CHANGED_VOTE"));
        Listen(Game.Heard<Server.CanceledJudgementVoteMessage>(), juror => TellOfJuror(juror.Position, "GUI_XJUDGEMENT_CANCELLED"));
        Listen(Game.Heard<Server.TellJudgementVotesMessage>(), message =>
        {
            var (juror, vote) = (message.Position, (Verdict)message.Vote);
            if (vote == Verdict.Guilty) TellOfJuror(juror, "GUI_XJUDGEMENT_VOTED_Y", $"<color=red>{l10n("GUI_GUILTY")}</color>");
            if (vote == Verdict.Innocent) TellOfJuror(juror, "GUI_XJUDGEMENT_VOTED_Y", $"<color=green>{l10n("GUI_INNOCENT")}</color>");
            if (vote == Verdict.Abstained) TellOfJuror(juror, "GUI_XABSTAINED", l10n("GUI_ABSTAINED"));
        });
        Listen(Game.Heard<Server.TrialGuiltyMessage>(), verdict =>
            TellVerdict("GUI_TOWN_DECIDED_TO_LYNCH_THEM", verdict.GuiltyVoteCount, verdict.InnocentVoteCount));
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), verdict =>
            TellVerdict("GUI_TOWN_DECIDED_TO_PARDON_THEM", verdict.InnocentVoteCount, verdict.GuiltyVoteCount));
    }

    void TellOfJuror(int juror, string key, string verdict = "")
    {
        if (juror != Anonymous) Tell(key, ("name", SeatName(juror)), ("verdict", verdict));
    }

    void TellVerdict(string key, int winning, int losing) =>
        Tell(key, ("name", SeatName(Match.TrialPosition)), ("x", $"<b>{winning}</b>"), ("y", $"<b>{losing}</b>"));
}
