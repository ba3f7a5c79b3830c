/*
 * Builds up the match before play begins. A PickNamesMessage with a known mode replaces the whole
 * game state, and the messages after it fill that state with names, costumes, role lots and the
 * role list. Seats are created on demand, so names and costumes may come in any order. The role
 * message then settles who the local player is and moves the match into the RoleInfo phase.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

/// <summary>Who sits where, under which name, in which costume and role.</summary>
sealed class Opening(RunningMatch match, IGameService game, Clock clock, ServiceLogger logger)
{
    public void Follow()
    {
        match.AtAnyTime<PickNamesMessage>(OnServerPickNames);
        match.AtAnyTime<NamesAndPositionsMessage>(message => match.GetOrCreatePlayerAt(message.Position).Name = message.PlayerName);
        match.OnceSeated<UserChosenNameMessage>(message => match.PlayerAt(message.Position).Name = message.PlayerName);
        match.AtAnyTime<InvalidNameMessage>();
        match.AtAnyTime<UserLeftDuringSelectionMessage>(OnServerUserLeftDuringSelection);
        // An id outside the DeathAnimation enum falls back to Hanging instead of being stored as
        // an undefined value.
        match.AtAnyTime<DeathAnimationsChosenMessage>(message =>
            Dress("Death Anims", message.DeathAnimations, (player, id) =>
                player.DeathAnimation = Enum.IsDefined((DeathAnimation)id) ? (DeathAnimation)id : DeathAnimation.Hanging));
        match.AtAnyTime<CharactersChosenMessage>(message =>
            Dress("Characters", message.Characters, (player, id) => player.CharacterId = id));
        match.AtAnyTime<HousesChosenMessage>(message => Dress("Houses", message.Houses, (player, id) => player.HouseId = id));
        match.AtAnyTime<PetsChosenMessage>(OnServerPetsChosen);
        match.AtAnyTime<RoleLotsInfoMessage>(OnServerRoleLotsInfo);
        match.AtAnyTime<ScrollConsumedMessage>();
        match.AtAnyTime<HowManyAbilitiesLeftMessage>(OnServerHowManyAbilitiesLeft);
        match.AtAnyTime<RoleAndPositionMessage>(OnServerRoleAndPosition);
        match.AtAnyTime<RoleListMessage>(message =>
            match.ForEachKnown(message.Roles, id => match.State.RoleList.Add(match.RoleOf(id))));
    }

    void OnServerPickNames(PickNamesMessage message)
    {
        logger.Log("Entered GameService.OnServerPickNames");
        // With an unknown mode the method stops before the state is replaced, so the previous
        // state stays and only OnInvalidGameMode is raised.
        if (!match.Rules.GameModes.TryGetValue(message.GameMode, out var mode))
        {
            logger.LogWarning($"The server opens a match of mode {message.GameMode}, which the rules do not know.");
            game.OnInvalidGameMode.Raise(message.GameMode);
            return;
        }
        game.ActiveGameState = new() { GameMode = mode };
        logger.Log($"GameMode set to {mode.Id}");
        // A mode without a PickNames timing yields 0 seconds, so the end time is now. State and
        // end time are both in place before OnGameStarted, so its listeners can read them.
        game.PickNamesEndTime = clock.Now.AddSeconds(mode.TimingProfile.GetValueOrDefault(Timings.PickNames));
        game.OnGameStarted.Raise(mode.Id);
    }

    void OnServerUserLeftDuringSelection(UserLeftDuringSelectionMessage message)
    {
        match.State.LeftDuringSelection.Add(message.Position);
        logger.Log($"Added {message.Position} to LeftDuringSelection list.");
    }

    /// <summary>
    /// Shared by all cosmetics: finds or creates the player at each seat and lets the callback
    /// store the id. The log line lists every pair received.
    /// </summary>
    void Dress(string what, Dictionary<int, int> idsBySeat, Action<Player, int> wear)
    {
        match.ForEachKnown(idsBySeat, choice => wear(match.GetOrCreatePlayerAt(choice.Key), choice.Value));
        logger.Log($"{what} chosen: {string.Join(" | ", idsBySeat.Select(choice => $"Pos: {choice.Key} ID: {choice.Value}"))}");
    }

    /// <summary>The pets are the last cosmetics to arrive, so this also tells the screens that all are there.</summary>
    void OnServerPetsChosen(PetsChosenMessage message)
    {
        Dress("Pets", message.Pets, (player, id) => player.PetId = id);
        // Set before the event, so that a listener checking the flag already finds it true.
        game.CustomizationsReceived = true;
        game.OnCustomizationsReceived.Raise();
    }

    void OnServerRoleLotsInfo(RoleLotsInfoMessage message)
    {
        // Each message starts a fresh list, so a repeated one replaces the earlier lots rather
        // than adding to them.
        var lots = match.State.CachedRoleLotInfo = [];
        match.ForEachKnown(message.RoleLots, lot => lots.Add(new(match.RoleOf(lot.RoleId).Id, lot.TotalLots, lot.Lots)));
    }

    void OnServerHowManyAbilitiesLeft(HowManyAbilitiesLeftMessage message)
    {
        // The count may come before the role message, while Me is still null. A count of 3 is then
        // cached, and OnServerRoleAndPosition copies the 3 to the player. Once Me is known, the
        // count goes straight to it.
        if (match.State.Me is { } me) me.AbilitiesRemaining = message.AbilityCount;
        else match.State.CachedAbilitiesRemaining = message.AbilityCount;
        logger.Log($"Abilities remaining: {message.AbilityCount}");
    }

    void OnServerRoleAndPosition(RoleAndPositionMessage message)
    {
        logger.Log($"Received my role info. Position: {message.Position} | Role: {message.RoleId}");
        var role = match.RoleOf(message.RoleId);
        var me = match.State.Me = match.GetOrCreatePlayerAt(message.Position);
        me.CurrentRole = role;
        me.AbilitiesRemaining = match.State.CachedAbilitiesRemaining;
        // A goal at an unknown seat is left out: without the rest of this message the match could not begin.
        if (message.TargetPosition is { } goal)
            match.ForEachKnown([goal], seat =>
                me.SetGoalTarget(match.GetOrCreatePlayerAt(seat), isFixed: role.Tags.IsSet(RoleTag.GoalTargetIsFixedTarget)));
        // Comes last, because SetGamePhase raises OnGamePhaseChanged and listeners need Me, its
        // role and its goal by then. OnRoleInfo follows, which keeps the rule that the phase
        // change is announced before the phase's own event.
        game.SetGamePhase(Phase.RoleInfo);
        game.OnRoleInfo.Raise();
    }
}
