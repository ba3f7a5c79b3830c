namespace Hollowmere.Core;

public enum DeathAnimation { Hanging, Burning, Rock, Lightning, Drowning, Guillotine, Pixel, BlastOff }

public sealed class PlayerDeathInfo
{
    public bool WasLynched { get; init; }

    /// <summary>Keys of <see cref="GameRules.Killers"/>, in the order in which they struck.</summary>
    public IReadOnlyList<int> How { get; init; } = [];
}
