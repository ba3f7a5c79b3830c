/*
 * Raises a long run of made-up server messages, so that each kind of chat line can be looked at in
 * one go. DebugChatStrings goes through them in a fixed order, and Tell hands each message to the
 * listeners of its type. Messages whose text may depend on their values are raised several times
 * with different values. Seats 0, 1 and 2 serve as the other players, so they must exist before
 * the call.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

public sealed partial class DebugGameService
{
    /// <summary>Fills the chat with one line of every kind. Needs three seats and the local player.</summary>
    public void DebugChatStrings()
    {
        // Read before anything is raised: without a local player the method stops here with an
        // exception, and no line appears.
        var mySeat = ActiveGameState.Me!.Position;
        // This changes the match itself and is not undone at the end. Seat 2 stays on trial, and
        // LynchUser would take that player until TrialPosition is set again.
        ActiveGameState.TrialPosition = 2;
        // Raised directly, since this event carries a player and not a message. The player keeps
        // the seat, so later lines can still name seat 0.
        OnUserLeftGame.Raise(ActiveGameState.Players[0]);
        Tell(new StringTableMessage());
        Tell(new UserVotedMessage { SourcePosition = 0, TargetPosition = 1 });
        // Continues the vote before it: seat 0 moves from seat 1 to seat 2, and the next message
        // withdraws the vote from seat 2.
        Tell(new UserChangedVoteMessage { SourcePosition = 0, PreviousTargetPosition = 1, TargetPosition = 2 });
        Tell(new UserCanceledVoteMessage { SourcePosition = 0, TargetPosition = 2 });
        Tell(new FullMoonNightMessage());
        // Three seats give the votes 1, 2 and 3, so each value is seen once.
        Tell(new TellJudgementVotesMessage { Position = 0, Vote = 1 });
        Tell(new TellJudgementVotesMessage { Position = 1, Vote = 2 });
        Tell(new TellJudgementVotesMessage { Position = 2, Vote = 3 });
        // The two verdicts mirror each other, 3 to 1 for innocent and then 1 to 3.
        Tell(new TrialNotGuiltyMessage { InnocentVoteCount = 3, GuiltyVoteCount = 1 });
        Tell(new TrialGuiltyMessage { InnocentVoteCount = 1, GuiltyVoteCount = 3 });
        Tell(new LookoutNightAbilityMessage());
        Tell(new SpyNightInfoMessage { SpyMessageIds = [6, 8] });
        Tell(new BeingJailedMessage());
        Tell(new JailedTargetMessage());
        Tell(new JudgementVotedMessage());
        Tell(new ChangedJudgementVoteMessage());
        Tell(new CanceledJudgementVoteMessage());
        Tell(new ExecutionerCompletedGoalMessage());
        Tell(new JesterCompletedGoalMessage());
        Tell(new MayorRevealedMessage());
        Tell(new TellTownAmnesiacChangedRoleMessage { Role = RoleIds.Doctor });
        Tell(new TrapperTrapReadyMessage { Status = TrapStatus.Building });
        Tell(new VampiresCanConvertMessage { CanConvert = false });
        Tell(new VampiresCanConvertMessage { CanConvert = true });
        Tell(new MediumCommunicatingMessage());
        Tell(new TellJanitorTargetsRoleMessage());
        Tell(new TellJanitorTargetsWillMessage { Will = "Will Text" });
        Tell(new MafiosoPromotedMessage());
        Tell(new MafiaPromotedMessage());
        Tell(new ExecutionerConvertedMessage());
        Tell(new MafiaWasJailedMessage());
        Tell(new InvalidNameMessage { Reason = 1 });
        Tell(new InvalidNameMessage { Reason = 2 });
        Tell(new VigilanteKilledTownMessage());
        Tell(new NotifyPrivateMessage { FromPosition = 0, ToPosition = 1 });
        Tell(new PrivateMessage { SourceType = PrivateMessage.Overheard, Position2 = 1, Message = "Private Message" });
        Tell(new SpyNightAbilityMessage { Type = 1 });
        Tell(new SpyNightAbilityMessage { Type = 2 });
        Tell(new OneDayBeforeStalemateMessage());
        Tell(new VampireHunterPromotedMessage());
        Tell(new VampireVisitedMessage());
        Tell(new TrackerNightAbilityMessage());
        Tell(new AmbusherNightAbilityMessage());
        Tell(new GuardianAngelProtectionMessage());
        // Counts down over three messages: two nights left, one night left, then held with no
        // count set.
        Tell(new HasNecronomiconMessage { NightsUntilNecronomicon = 2 });
        Tell(new HasNecronomiconMessage { NightsUntilNecronomicon = 1 });
        Tell(new HasNecronomiconMessage { HasNecronomicon = true });
        Tell(new VethraGotNecronomiconMessage { IsFirstPossession = true, GainedPosition = 1 });
        // Here the book passes from seat 0 to seat 1, while the message before it is a first
        // possession and names no loser.
        Tell(new VethraGotNecronomiconMessage { LostPosition = 0, GainedPosition = 1 });
        Tell(new PsychicNightAbilityMessage { Positions = [0, 1, 2] });
        Tell(new PsychicNightAbilityMessage { Positions = [0, 1] });
        Tell(new TrapperNightAbilityMessage());
        Tell(new PestilenceConversionMessage());
        Tell(new JuggernautKillsMessage { Kills = 1 });
        Tell(new JuggernautKillsMessage { Kills = 2 });
        Tell(new JuggernautKillsMessage { Kills = 3 });
        Tell(new JuggernautKillsMessage { Kills = 4 });
        Tell(new GuardianAngelPromotedMessage());
        Tell(new VIPPlayerMessage { Position = mySeat });
        // Picks a seat that is surely not the local player's: from seat 0 it gives 1, from seat 5
        // it gives 0.
        Tell(new VIPPlayerMessage { Position = mySeat == 0 ? 1 : 0 });
        Tell(new LoverTargetMessage());
        Tell(new RivalTargetMessage());
        Tell(new PlagueSpreadMessage());
    }

    /// <summary>Tells only the screens: the match takes nothing of it in.</summary>
    void Tell<T>(T message) where T : BaseMessage, new() => Heard<T>().Raise(message);
}
