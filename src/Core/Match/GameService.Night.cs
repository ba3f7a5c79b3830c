/*
 * Turns the server's messages about the night into changes on the local player and into signals.
 * FollowFindings binds messages that are passed on as signals, with seats and roles looked up
 * where the signal needs them. FollowNightNotices binds those that mostly alter Me first, either
 * through MarkMe or a handler of their own. Where a handler both changes state and raises a
 * signal, the change comes first, so whoever listens reads the new state.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowFindings()
    {
        InMatch<LookoutNightAbilityMessage>(message => OnLookoutNightAbilityMessage.Raise(SeatOrAnonymous(message.Position)));
        InMatch<TrackerNightAbilityMessage>(message => OnTrackerNightAbility.Raise(SeatOrAnonymous(message.Position)));
        InMatch<SpyNightAbilityMessage>(message => OnSpyNightAbilityMessage.Raise(message.Type, SeatOrAnonymous(message.Position)));
        InMatch<SpyNightInfoMessage>(message => OnSpyNightInfo.Raise(message.SpyMessageIds));
        // ConvertAll builds a new list in the order of the message, with one resolved seat for
        // each position.
        InMatch<PsychicNightAbilityMessage>(message => OnPsychicNightAbility.Raise(message.Positions.ConvertAll(Seat)));
        InMatch<TrapperNightAbilityMessage>(message => OnTrapperNightAbility.Raise(RoleOf(message.RoleId).Id));
        PassOn<AmbusherNightAbilityMessage>(OnAmbusherNightAbility);
        PassOn<VampireVisitedMessage>(OnVampireVisited);
    }

    void FollowNightNotices()
    {
        InMatch<BeingJailedMessage>(_ => MarkMe(PlayerTag.RoleBlocked, OnBeingJailed));
        InMatch<JailedTargetMessage>(OnServerJailedTarget);
        InMatch<VigilanteKilledTownMessage>(_ => MarkMe(PlayerTag.VigilanteKilledTown, OnVigilanteKilledTown));
        InMatch<MediumTalkingToUsMessage>(_ => OnMediumIsTalkingToUs.Raise());
        InMatch<MediumCommunicatingMessage>(_ => OnServerMediumCommunicating());
        InMatch<TrapperTrapReadyMessage>(OnServerTrapperTrapReady);
        InMatch<PirateDuelMessage>(_ => OnServerPirateDuel());
        InMatch<DuelTargetMessage>(OnServerDuelTarget);
        InMatch<PirateDuelOutcomeMessage>(message => OnPirateDuelOutcome.Raise(message.Attack, message.Defense));
        InMatch<PotionMasterPotionsMessage>(OnServerPotionMasterPotions);
        InMatch<JuggernautKillsMessage>(OnServerJuggernautKills);
        InMatch<GasDousedMessage>(OnServerGasDoused);
    }

    /// <summary>
    /// The tag must be on before the announcement, because a listener that looks at Me during the
    /// signal would otherwise miss it.
    /// </summary>
    void MarkMe(PlayerTag tag, Signal announcement)
    {
        Me.Tags.Set(tag);
        announcement.Raise();
    }

    void OnServerJailedTarget(JailedTargetMessage message)
    {
        Me.FixedTarget = PlayerAt(message.Position);
        // Only a jailor who has killed a townsman loses the remaining uses. The signal below goes
        // out in both cases.
        if (message.HasKilledTown)
        {
            Me.Tags.Set(PlayerTag.JailorKilledTown);
            Me.AbilitiesRemaining = 0;
        }
        OnJailedTarget.Raise(message.Position, message.HasKilledTown);
    }

    void OnServerMediumCommunicating()
    {
        // The uses of a medium end here, while players of other roles keep theirs and just get the
        // signal.
        if (Me.IsMedium) Me.AbilitiesRemaining = 0;
        OnMediumCommunicating.Raise();
    }

    /// <summary>The game scene itself marks the house at which a trap is set.</summary>
    void OnServerTrapperTrapReady(TrapperTrapReadyMessage message)
    {
        // A status outside the enum leaves the three tags as they were, yet is still announced
        // below.
        if (Enum.IsDefined(message.Status))
        {
            // Building gives TrapBeingBuilt true and TrapReady false, and Ready gives the reverse.
            // With Set both become false and TrapSet is left untouched, whereas each other status
            // removes it.
            Me.Tags.Set(PlayerTag.TrapBeingBuilt, message.Status == TrapStatus.Building);
            Me.Tags.Set(PlayerTag.TrapReady, message.Status == TrapStatus.Ready);
            if (message.Status != TrapStatus.Set) Me.Tags.Unset(PlayerTag.TrapSet);
        }
        OnTrapperTrapReady.Raise(message.Status);
    }

    void OnServerPirateDuel()
    {
        // An immune role escapes RoleBlocked but is still marked as RecentlyDueled by the next
        // step.
        if (!Me.RoleHas(RoleTag.RoleblockImmune)) Me.Tags.Set(PlayerTag.RoleBlocked);
        MarkMe(PlayerTag.RecentlyDueled, OnPirateDuel);
    }

    void OnServerDuelTarget(DuelTargetMessage message)
    {
        // For a pirate this flag decides in OnServerStartNight which seat keeps its RecentlyDueled
        // tag.
        if (Me.IsPirate) PlayerAt(message.Position).IsCurrentPirateDuelTarget = true;
        Mark(message, PlayerTag.RecentlyDueled, OnDuelTarget);
    }

    void OnServerPotionMasterPotions(PotionMasterPotionsMessage message)
    {
        Me.HealPotionCooldown = message.NightsUntilHealAvailable;
        Me.AttackPotionCooldown = message.NightsUntilAttackAvailable;
        Me.InvestigatePotionCooldown = message.NightsUntilInvestigateAvailable;
    }

    void OnServerJuggernautKills(JuggernautKillsMessage message)
    {
        if (message.Kills == 1) Me.Tags.Unset(PlayerTag.FullmoonAttack);
        if (message.Kills == 3) Me.AttackType = AttackType.Unstoppabled;
        const int LastGrowth = 3;
        // One kill removes FullmoonAttack and gives version 1, two give version 2, three give
        // version 3 and the stronger attack type. A fourth changes nothing here and is only
        // announced.
        if (message.Kills <= LastGrowth) Me.RoleVersion = message.Kills;
        OnJuggernautKills.Raise(message.Kills);
    }

    void OnServerGasDoused(GasDousedMessage message)
    {
        // Type 0 sets the Doused tag and type 1 takes it off. For other values no seat is looked
        // up and only a warning is logged.
        if (message.DouseType is 0 or 1) PlayerAt(message.Position).Tags.Set(PlayerTag.Doused, message.DouseType == 0);
        else logger.LogWarning($"OnServerGasDoused: Invalid DouseType: {message.DouseType}");
    }
}
