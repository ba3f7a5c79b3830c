/*
 * Changes roles during the match, both the local player's and those of teammates. Promote and the
 * handlers for vampires and amnesiacs all end in ConvertToRole, which cleans up after the old
 * role, sets the new one and raises OnRoleChanged. Promote then raises the signal for the
 * particular promotion, so that one comes second. PromoteTeammate only gives another seat its new
 * role and announces the position.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

public partial class GameService
{
    void FollowRoleChanges()
    {
        InMatch<MafiosoPromotedMessage>(message => Promote(message, OnMafiosoPromoted));
        InMatch<MafiaPromotedMessage>(message => Promote(message, OnMafiaPromoted, uses: Player.NotCounted));
        InMatch<ExecutionerConvertedMessage>(message => Promote(message, OnExecutionerConverted));
        InMatch<VampireHunterPromotedMessage>(message => Promote(message, OnVampireHunterPromoted, uses: 1));
        InMatch<PestilenceConversionMessage>(message => Promote(message, OnPestilenceConversion));
        InMatch<GuardianAngelPromotedMessage>(message => Promote(message, OnGuardianAngelPromoted, uses: 0));
        // The role is fixed here and needs no conversion rule, and OnRoleChanged is the only
        // signal.
        InMatch<VampirePromotedMessage>(_ => ConvertToRole(RoleOf(RoleIds.Vampire), clearTarget: true, uses: Player.NotCounted));
        InMatch<AmnesiacChangedRoleMessage>(OnServerAmnesiacChangedRole);
        InMatch<TellTownAmnesiacChangedRoleMessage>(message => OnTellTownAmnesiacChangedRole.Raise(RoleOf(message.Role)));
        InMatch<MafiosoPromotedTellMafiaMessage>(message => PromoteTeammate(message, OnMafiosoPromotedUpdateMafia));
        InMatch<MafiaPromotedTellMafiaMessage>(message => PromoteTeammate(message, OnMafiaPromotedUpdateMafia));
    }

    /// <summary>
    /// The new role is found by the type of the message. Without a rule the exception leaves before
    /// a role or tag has been changed, because both callers need the result first.
    /// </summary>
    Role ConversionFor(BaseMessage message) =>
        ActiveGameRules.RoleConversions.GetValueOrDefault((int)message.MessageType) ?? throw new UnknownToTheMatch("conversion for it");

    /// <summary>
    /// When uses is left out the player keeps the present count, while 0 leaves none and 1 grants a
    /// single one.
    /// </summary>
    void Promote(BaseMessage message, Signal announcement, int? uses = null)
    {
        ConvertToRole(ConversionFor(message), clearTarget: true, uses);
        announcement.Raise();
    }

    void PromoteTeammate(SeatMessage message, Signal<int> announcement)
    {
        PlayerAt(message.Position).CurrentRole = ConversionFor(message);
        announcement.Raise(message.Position);
    }

    void OnServerAmnesiacChangedRole(AmnesiacChangedRoleMessage message)
    {
        var role = RoleOf(message.RoleId);
        // The goal is set before the conversion, and for that reason clearTarget is false below:
        // true would wipe out the goal just given.
        if (role.Id is RoleIds.GuardianAngel or RoleIds.Executioner) SetGoalTarget(PlayerAt(message.TargetId), isFixed: true);
        ConvertToRole(role, clearTarget: false);
    }

    /// <summary>The uses are set before the change is announced, since the screens show them at that moment.</summary>
    void ConvertToRole(Role role, bool clearTarget, int? uses = null)
    {
        if (clearTarget)
        {
            // The tag sits on the target, so it must come off while GoalTarget still points there.
            Me.GoalTarget?.Tags.Unset(PlayerTag.GoalTarget);
            Me.GoalTarget = null;
        }
        Me.Tags.Unset(PlayerTag.VigilanteKilledTown, PlayerTag.JailorKilledTown, PlayerTag.Revealed, PlayerTag.TrapBeingBuilt,
            PlayerTag.TrapReady);
        // This must run before CurrentRole is replaced, or it would remove the initial tags of the
        // new role and leave those of the old. Without an old role the list is empty.
        Me.Tags.Unset([.. Me.CurrentRole?.InitialPlayerTags ?? []]);
        Me.CurrentRole = role;
        Me.AbilitiesRemaining = uses ?? Me.AbilitiesRemaining;
        OnRoleChanged.Raise(Me);
    }
}
