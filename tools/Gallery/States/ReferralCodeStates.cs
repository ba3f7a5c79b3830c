/*
 * Shows the referral sheet of a logged-in player for a given number of games and list of codes.
 * Show sends the statistics and the codes first and builds the sheet afterwards, so it opens on
 * numbers that are already there.
 */
using static Hollowmere.Protocol.FriendReferralStatus;

namespace Hollowmere.Gallery;

public static class ReferralCodeStates
{
    public static void NotQualified(Rehearsal r) => Show(r, games: 9);

    public static void Terms(Rehearsal r) => Show(r, games: 10);

    public static void Request(Rehearsal r) => Show(r, games: 10).Type("inputField", "I agree\n");

    public static void Codes(Rehearsal r) => Show(r, games: 24, FiveCodes).Click("ReferralImage");

    public static void MoreCodes(Rehearsal r) => Show(r, games: 300, FiveCodes);

    static FriendReferral[] FiveCodes =>
    [
        new("WX4K-7TRA", UNUSED, ""), new("H3NP-CJ9D", USED, "Tobias"), new("MEVY-4LFU", REWARDED, "Greta"), new("A7KD-RR3X", UNUSED, ""),
        new("PT9C-YHWE", UNUSED, ""),
    ];

    public static Rehearsal Show(Rehearsal r, int games, params FriendReferral[] codes)
    {
        // Integer division counts one referred friend per five codes: FiveCodes gives 1, and no
        // codes give 0.
        r.OpenUnseen().LogInUnseen().Hear(
            new Server.UserStatisticsMessage { Statistics = new() { GamesPlayed = games, FriendsReferred = codes.Length / 5 } },
            new Server.ReferralCodesMessage { referralCodesList = [.. codes] });
        r.Show(new Sheet { Width = 780, Height = 530, Padding = new(22), Child = new FriendReferralProfileController() });
        return r;
    }
}
