/*
 * Records the teammates, roles and factions that the server reveals to the local player, and who
 * holds the Necronomicon or is the youngest vampire. Lists are handled entry by entry, so an
 * unknown seat or role costs just that entry. Messages about a single player are dropped whole in
 * that case, since the lookups come before the changes.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>Those whom the local player is told to be on its side.</summary>
sealed class Teams(RunningMatch match, ServiceLogger logger)
{
    public void Follow()
    {
        match.OnceDealt<OtherMafiaMessage>(message => MeetTeam(message, Factions.Mafia));
        match.OnceSeated<OtherWitchesMessage>(message => MeetTeam(message, Factions.Vethra));
        match.OnceDealt<AmnesiacConvertedToMafiaOrWitchMessage>(OnServerAmnesiacConvertedToMafiaOrWitch);
        match.OnceDealt<MafiaTargetingMessage>();
        match.OnceDealt<MafiaWasJailedMessage>();
        match.OnceDealt<HasNecronomiconMessage>();
        match.OnceDealt<VethraGotNecronomiconMessage>(OnServerVethraGotNecronomicon);
        match.OnceSeated<OtherVampiresMessage>(message =>
            match.ForEachKnown(message.Vampires, vampire => MeetVampire(vampire.Position, vampire.IsYoungest)));
        match.OnceSeated<AddVampireMessage>(message => MeetVampire(message.Position, message.IsYoungest));
        // If the message names no youngest vampire, MoveTag is given null in place of a player.
        match.OnceDealt<VampireDiedMessage>(message =>
            match.State.MoveTag(PlayerTag.YoungestVampire, message.YoungestPosition is { } seat ? match.PlayerAt(seat) : null));
        match.OnceDealt<VampiresCanConvertMessage>(message => match.Me.Tags.Set(PlayerTag.CanConvert, message.CanConvert));
    }

    void MeetTeam(TeamMessage message, Factions faction)
    {
        var source = faction == Factions.Mafia ? "OtherMafiaMessage" : "OnServerOtherWitches";
        // Zip pairs seats and roles by their order and stops at the shorter list: seats 3, 7 and 9
        // with two roles give two teammates, and seat 9 is passed over.
        match.ForEachKnown(message.Positions.Zip(message.Roles), member =>
        {
            var teammate = match.PlayerAt(member.First);
            MeetTeammate(teammate, match.RoleOf(member.Second), faction);
            logger.Log($"{source}: position {teammate.Position} name {teammate.Name}");
        });
        // Set even if the list was empty. The witches' message may come before the roles are
        // dealt, so Me can still be null.
        match.State.Me?.CurrentFaction = faction;
    }

    void MeetTeammate(Player player, Role role, Factions faction)
    {
        player.CurrentFaction = faction;
        player.CurrentRole = role;
        match.State.FactionMembers.Add(player);
    }

    void OnServerAmnesiacConvertedToMafiaOrWitch(AmnesiacConvertedToMafiaOrWitchMessage message)
    {
        // The faction follows from where the role's number lies: both ends of the range count as
        // Vethra, and any other number as Mafia.
        var faction = message.RoleId is >= RoleIds.VethraLeader and <= RoleIds.VethraRandomVethra ? Factions.Vethra : Factions.Mafia;
        MeetTeammate(match.PlayerAt(message.Position), match.RoleOf(message.RoleId), faction);
    }

    void OnServerVethraGotNecronomicon(VethraGotNecronomiconMessage message)
    {
        var heir = match.PlayerAt(message.GainedPosition);
        // LostPosition is read just when there was an earlier holder. Both seats are looked up
        // before a tag moves, and OwnMarks checks the heir's tag once this is done.
        var former = message.IsFirstPossession ? null : match.PlayerAt(message.LostPosition);
        heir.Tags.Set(PlayerTag.Necronomicon);
        former?.Tags.Unset(PlayerTag.Necronomicon);
    }

    void MeetVampire(int position, bool isYoungest)
    {
        var vampire = match.PlayerAt(position);
        vampire.CurrentRole = match.RoleOf(RoleIds.Vampire);
        if (isYoungest) match.State.MoveTag(PlayerTag.YoungestVampire, vampire);
    }
}
