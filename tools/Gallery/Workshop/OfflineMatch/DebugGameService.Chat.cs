namespace Hollowmere.Gallery;

public sealed partial class DebugGameService
{
    /// <summary>Fills the chat with one line of every kind. Needs three seats and the local player.</summary>
    public void DebugChatStrings()
    {
        var mySeat = ActiveGameState.Me!.Position;
        ActiveGameState.TrialPosition = 2;
        OnUserLeftGame.Raise(ActiveGameState.Players[0]);
        OnStringTableMessage.Raise(0);
        OnUserVoted.Raise(0, 1);
        OnUserChangedVote.Raise(0, 1, 2);
        OnUserCanceledVote.Raise(0, 2);
        OnFullMoonNight.Raise();
        OnTellJudgmentVotes.Raise(0, 1);
        OnTellJudgmentVotes.Raise(1, 2);
        OnTellJudgmentVotes.Raise(2, 3);
        OnInnocent.Raise(3, 1);
        OnGuilty.Raise(1, 3);
        OnLookoutNightAbilityMessage.Raise(0);
        OnSpyNightInfo.Raise([6, 8]);
        OnBeingJailed.Raise();
        OnJailedTarget.Raise(0, false);
        OnJudgementVoted.Raise(0);
        OnChangedJudgementVote.Raise(0);
        OnCanceledJudgementVote.Raise(0);
        OnExecutionerCompletedGoal.Raise();
        OnJesterCompletedGoal.Raise();
        OnMayorRevealed.Raise(0);
        OnTellTownAmnesiacChangedRole.Raise(ActiveGameRules.Roles[RoleIds.Doctor]);
        OnTrapperTrapReady.Raise(TrapStatus.Building);
        OnVampiresCanConvert.Raise(false);
        OnVampiresCanConvert.Raise(true);
        OnMediumCommunicating.Raise();
        OnTellJanitorTargetsRole.Raise(0);
        OnTellJanitorTargetsWill.Raise(0, "Will Text");
        OnMafiosoPromoted.Raise();
        OnMafiaPromoted.Raise();
        OnExecutionerConverted.Raise();
        OnMafiaWasJailed.Raise(0);
        OnInvalidName.Raise(1);
        OnInvalidName.Raise(2);
        OnVigilanteKilledTown.Raise();
        OnNotifyUsersOfPrivateMessage.Raise(0, 1);
        OnPrivateMessageCommunicated.Raise(0, 1, "Private Message");
        OnSpyNightAbilityMessage.Raise(1, 0);
        OnSpyNightAbilityMessage.Raise(2, 0);
        OnOneDayBeforeStalemate.Raise();
        OnVampireHunterPromoted.Raise();
        OnVampireVisited.Raise(0);
        OnTrackerNightAbility.Raise(0);
        OnAmbusherNightAbility.Raise(0);
        OnGuardianAngelProtection.Raise(0);
        OnHasNecronomicon.Raise(false, 2);
        OnHasNecronomicon.Raise(false, 1);
        OnHasNecronomicon.Raise(true, 0);
        OnVethraGotNecronomicon.Raise(1);
        OnNecronomiconChangedHands.Raise(0, 1);
        OnPsychicNightAbility.Raise([0, 1, 2]);
        OnPsychicNightAbility.Raise([0, 1]);
        OnTrapperNightAbility.Raise(0);
        OnPestilenceConversion.Raise();
        OnJuggernautKills.Raise(1);
        OnJuggernautKills.Raise(2);
        OnJuggernautKills.Raise(3);
        OnJuggernautKills.Raise(4);
        OnGuardianAngelPromoted.Raise();
        OnVIPTarget.Raise(mySeat);
        OnVIPTarget.Raise(mySeat == 0 ? 1 : 0);
        OnLoverTarget.Raise(0);
        OnRivalTarget.Raise(0);
        OnPlagueSpread.Raise(0);
    }
}
