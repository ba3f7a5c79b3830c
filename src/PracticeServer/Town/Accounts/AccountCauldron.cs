/*
 * Keeps the cauldron's saved state in fields, which AccountJson stores through IncludeFields.
 */
namespace Hollowmere.PracticeServer;

/// <summary>An account's cauldron.</summary>
public sealed class AccountCauldron
{
    public const int Plain = 1;

    public int Type = Plain;
    public int Potions;
    public bool IsCollected;
    public DateTime NextPotionAt;
}
