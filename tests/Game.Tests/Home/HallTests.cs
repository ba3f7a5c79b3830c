/*
 * Visits the views that hang off the home scene: the role library, the statistics with their
 * leaderboards, the achievements and the rank drawer. A test sets up the town or the player's
 * figures, enters a view by its button or through a prepared state, and reads the controls found
 * there. The properties at the top search the tree again at each use, so an index such as Cards[0]
 * means the first card at that moment. Leaderboards come as pages from the town's shelf, where two
 * tests put a page of their own before the view asks for it.
 */
using Hollowmere.PracticeServer;
using Hollowmere.Protocol.Server;
using static Hollowmere.Game.UIController;

namespace Hollowmere.Game.Tests;

public sealed class HallTests : RehearsedTests
{
    List<RoleLibraryContentItem> Cards => [.. r.All<RoleLibraryContentItem>()];

    List<Achievements.Achievement> Trophies => [.. r.All<AchievementsContentItem>().Select(cup => cup.Achievement)];

    /// <summary>
    /// Reads the items of the list and not the tree, so rows that are out of sight count too. Cast
    /// fails on an item of another kind instead of skipping it.
    /// </summary>
    List<LeaderboardContentItem> Board => [.. r.Find<ItemsControl>("Rows").Items.Cast<LeaderboardContentItem>()];

    /// <summary>
    /// Compares the bare text of the label, without its markup, and takes the first match. The
    /// short pass lets the list begin to fold or unfold.
    /// </summary>
    void Choose(string label) => r.Click(r.All<Button>().First(row => row.Content is RichText text && text.PlainText == label)).Pass(0.3);

    void PickLine(int index) => r.Click(r.All<PlayerStatisticsContentItem>().ElementAt(index));

    [AvaloniaFact]
    public void Every_role_hangs_once_in_the_library_by_name_and_has_a_figure()
    {
        r.Visit("RoleLibraryButton");
        var seen = new List<Role>();
        // The tab clicked first is the opposite one: for side 0 genre3 and then genre0, for side 2
        // genre1 and then genre2. The two numbers never coincide, so the view really changes each
        // time.
        for (var side = 0; side < 4; side++)
        {
            // The other side is still being dealt when the next is wanted.
            r.Click($"genre{3 - side}").Click($"genre{side}").Pass(0.3).Click("FlipAllButton").Settle();
            var roles = Cards.ConvertAll(card => card.Role);
            Assert.Equal(roles.OrderBy(role => role.Name, Alphabet.Order), roles);
            // Waits until as many figures have a loaded movie as there are roles on this side, so
            // a role without a figure makes the wait fail.
            r.Until(() => r.All<LWFLoader>().Count(figure => figure.LWF.Movie is not null) == roles.Count);
            seen.AddRange(roles);
        }
        // Both lists are sorted by number and compared in full, so a role that is missing and one
        // that hangs on two sides are both found. Roles without a type do not belong in the
        // library.
        Assert.Equal(r.Town.Rules.Roles.Values.Where(role => role.Type is not null).Select(role => role.Id).Order(),
            seen.Select(role => role.Id).Order());
        Assert.Contains(Cards, card => card.Role.Id == RoleIds.Vampire);
    }

    [AvaloniaFact]
    public void Turning_all_cards_turns_each_to_its_other_side_and_only_figures_in_sight_move()
    {
        r.Visit("RoleLibraryButton").Click(Cards[0]).Settle();
        Assert.Single(r.All<RolePortrait>());
        r.Click("FlipAllButton").Settle();
        // The first card was turned by hand, so turning all brings it back while the others show
        // their portraits: one less than the number of cards.
        Assert.Equal(Cards.Count - 1, r.All<RolePortrait>().Count());
        Assert.True(r.Sees(l10n($"GUI_LOBBY_{Cards[0].Role.Id}_DESCRIPTION")));
        // After ten seconds only the seven figures in sight may still play; the others would cost
        // time for nothing.
        Assert.Equal(7, r.Pass(10, 0.5).All<LWFLoader>().Count(figure => figure.LWF.IsPlaying));
        // Leaving for another side must let the clock come to rest, so no figure left behind may
        // keep it busy.
        r.Click("genre1").Until(() => !r.Clock.IsBusy);
    }

