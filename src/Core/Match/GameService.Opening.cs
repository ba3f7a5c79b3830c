/*
 * Builds up the match before its first day, from the choice of names to the local player's role
 * and the role list. OnServerPickNames puts a new game state in place, so whatever the later
 * messages store belongs to that match. Messages about names, cosmetics and the own role create a
 * seat when they are the first to mention it. The ability count may come before the local player
 * has a seat, so OnServerHowManyAbilitiesLeft keeps it in the match until OnServerRoleAndPosition
 * can hand it over.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowOpening()
    {
        AtAnyTime<PickNamesMessage>(OnServerPickNames);
        // The seat is created if need be, since this message may be the first that speaks of it.
        AtAnyTime<NamesAndPositionsMessage>(message => GetOrCreatePlayerAt(message.Position).Name = message.PlayerName);
        OnceSeated<UserChosenNameMessage>(OnServerUserChosenName);
        AtAnyTime<InvalidNameMessage>(message => OnInvalidName.Raise(message.Reason));
        AtAnyTime<UserLeftDuringSelectionMessage>(OnServerUserLeftDuringSelection);
        // An id that is not a member of the enum falls back to Hanging, so the player always gets
        // a defined animation.
        AtAnyTime<DeathAnimationsChosenMessage>(message =>
            Dress("Death Anims", message.DeathAnimations, (player, id) =>
                player.DeathAnimation = Enum.IsDefined((DeathAnimation)id) ? (DeathAnimation)id : DeathAnimation.Hanging));
        AtAnyTime<CharactersChosenMessage>(message => Dress("Characters", message.Characters, (player, id) => player.CharacterId = id));
        AtAnyTime<HousesChosenMessage>(message => Dress("Houses", message.Houses, (player, id) => player.HouseId = id));
        AtAnyTime<PetsChosenMessage>(OnServerPetsChosen);
        AtAnyTime<RoleLotsInfoMessage>(OnServerRoleLotsInfo);
        AtAnyTime<ScrollConsumedMessage>(OnServerScrollConsumed);
        AtAnyTime<HowManyAbilitiesLeftMessage>(OnServerHowManyAbilitiesLeft);
        AtAnyTime<RoleAndPositionMessage>(OnServerRoleAndPosition);
        AtAnyTime<RoleListMessage>(OnServerRoleList);
    }

    void OnServerPickNames(PickNamesMessage message)
    {
        logger.Log("Entered GameService.OnServerPickNames");
        // This check comes before the state is replaced, so an unknown mode leaves the current
        // state alone and is only logged and announced.
        if (!ActiveGameRules.GameModes.TryGetValue(message.GameMode, out var mode))
        {
            logger.LogWarning($"The server opens a match of mode {message.GameMode}, which the rules do not know.");
            OnInvalidGameMode.Raise(message.GameMode);
            return;
        }
        ActiveGameState = new() { GameMode = mode };
        logger.Log($"GameMode set to {mode.Id}");
        // A mode without a PickNames timing yields zero seconds, which puts the end at the present
        // moment.
        PickNamesEndTime = clock.Now.AddSeconds(mode.TimingProfile.GetValueOrDefault(Timings.PickNames));
        OnGameStarted.Raise(mode.Id);
    }

    void OnServerUserChosenName(UserChosenNameMessage message)
    {
        PlayerAt(message.Position).Name = message.PlayerName;
        OnUserChosenName.Raise(message.Position, message.PlayerName, message.StringTableId);
    }

    void OnServerUserLeftDuringSelection(UserLeftDuringSelectionMessage message)
    {
        // The seats are only collected here. OnServerStartFirstDay later marks their players as
        // disconnected.
        Match.LeftDuringSelection.Add(message.Position);
        logger.Log($"Added {message.Position} to LeftDuringSelection list.");
    }

    /// <summary>
    /// Keys are seats and values are cosmetic ids: an entry 3 to 12 calls wear with the player at
    /// seat 3 and the id 12, and is logged as "Pos: 3 ID: 12".
    /// </summary>
    void Dress(string what, Dictionary<int, int> idsBySeat, Action<Player, int> wear)
    {
        ForEachKnown(idsBySeat, choice => wear(GetOrCreatePlayerAt(choice.Key), choice.Value));
        logger.Log($"{what} chosen: {string.Join(" | ", idsBySeat.Select(choice => $"Pos: {choice.Key} ID: {choice.Value}"))}");
    }

    /// <summary>The pets come last of all cosmetics.</summary>
    void OnServerPetsChosen(PetsChosenMessage message)
    {
        Dress("Pets", message.Pets, (player, id) => player.PetId = id);
        // The flag goes up after the pets are stored and before the signal, so a listener that
        // checks it finds it already true.
        CustomizationsReceived = true;
        OnCustomizationsReceived.Raise();
    }

    void OnServerRoleLotsInfo(RoleLotsInfoMessage message)
    {
        // Starting from a new list keeps a repeated message from adding its lots to the earlier
        // ones.
        Match.CachedRoleLotInfo = [];
        ForEachKnown(message.RoleLots, lot => Match.CachedRoleLotInfo.Add(new(RoleOf(lot.RoleId).Id, lot.TotalLots, lot.Lots)));
        OnRoleLotsInfo.Raise(Match.CachedRoleLotInfo);
    }

    void OnServerScrollConsumed(ScrollConsumedMessage message)
    {
        // Zero counts as a valid scroll, while a negative id is dropped without a signal.
        if (message.ScrollId >= 0) OnScrollConsumed.Raise(message.ScrollId);
    }

    void OnServerHowManyAbilitiesLeft(HowManyAbilitiesLeftMessage message)
    {
        // Without a local player there is nobody to hold the count yet, so it waits in the match.
        // Once the seat is known, the count goes straight to the player.
        if (Match.Me is null) Match.CachedAbilitiesRemaining = message.AbilityCount;
        else Me.AbilitiesRemaining = message.AbilityCount;
        logger.Log($"Abilities remaining: {message.AbilityCount}");
    }

    void OnServerRoleAndPosition(RoleAndPositionMessage message)
    {
        logger.Log($"Received my role info. Position: {message.Position} | Role: {message.RoleId}");
        var role = RoleOf(message.RoleId);
        // This has to come before the assignments to Me below, which need the local player to be
        // known.
        Match.Me = GetOrCreatePlayerAt(message.Position);
        Me.CurrentRole = role;
        // A count of 3 that came before this message was cached and reaches the player here.
        Me.AbilitiesRemaining = Match.CachedAbilitiesRemaining;
        // A goal at an unknown seat is left out: without the rest of this message the match could not begin.
        if (message.TargetPosition is { } goal)
            ForEachKnown([goal], seat => SetGoalTarget(GetOrCreatePlayerAt(seat), role.Tags.IsSet(RoleTag.GoalTargetIsFixedTarget)));
        // Seat, role, uses and goal are all in place by now, so the phase change and the signal
        // find a complete player.
        SetGamePhase(Phase.RoleInfo);
        OnRoleInfo.Raise();
    }

    void OnServerRoleList(RoleListMessage message)
    {
        // The roles are appended to the match's list, and the signal carries no copy of them.
        ForEachKnown(message.Roles, id => Match.RoleList.Add(RoleOf(id)));
        OnRoleList.Raise();
    }
}
