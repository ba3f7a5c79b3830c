/*
 * Moves a match along by raising the events and messages that screens listen to, with no server
 * behind them. StartPhase sets the phase, keeps the day and night counts and raises the phase's
 * event, while the other methods play single moments such as votes, verdicts, deaths and wills.
 * They share ActiveGameState, above all TrialPosition, which must name the accused before
 * LynchUser is called.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Gallery;

/// <summary>The game service with levers, by which a local script moves the match. The screens cannot tell the difference.</summary>
public sealed partial class DebugGameService(INetworkService network, Clock clock, ServiceLogger logger)
    : GameService(network, clock, logger)
{
    public void Start() => OnCustomizationsReceived.Raise();

    /// <summary>Each of the four phases that open a day counts as a day of its own.</summary>
    public void StartPhase(Phase phase)
    {
        SetGamePhase(phase);
        var match = ActiveGameState;
        // Counted before the switch, so the events carry the new number. From 0, the first day's
        // two phases lead to 1 and 2, and the next day's to 3 and 4.
        if (phase is Phase.FirstDayTransition or Phase.FirstDay or Phase.DayTransition or Phase.Day) match.DayNumber++;
        switch (phase)
        {
            case Phase.RoleInfo: OnRoleInfo.Raise(); break;
            case Phase.FirstDayTransition: OnFirstDayTransition.Raise(); break;
            case Phase.FirstDay: OnFirstDay.Raise(); break;
            // The night is counted here alone, and Phase.Night reuses the number, so both events
            // of one night agree.
            case Phase.NightTransition: OnNightTransition.Raise(++match.NightNumber); break;
            case Phase.Night: OnNight.Raise(match.NightNumber); break;
            case Phase.Day: OnDay.Raise(match.DayNumber); break;
            case Phase.DayTransition: OnDayTransition.Raise(match.DayNumber); break;
            case Phase.Discussion: OnDiscussion.Raise(); break;
            case Phase.Voting: OnVoting.Raise(30); break;
            case Phase.DefenseTransition: OnDefenseTransition.Raise(); break;
            case Phase.Defense: OnStartDefense.Raise(); break;
            case Phase.Judgement: OnStartJudgement.Raise(); break;
            // A phase without a case, such as LastWords, is set above but raises nothing here.
            case Phase.Innocent: Tell(new TrialNotGuiltyMessage()); break;
        }
    }

    public void RoleLotInfo(List<RoleLotInfo> roleLots)
    {
        // Stored before it is told, so a listener that looks into the state finds the same list.
        ActiveGameState.CachedRoleLotInfo = roleLots;
        Tell(new RoleLotsInfoMessage { RoleLots = roleLots });
    }

    public void RoleList() => Tell(new RoleListMessage());

    public void Vote(int position, int vote) => Tell(new TellJudgementVotesMessage { Position = position, Vote = vote });

    public void Guilty()
    {
        // The phase changes first, so listeners to the verdict already find the match in
        // LastWords.
        SetGamePhase(Phase.LastWords);
        Tell(new TrialGuiltyMessage { GuiltyVoteCount = 13 });
    }

    public void LynchUser() => OnPlayerLynched.Raise(ActiveGameState.Players[ActiveGameState.TrialPosition]);

    public void WhoDiedAndHow(Player player)
    {
        // A hanging ends the trial, so the seat is cleared before listeners hear of the death. A
        // death in the night leaves it alone.
        if (player.DeathInfo?.WasLynched == true) ActiveGameState.TrialPosition = -1;
        OnPlayerDied.Raise(player);
    }

    /// <summary>
    /// HasLastWill is set whatever the text, so the caller checks first that there is a will.
    /// </summary>
    public void TellLastWill(Player player) =>
        Tell(new TellLastWillMessage { Position = player.Position, HasLastWill = true, WillText = player.LastWill });

    public void TellDeathNote(Player player) =>
        Tell(new DeathNoteMessage { Position = player.Position, HasLastWill = true, DeathNote = player.DeathNote });
}