    [AvaloniaFact]
    public void The_slider_zooms_by_keys_and_the_whole_card_opens_and_closes()
    {
        // Cards with the same upper edge as the first one stand in its row, which gives the number
        // of columns.
        int InFirstRow() => Cards.Count(card => card.Bounds.Top == Cards[0].Bounds.Top);
        r.Visit("RoleLibraryButton").Click("FlipAllButton").Settle();
        Assert.Equal(4, InFirstRow());
        r.Steer(Key.Tab, r.Find<Slider>());
        r.Press(Key.Right);
        // A step to the right makes the cards larger, so three fit where there were four.
        Assert.Equal(3, InFirstRow());

        r.Steer(Key.Tab, Cards[0]).Press(Key.Right).Press(Key.Enter).Settle();
        // The goal of the first card's role is asked for, so the Right key must not have made
        // Enter open another role.
        Assert.True(r.Sees(l10n($"GUI_ROLE_CARD_GOAL_{Cards[0].Role.Id}")));
        Assert.Empty(r.Press(Key.Escape).All<Modal>());
    }

    [AvaloniaFact]
    public void The_rules_button_shows_the_rules()
    {
        r.Visit("RoleLibraryButton").Click("RulesButton").Settle();
        Assert.True(r.Sees("Everybody is dealt a secret role"));
    }

    [AvaloniaFact]
    public void The_ledger_is_asked_for_at_each_visit_and_a_line_leads_to_its_leaderboard()
    {
        r.Town.Regulars.MoveIn();
        // Visits once before any match is booked, so that the second visit would show old numbers
        // if it did not ask again.
        r.Visit("StatisticsButton").Click("genre2").Click("BackButton").Settle();
        var (account, mode) = (r.Account(), r.Town.Rules.GameModes[GameModeIds.Classic]);
        r.Town.MatchRecords.Book(account, mode, EndGameResult.Win, RoleIds.Mayor);
        r.Visit("StatisticsButton");
        Assert.Equal(["1", "1", "0", "0", "0"], Numbers());
        PickLine(1);
        // More than one row is wanted because a failed page also gives a row, but a single one.
        // The regulars supply the other names.
        r.Until(() => Board.Count > 1);
        Assert.Equal(("Maren", "1"), Board.Where(row => row.IsOwn).Select(row => (row.AccountName, row.Score)).Single());
        Assert.True(r.Sees($"{l10n("GUI_LEADERBOARD")} ({l10n("GUI_STATISTIC_WON")})"));

        // This win is booked while the view is open. The numbers must follow without a new visit,
        // and the chosen line must stay chosen.
        r.Town.MatchRecords.Book(account, mode, EndGameResult.Win, RoleIds.Mayor);
        Assert.Equal(["2", "2", "0", "0", "0"], Numbers());
        Assert.Single(r.All<PlayerStatisticsContentItem>(), line => line.Classes.Contains("chosen"));

        IEnumerable<string?> Numbers() =>
            r.Settle().All<TextBlock>().Where(label => label.Name == "BodyText").Select(label => label.Text);
    }

    /// <summary>
    /// Three ways to fail: text that is no markup at all, markup that breaks the rules of XML
    /// because ]]&gt; may not stand in its text, and sound XML with the wrong root.
    /// </summary>
    [AvaloniaTheory, InlineData("Not found"), InlineData("<html><body>]]></body></html>"), InlineData("<html />")]
    public void A_page_that_is_no_leaderboard_gives_one_red_row(string page)
    {
        r.Town.Shelf!.AddPage(StatisticsAndAchievements.Page, _ => page);
        r.Visit("StatisticsButton");
        PickLine(0);
        r.Until(() => Board.Count > 0);
        // The error takes the place of a name in the only row. The words asking to wait must be
        // gone as well, or the reader would wait on.
        Assert.StartsWith("<color=red>", Assert.Single(Board).AccountName);
        Assert.False(r.Sees(l10n("GUI_RECORDS_PLEASE_WAIT")));
    }

