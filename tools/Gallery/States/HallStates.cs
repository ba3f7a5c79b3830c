/*
 * Stages the halls reached from the home square: the role library, statistics, trophies, the
 * ranked profile and the notices of events. Visit goes to a stall, logging in first only if home
 * is not yet showing, so it works alone or after WithCareer. WithCareer books matches in the
 * practice town's records, while OpenRank sends the client its rank as messages. The last two
 * scenes borrow HomeStates.Choose for the list of modes.
 */
namespace Hollowmere.Gallery;

[BothLayouts]
public static class HallStates
{
    public static void Roles(Rehearsal r) => r.Visit("RoleLibraryButton");

    public static void TownFigures(Rehearsal r) => r.Visit("RoleLibraryButton").Click("FlipAllButton").Settle();

    public static void NeutralRoles(Rehearsal r)
    {
        r.Visit("RoleLibraryButton").Click("genre3").Pass(0.3);
        r.Click(r.All<RoleLibraryContentItem>().ElementAt(1)).Settle();
    }

    public static void WholeCard(Rehearsal r) => r.Visit("RoleLibraryButton").Click("genre1").Pass(0.3).Click("ReadButton");

    public static void Ledger(Rehearsal r) => r.WithCareer().Visit("StatisticsButton");

    public static void Leaderboard(Rehearsal r)
    {
        // The regulars move in before the player logs in, so that the board has others to rank.
        r.Town.Regulars.MoveIn();
        r.WithCareer().Visit("StatisticsButton").Click("genre1").Pass(0.3);
        // The content comes later than the click, so the wait is for a list that has entries.
        r.Click(r.All<PlayerStatisticsContentItem>().ElementAt(1)).Until(() => r.All<ItemsControl>().Any(board => board.ItemCount > 0));
    }

    public static void Trophies(Rehearsal r) => r.WithCareer().Visit("AchievementsButton");

    public static void TownTrophies(Rehearsal r) => r.WithCareer().Visit("AchievementsButton").Click("genre1").Pass(0.3);

    public static void Qualifying(Rehearsal r) => r.AtHome().OpenRank(games: 30, new() { PracticeGamesPlayed = 4 });

    /// <summary>
    /// 2 + 1 = 3 games of the 5 required, so placement is still under way. Rank, with 105 + 24 + 22
    /// = 151 games, is long past its 10.
    /// </summary>
    public static void Placement(Rehearsal r) =>
        r.AtHome().OpenRank(games: 80, new() { PracticeGamesPlayed = 12, PlacementGamesRequired = 5, SeasonWins = 2, SeasonLosses = 1 });

    public static void Rank(Rehearsal r) => r.AtHome().OpenRank(games: 350, new()
    {
        IsOffseason = true, PracticeGamesPlayed = 24, PlacementGamesRequired = 10, SeasonWins = 105, SeasonLosses = 24, SeasonDraws = 22,
        SeasonRating = 1475, SeasonHighRating = 1525,
    });

    public static void FairNotice(Rehearsal r) => r.AtHome().Command("event Fair");

    public static void FeaturedNotice(Rehearsal r) => r.AtHome().Click("PipRight").Settle();

    public static void Offseason(Rehearsal r) => HomeStates.Choose(r.AtHome().Command("offseason").Click("PlayButton"), GameModeIds.Ranked);

    public static void VisitingGame(Rehearsal r) => HomeStates.Choose(r.AtHome().Click("PlayButton"), GameModeIds.Rivals);

    /// <summary>Goes to a stall of the square, and waits until its wares are laid out.</summary>
    public static Rehearsal Visit(this Rehearsal r, string stall) =>
        (r.IsShowing(Scene.Home) ? r : r.AtHome()).Click(stall).Settle().Pass(0.2);

    /// <summary>At home after 24 matches with the first five roles, of which 16 were won.</summary>
    public static Rehearsal WithCareer(this Rehearsal r)
    {
        var (account, mode) = (r.AtHome().Account(), r.Town.Rules.GameModes[GameModeIds.Classic]);
        // Every third match is lost, which makes 8 losses and 16 wins. The role runs 0, 1, 2, 3,
        // 4, 0, 1 and starts again, so the five roles have 7, 7, 4, 3 and 3 matches and the
        // statistics are uneven.
        for (var match = 0; match < 24; match++)
            r.Town.MatchRecords.Book(account, mode, match % 3 == 2 ? EndGameResult.Loss : EndGameResult.Win, match % 7 % 5);
        return r.Settle();
    }

    public static Rehearsal OpenRank(this Rehearsal r, int games, RankedInformation rank)
    {
        // Sets the mode on the caller's own object, so callers need not give it.
        rank.GameMode = GameModeIds.Ranked;
        // Rank and number of games are both heard before the profile opens, so that it opens with
        // them.
        r.Hear(new Server.RankedInfoUpdateMessage { rankedInfo = rank },
            new Server.UserStatisticsMessage { Statistics = new() { GamesPlayed = games } });
        return r.OpenMenu().Click("RankedProfileEntry").Settle();
    }
}
