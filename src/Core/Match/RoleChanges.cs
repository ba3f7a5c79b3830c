/*
 * Gives the local player or a teammate a new role when the server announces one. The local
 * player's changes all end in ConvertToRole, which clears what belonged to the old role and raises
 * OnRoleChanged; a teammate merely gets a new CurrentRole, without a signal. Unknown seats and
 * roles throw before anything is changed, so RunningMatch can drop the message whole.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core;

/// <summary>Promotions and conversions, the local player's and those of teammates.</summary>
sealed class RoleChanges(RunningMatch match, IGameService game)
{
    public void Follow()
    {
        match.OnceDealt<MafiosoPromotedMessage>(message => Promote(message));
        match.OnceDealt<MafiaPromotedMessage>(message => Promote(message, uses: Player.NotCounted));
        match.OnceDealt<ExecutionerConvertedMessage>(message => Promote(message));
        match.OnceDealt<VampireHunterPromotedMessage>(message => Promote(message, uses: 1));
        match.OnceDealt<PestilenceConversionMessage>(message => Promote(message));
        match.OnceDealt<GuardianAngelPromotedMessage>(message => Promote(message, uses: 0));
        match.OnceDealt<VampirePromotedMessage>(_ =>
            ConvertToRole(match.RoleOf(RoleIds.Vampire), clearTarget: true, uses: Player.NotCounted));
        match.OnceDealt<AmnesiacChangedRoleMessage>(OnServerAmnesiacChangedRole);
        // The looked-up role is discarded. The lookup matters because an unknown role throws, and
        // then no listener hears the message.
        match.OnceDealt<TellTownAmnesiacChangedRoleMessage>(message => match.RoleOf(message.Role));
        match.OnceDealt<MafiosoPromotedTellMafiaMessage>(PromoteTeammate);
        match.OnceDealt<MafiaPromotedTellMafiaMessage>(PromoteTeammate);
    }

    void Promote(BaseMessage message, int? uses = null) => ConvertToRole(match.ConversionFor(message), clearTarget: true, uses);

    void PromoteTeammate(SeatMessage message) => match.PlayerAt(message.Position).CurrentRole = match.ConversionFor(message);

    void OnServerAmnesiacChangedRole(AmnesiacChangedRoleMessage message)
    {
        var role = match.RoleOf(message.RoleId);
        // These two roles come with a target, set before the conversion. Hence clearTarget is
        // false below: true would wipe it at once.
        if (role.Id is RoleIds.GuardianAngel or RoleIds.Executioner)
            match.Me.SetGoalTarget(match.PlayerAt(message.TargetId), isFixed: true);
        ConvertToRole(role, clearTarget: false);
    }

    /// <summary>The uses are set before the change is announced, since the screens show them at that moment.</summary>
    void ConvertToRole(Role role, bool clearTarget, int? uses = null)
    {
        var me = match.Me;
        if (clearTarget)
        {
            me.GoalTarget?.Tags.Unset(PlayerTag.GoalTarget);
            me.GoalTarget = null;
        }
        me.Tags.Unset(PlayerTag.VigilanteKilledTown, PlayerTag.JailorKilledTown, PlayerTag.Revealed, PlayerTag.TrapBeingBuilt,
            PlayerTag.TrapReady);
        // This must come before CurrentRole is replaced, or the new role's initial tags would be
        // removed instead of the old one's.
        me.Tags.Unset([.. me.CurrentRole?.InitialPlayerTags ?? []]);
        me.CurrentRole = role;
        // Null keeps the present count, while 0 is a real value: with 2 uses left, null leaves 2
        // and 0 leaves none.
        me.AbilitiesRemaining = uses ?? me.AbilitiesRemaining;
        game.OnRoleChanged.Raise(me);
    }
}
