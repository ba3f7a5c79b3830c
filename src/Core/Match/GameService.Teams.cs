/*
 * Keeps track of who belongs together: mafia, Vethra and vampires, and who holds the Necronomicon.
 * MeetTeam and the handler for converted amnesiacs both use MeetTeammate, which sets faction and
 * role and adds the player to the match's faction members. Vampires go through MeetVampire
 * instead, which gives the role and, if need be, moves the tag of the youngest. The other handlers
 * update tags or pass the news on.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowTeams()
    {
        InMatch<OtherMafiaMessage>(message => MeetTeam(message, Factions.Mafia, OnOtherMafia));
        OnceSeated<OtherWitchesMessage>(message => MeetTeam(message, Factions.Vethra, OnOtherVethra));
        InMatch<AmnesiacConvertedToMafiaOrWitchMessage>(OnServerAmnesiacConvertedToMafiaOrWitch);
        InMatch<MafiaTargetingMessage>(OnServerFactionTargeting);
        PassOn<MafiaWasJailedMessage>(OnMafiaWasJailed);
        InMatch<HasNecronomiconMessage>(message => OnHasNecronomicon.Raise(message.HasNecronomicon, message.NightsUntilNecronomicon));
        InMatch<VethraGotNecronomiconMessage>(OnServerVethraGotNecronomicon);
        OnceSeated<OtherVampiresMessage>(message =>
            ForEachKnown(message.Vampires, vampire => MeetVampire(vampire.Position, vampire.IsYoungest)));
        OnceSeated<AddVampireMessage>(message => MeetVampire(message.Position, message.IsYoungest));
        // If the message names no youngest vampire, MoveTag gets null in place of a new holder.
        InMatch<VampireDiedMessage>(message =>
            MoveTag(PlayerTag.YoungestVampire, message.YoungestPosition is { } seat ? PlayerAt(seat) : null));
        InMatch<VampiresCanConvertMessage>(OnServerVampiresCanConvert);
    }

    void MeetTeam(TeamMessage message, Factions faction, Signal announcement)
    {
        var source = faction == Factions.Mafia ? "OtherMafiaMessage" : "OnServerOtherWitches";
        // Zip pairs the first position with the first role and so on, and stops at the shorter
        // list: three positions with two roles yield two teammates.
        ForEachKnown(message.Positions.Zip(message.Roles), member =>
        {
            var teammate = PlayerAt(member.First);
            MeetTeammate(teammate, RoleOf(member.Second), faction);
            logger.Log($"{source}: position {teammate.Position} name {teammate.Name}");
        });
        // The message may come before the local player is known. Then only this assignment is
        // skipped, and the signal still goes out.
        Match.Me?.CurrentFaction = faction;
        announcement.Raise();
    }

    void MeetTeammate(Player player, Role role, Factions faction)
    {
        (player.CurrentFaction, player.CurrentRole) = (faction, role);
        Match.FactionMembers.Add(player);
    }

    void OnServerAmnesiacConvertedToMafiaOrWitch(AmnesiacConvertedToMafiaOrWitchMessage message)
    {
        // The range includes both ends, so each id from VethraLeader to VethraRandomVethra means
        // Vethra and each id outside it means Mafia.
        var faction = message.RoleId is >= RoleIds.VethraLeader and <= RoleIds.VethraRandomVethra ? Factions.Vethra : Factions.Mafia;
        MeetTeammate(PlayerAt(message.Position), RoleOf(message.RoleId), faction);
        OnAmnesiacConvertedToMafiaOrWitch.Raise(message.Position, message.RoleId);
    }

    void OnServerFactionTargeting(MafiaTargetingMessage message)
    {
        // The player found is not used, so this look-up matters only for a seat that cannot be
        // resolved. The signal carries the message's own target info.
        _ = PlayerAt(message.TargetInfo.Position);
        OnFactionTargeting.Raise(message.TargetInfo);
    }

    void OnServerVethraGotNecronomicon(VethraGotNecronomiconMessage message)
    {
        // Both seats are resolved before a tag moves. On a first possession there is no former
        // holder, and LostPosition is not read.
        var (heir, former) = (PlayerAt(message.GainedPosition), message.IsFirstPossession ? null : PlayerAt(message.LostPosition));
        heir.Tags.Set(PlayerTag.Necronomicon);
        former?.Tags.Unset(PlayerTag.Necronomicon);
        // A first possession announces the heir alone, a change of hands the former holder and
        // then the heir.
        if (former is null) OnVethraGotNecronomicon.Raise(heir.Position);
        else OnNecronomiconChangedHands.Raise(former.Position, heir.Position);
    }

    void MeetVampire(int position, bool isYoungest)
    {
        var vampire = PlayerAt(position);
        vampire.CurrentRole = RoleOf(RoleIds.Vampire);
        // A vampire who is not the youngest leaves the tag where it is.
        if (isYoungest) MoveTag(PlayerTag.YoungestVampire, vampire);
    }

    void OnServerVampiresCanConvert(VampiresCanConvertMessage message)
    {
        Me.Tags.Set(PlayerTag.CanConvert, message.CanConvert);
        OnVampiresCanConvert.Raise(message.CanConvert);
    }
}
