/*
 * Flags kept per player, several of which can be set at once; the target behaviors test them on
 * user and target.
 */
namespace Hollowmere.Core;

public enum PlayerTag
{
    Disconnected, Dead, Buried, Graveyard, RoleBlocked, Revealed, Stoned, Cleaned, Necronomicon, Rotten,
    GoalTarget, FullmoonAttack, RecentlyDueled, JailorKilledTown, VigilanteKilledTown, CanConvert, GuardianAngelProtection,
    TrapReady, TrapSet, YoungestVampire, Lover, VIP, Infected, Blackmailed, Hexed, Doused, Poisoned, TrapBeingBuilt, Traitor, Hidden,
}
