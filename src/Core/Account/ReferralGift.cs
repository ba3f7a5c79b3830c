namespace Hollowmere.Core;

/// <summary>
/// A keepsake for bringing friends, and the name of the page that tells of it.
/// The first of its award types gives it, the other only shows it.
/// </summary>
public sealed record ReferralGift(ItemType Type, int Id, int[] AwardTypes, string Page)
{
    /// <summary>The gifts for the second, the third and the fourth friend.</summary>
    public static readonly ReferralGift[] All =
    [
        new(ItemType.LobbyIcon, 9, [2, 7], "Grim"),
        new(ItemType.Pet, 23, [3, 6], "Fish"),
        new(ItemType.Character, 34, [4, 5], "Reaper"),
    ];

    public Shop.CategoryType Category => ItemKind.Of(Type).Shelf;
}