    [AvaloniaFact]
    public void An_overtaken_leaderboard_is_dropped()
    {
        // Holds back the answer to the first question until the second has been shown. The wait
        // inside the page ends after ten seconds at the latest, so a failing test cannot hang.
        using var hold = new ManualResetEventSlim();
        r.Town.Shelf!.AddPage(StatisticsAndAchievements.Page, query =>
        {
            if (query["statistic"] == "0") hold.Wait(TimeSpan.FromSeconds(10));
            var name = $"Page{query["statistic"]}";
            return $"<LeaderBoardStatistics><Statistic><AccountName>{name}</AccountName></Statistic></LeaderBoardStatistics>";
        });
        r.Visit("StatisticsButton");
        // Stepped by hand: a rehearsal's own frames wait for what is under way.
        var board = r.Find<LeaderboardViewController>();
        board.ShowLeaderboard(0, "first");
        board.ShowLeaderboard(1, "second");
        // Steps the game's clock by a thousandth at a time, for at most five real seconds. That is
        // less than the hold on the first page, so what shows up here can only be the second
        // answer.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            r.Clock.Step(0.001);
            return Board.Count > 0;
        }, TimeSpan.FromSeconds(5)));
        // Now the older answer comes in late. Name and heading must still be those of the second
        // question.
        hold.Set();
        r.Settle();
        Assert.True(r.Sees("Page1") && r.Sees("(second)"));
    }

    [AvaloniaFact]
    public void Earned_trophies_stand_first_and_one_genre_at_a_time_unfolds_its_roles()
    {
        r.AtHome();
        // The number of a role's trophy is made here as 100 plus the role's number. The trophy
        // must then stand first on its shelf and count as earned.
        r.Hear(new EarnedAchievementsMessage { MessageType = MessageType.EarnedAchievement, achievements = [100 + RoleIds.Mayor] });
        r.Visit("AchievementsButton");
        Assert.All(Trophies, one => Assert.Equal(("General", false), (one.genre, one.isEarned)));
        Choose("Town");
        Assert.Equal(RoleIds.Mayor, Trophies[0].role);
        Assert.True(Trophies[0].isEarned);
        // A role under the open genre narrows the shelf to that role's trophy. Choosing another
        // genre afterwards folds the first, and choosing the same one again folds it too.
        Choose("Doctor");
        Assert.Equal(RoleIds.Doctor, Assert.Single(Trophies).role);
        Choose("Mafia");
        Assert.DoesNotContain("Doctor", r.Texts());
        Assert.Contains("Forger", r.Texts());
        Choose("Mafia");
        Assert.DoesNotContain("Forger", r.Texts());
    }

    [AvaloniaFact]
    public void The_keys_reach_the_lowest_shelf()
    {
        r.Visit("AchievementsButton").Click("genre1").Pass(0.3).Steer(Key.Tab, r.Find<ScrollViewer>("Wall"));
        for (var shelf = 0; shelf < 4; shelf++) r.Press(Key.Down);
        // Four presses must carry the wall more than 500 down, so the keys scroll the wall and do
        // not stop at its upper shelves.
        Assert.True(r.Find<ScrollViewer>("Wall").Offset.Y > 500);
    }

    /// <summary>
    /// Each row gives the figures, a text that must show and one from another page that must not.
    /// 120 games are shown as 50/50, since the count stops at what is needed. Five wins out of five
    /// still belong to the placement page, and only the sixth leads to the rating, where 1200 aims
    /// at 1300, 2200 has no next step and -1 is pending.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(30, 4, 0, 0, "30/50", "Wins"), InlineData(120, 4, 0, 0, "50/50", "Wins"), InlineData(80, 12, 3, 1200, "3/5", "Rank:")]
    [InlineData(80, 12, 5, 1200, "5/5", "Rank:"), InlineData(80, 12, 6, 1200, "Rank up at 1300", "/5")]
    [InlineData(80, 12, 6, 2200, "Season’s best: 2200", "Rank up"), InlineData(80, 12, 6, -1, "Rank: Pending", "Rank up")]
    public void The_rank_drawer_shows_the_page_that_the_player_has_reached(int games, int practice, int wins, int high,
        string shown, string absent)
    {
        r.AtHome().OpenRank(games, new() { PracticeGamesPlayed = practice,
            PlacementGamesRequired = 5, SeasonWins = wins, SeasonHighRating = high });
        Assert.True(r.Sees(shown));
        Assert.False(r.Sees(absent));
    }

    [AvaloniaFact]
    public void A_tab_without_a_rank_does_not_keep_the_other_ones_badge()
    {
        HallStates.Rank(r);
        r.Services.UserService.RankedInfoMap.Remove(RankedProfileController.VETHRA_RANKED);
        // The first tab has a rank and this one does not, so a badge that was not reset would show
        // up here.
        Assert.Equal("padlock", r.Click("genre1").Find<Coin>("RankImage").Glyph);
        Assert.True(r.Sees("0/10") && !r.Sees(l10n("GUI_OFFSEASON")));
    }

    [AvaloniaFact]
    public void The_moderator_ends_the_season_and_sends_the_visiting_game_away()
    {
        HallStates.Offseason(r);
        Assert.True(r.Sees(l10n("GUI_OFFSEASON")));
        Assert.True(HomeStates.Choose(r, GameModeIds.Rivals).Sees(l10n("GUI_ROTATING_GAME_MODE")));
        r.Command($"mode {GameModeIds.Rivals}");
        // After the command the mode is no longer on offer, and the attempt to choose it must
        // throw.
        Assert.Throws<InvalidOperationException>(() => HomeStates.Choose(r, GameModeIds.Rivals));
    }
}
