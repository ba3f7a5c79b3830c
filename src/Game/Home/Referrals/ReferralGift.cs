namespace Hollowmere.Game;

/// <summary>A keepsake for bringing friends: the ware, the awards that show it, and the name of the page that tells of it.</summary>
sealed record ReferralGift(Shop.CategoryType Category, int Id, int[] AwardTypes, string Page)
{
    public static readonly ReferralGift[] All =
    [
        new(Shop.CategoryType.LobbyIcon, 9, [2, 7], "Grim"),
        new(Shop.CategoryType.Pet, 23, [3, 6], "Fish"),
        new(Shop.CategoryType.Character, 34, [4, 5], "Reaper"),
    ];
}
