/*
 * Records what the night does to the local player: jail, seance, duel, traps, potions and kills.
 * Follow ties each server message to a handler, which writes to match.Me, to the flags of
 * match.State or to the player at a named seat. The handlers share state across messages: the duel
 * target marked by one message decides whether a later outcome counts as the local player's own
 * duel. No event is raised here.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>What the local player suffers, learns and uses up in the dark.</summary>
sealed class Night(RunningMatch match, ServiceLogger logger)
{
    public void Follow()
    {
        match.OnceDealt<BeingJailedMessage>(_ => OnServerBeingJailed());
        match.OnceDealt<JailedTargetMessage>(OnServerJailedTarget);
        match.OnceDealt<VigilanteKilledTownMessage>(_ => match.Me.Tags.Set(PlayerTag.VigilanteKilledTown));
        match.OnceDealt<MediumTalkingToUsMessage>(_ => match.State.IsInSeance = true);
        match.OnceDealt<MediumCommunicatingMessage>(_ => OnServerMediumCommunicating());
        match.OnceDealt<TrapperNightAbilityMessage>(message => match.RoleOf(message.RoleId));
        match.OnceDealt<TrapperTrapReadyMessage>(OnServerTrapperTrapReady);
        match.OnceDealt<PirateDuelMessage>(_ => OnServerPirateDuel());
        match.OnceDealt<DuelTargetMessage>(OnServerDuelTarget);
        match.OnceDealt<PirateDuelOutcomeMessage>(OnServerPirateDuelOutcome);
        match.OnceDealt<PotionMasterPotionsMessage>(OnServerPotionMasterPotions);
        match.OnceDealt<JuggernautKillsMessage>(OnServerJuggernautKills);
        match.OnceDealt<GasDousedMessage>(OnServerGasDoused);
        // From here on the messages are registered without a handler, so this class stores nothing
        // from them.
        match.OnceDealt<LookoutNightAbilityMessage>();
        match.OnceDealt<TrackerNightAbilityMessage>();
        match.OnceDealt<AmbusherNightAbilityMessage>();
        match.OnceDealt<VampireVisitedMessage>();
        match.OnceDealt<SpyNightAbilityMessage>();
        match.OnceDealt<SpyNightInfoMessage>();
        match.OnceDealt<PsychicNightAbilityMessage>();
    }

    void OnServerBeingJailed()
    {
        match.State.IsJailed = true;
        match.Me.Tags.Set(PlayerTag.RoleBlocked);
    }

    void OnServerJailedTarget(JailedTargetMessage message)
    {
        match.Me.FixedTarget = match.PlayerAt(message.Position);
        // The fixed target is set either way. Having killed town also costs the jailor every
        // ability left.
        if (!message.HasKilledTown) return;
        match.Me.Tags.Set(PlayerTag.JailorKilledTown);
        match.Me.AbilitiesRemaining = 0;
    }

    void OnServerMediumCommunicating()
    {
        match.State.IsInSeance = true;
        // Everybody who gets this message enters the seance, but only a medium pays for it with
        // the remaining abilities.
        if (match.Me.IsMedium) match.Me.AbilitiesRemaining = 0;
    }

    /// <summary>No message names the house at which the trap is set: <see cref="OwnMarks"/> marks it.</summary>
    void OnServerTrapperTrapReady(TrapperTrapReadyMessage message)
    {
        // An undefined status would equal none of the values compared below, and so would clear
        // all three trap tags.
        if (!Enum.IsDefined(message.Status)) return;
        match.Me.Tags.Set(PlayerTag.TrapBeingBuilt, message.Status == TrapStatus.Building);
        match.Me.Tags.Set(PlayerTag.TrapReady, message.Status == TrapStatus.Ready);
        // Set leaves this tag as it stands and clears the other two. Building, for instance, turns
        // TrapBeingBuilt on and both TrapReady and TrapSet off.
        if (message.Status != TrapStatus.Set) match.Me.Tags.Unset(PlayerTag.TrapSet);
    }

    void OnServerPirateDuel()
    {
        // An immune role is still marked as dueled, but keeps its ability for the night.
        if (!match.Me.RoleHas(RoleTag.RoleblockImmune)) match.Me.Tags.Set(PlayerTag.RoleBlocked);
        match.Me.Tags.Set(PlayerTag.RecentlyDueled);
        match.State.IsInDuel = true;
    }

    void OnServerDuelTarget(DuelTargetMessage message)
    {
        var foe = match.PlayerAt(message.Position);
        // OnServerPirateDuelOutcome looks for this mark to tell the pirate's own duel from others.
        if (match.Me.IsPirate) foe.IsCurrentPirateDuelTarget = true;
        foe.Tags.Set(PlayerTag.RecentlyDueled);
        match.State.IsInDuel = true;
    }

    /// <summary>No message says who has won the duel, so the two moves decide it here.</summary>
    void OnServerPirateDuelOutcome(PirateDuelOutcomeMessage message)
    {
        match.State.IsInDuel = false;
        var isMine = match.Me.IsPirate && match.State.Players.Any(player => player.IsCurrentPirateDuelTarget);
        // Plunders rises only for a won duel of the local pirate, and the raised count is the one
        // compared with PlundersToWin. The |= keeps a win that was already recorded.
        if (isMine && DuelRules.IsWon(message.Attack, message.Defense)) match.Me.HasWon |= ++match.Me.Plunders >= DuelRules.PlundersToWin;
    }

    void OnServerPotionMasterPotions(PotionMasterPotionsMessage message)
    {
        match.Me.HealPotionCooldown = message.NightsUntilHealAvailable;
        match.Me.AttackPotionCooldown = message.NightsUntilAttackAvailable;
        match.Me.InvestigatePotionCooldown = message.NightsUntilInvestigateAvailable;
    }

    void OnServerJuggernautKills(JuggernautKillsMessage message)
    {
        const int FullyGrown = 3;
        if (message.Kills == 1) match.Me.Tags.Unset(PlayerTag.FullmoonAttack);
        if (message.Kills == FullyGrown) match.Me.AttackType = AttackType.Unstoppabled;
        // One kill removes FullmoonAttack and gives version 1, two give version 2, and three give
        // version 3 with the strongest attack set above. A fourth changes nothing.
        if (message.Kills <= FullyGrown) match.Me.RoleVersion = message.Kills;
    }

    void OnServerGasDoused(GasDousedMessage message)
    {
        // Type 0 sets the tag and type 1 clears it. Any other value is only logged, and the player
        // stays as before.
        if (message.DouseType is 0 or 1) match.PlayerAt(message.Position).Tags.Set(PlayerTag.Doused, message.DouseType == 0);
        else logger.LogWarning($"OnServerGasDoused: Invalid DouseType: {message.DouseType}");
    }
}
