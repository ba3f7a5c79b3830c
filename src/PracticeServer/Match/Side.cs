/*
 * Tells which side a role wins with, and what kind of side that is. The faction decides first, and
 * the role's id only where the faction is none of the four listed.
 */
namespace Hollowmere.PracticeServer;

/// <summary>The sides of a match: each wins by outliving the others. The numbers are those of the rules' winning groups.</summary>
enum Side
{
    None = 0, Town = 1, Mafia = 2, SerialKiller = 3, Arsonist = 4, Werewolf = 11, Vampire = 12, Vethra = 13, Plague = 14, Juggernaut = 16,
}

static class Sides
{
    public static Side Of(Role role) => role.Faction switch
    {
        Factions.Town => Side.Town,
        Factions.Mafia => Side.Mafia,
        Factions.Vethra => Side.Vethra,
        Factions.Vampire => Side.Vampire,
        _ => role.Id switch
        {
            RoleIds.SerialKiller => Side.SerialKiller,
            RoleIds.Arsonist => Side.Arsonist,
            RoleIds.Werewolf => Side.Werewolf,
            RoleIds.Plaguebearer or RoleIds.Pestilence => Side.Plague,
            RoleIds.Juggernaut => Side.Juggernaut,
            _ => Side.None,
        },
    };

    /// <summary>
    /// Seat.IsInLeagueWith rests on this: two seats of any other side are not in league, even if
    /// they share it.
    /// </summary>
    public static bool IsLeague(this Side side) => side is Side.Mafia or Side.Vethra or Side.Vampire;

    public static bool IsEvil(this Side side) => side is not (Side.Town or Side.None);
}
