/*
 * Turns the game's signals into notices on the slip under the banner. Announce interrupts what is
 * shown or waiting, while a direct call of header.ShowMessage queues behind it. News in two parts
 * therefore goes through Announce first and then queues the rest, with the first part's time taken
 * off.
 */
using static Hollowmere.Game.MatchPanel;

namespace Hollowmere.Game;

/// <summary>Announces each phase in the header. A new phase's news takes the place of whatever the last one left unsaid.</summary>
public sealed class PhaseHeaders(HeaderMessageController header) : MatchListener
{
    const int Briefly = 3;

    /// <summary>
    /// Worked out at each use, since the player on trial changes from one trial to the next.
    /// </summary>
    static (string, object?) Accused => ("name", MatchMarkup.ShownName(Match.PlayerOnTrial, "red"));

    protected override void Start()
    {
        Listen(Game.OnFirstDayTransition, AnnounceDay);
        Listen(Game.OnNightTransition, night => Announce(l10n(night == 1 ? "GUI_START_NIGHT_TRANSITION1" : "GUI_START_NIGHT_TRANSITION2")));
        Listen(Game.OnDayTransition, _ => header.Clear());
        Listen(Game.OnDiscussion, AnnounceDay);
        Listen(Game.OnVoting, AnnounceVoting);
        Listen(Game.OnDefenseTransition, () => Announce(l10n("GUI_TOWN_PUT_THEM_ON_TRIAL", Accused)));
        Listen(Game.OnStartDefense, AnnounceDefense);
        Listen(Game.OnStartJudgement, header.Clear);
        Listen(Game.Heard<Server.TrialGuiltyMessage>(), AnnounceGuilt);
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), verdict => Announce(
            l10n("GUI_TOWN_DECIDED_TO_PARDON_THEM", Accused, ("x", verdict.InnocentVoteCount), ("y", verdict.GuiltyVoteCount))));
        Listen(Game.OnGameOver, (_, _) => header.Clear());
    }

    void Announce(string news, int seconds = Briefly) => header.ShowMessage(news, seconds, interrupt: true);

    void AnnounceDay() => Announce($"{l10n("GUI_DAY_NUMBER")} {Match.DawningDayNumber}");

    /// <summary>How many votes it takes is shown until the last second.</summary>
    void AnnounceVoting(int timeLeft)
    {
        // No pardon yet today means that this is the day's first vote, which gets an opening line.
        var isFirst = Match.PardonsToday == 0;
        if (isFirst) Announce(l10n("GUI_TRIAL_WILL_BEGIN"));
        // More than half of the living: whole-number division gives 4 for 7 players and 5 for 8.
        var needed = Match.Players.Count(player => player.IsAlive) / 2 + 1;
        // With 30 seconds left this stays for 29, or for 26 behind the opening line. ShowMessage
        // raises a negative time to 0.
        header.ShowMessage(l10n("GUI_XVOTES_ARE_NEEDED", ("number", needed)), timeLeft - 1 - (isFirst ? Briefly : 0));
    }

    void AnnounceDefense()
    {
        Announce(l10n("GUI_XSTART_DEFENSE_P1", Accused));
        // The first notice has used up the opening seconds of the defence, so this one gets only
        // what remains.
        header.ShowMessage(l10n("GUI_START_DEFENSE_P2", Accused), Seconds(Timings.Defense) - Briefly);
    }

    /// <summary>The time for last words runs from the verdict on, so the question is asked with it.</summary>
    void AnnounceGuilt(Server.TrialGuiltyMessage votes)
    {
        var question = l10n("GUI_DO_YOU_HAVE_LAST_WORDS", Accused);
        var verdict = l10n("GUI_TOWN_DECIDED_TO_LYNCH_THEM", Accused, ("x", votes.GuiltyVoteCount), ("y", votes.InnocentVoteCount));
        Announce($"{verdict}\n{question}", Seconds(Timings.NoticeJudgement));
        // The question has already stood under the verdict for the time of the notice, which is
        // taken off here so that it does not outlast the last words.
        header.ShowMessage(question, Seconds(Timings.LastWords) - Seconds(Timings.NoticeJudgement));
    }
}
