namespace Hollowmere.Core;

/// <summary>How the pirate's duels end.</summary>
public static class DuelRules
{
    /// <summary>So many victories are the pirate's goal.</summary>
    public const int PlundersToWin = 2;

    /// <summary>Each attack gets through one of the three defences.</summary>
    public static bool IsWon(PirateDuelAttack attack, PirateDuelDefense defense) => defense == attack switch
    {
        PirateDuelAttack.Rapier => PirateDuelDefense.Chainmail,
        PirateDuelAttack.Scimitar => PirateDuelDefense.SideStep,
        _ => PirateDuelDefense.Backpedal,
    };
}
