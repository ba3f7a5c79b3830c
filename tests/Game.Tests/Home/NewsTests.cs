/*
 * Hangs small sets of notices on the news board and checks which are shown, how they turn and
 * where a click on one leads. Hang builds the XML, loads it into the tile service and then lets
 * the client hear of the active events. Title reads the notice on display, and LeafThrough
 * collects titles by clicking onwards, so the tests can compare a whole board with a short string.
 * The last tests open a featured ware, or raise the click event directly with data that leads
 * nowhere.
 */
using System.Xml.Linq;
using static Hollowmere.Game.UIController;

namespace Hollowmere.Game.Tests;

public sealed class NewsTests : RehearsedTests
{
    string Title => r.Find<RichText>("TitleText").PlainText;

    /// <summary>Each notice is "title,filter,seconds".</summary>
    void Hang(params string[] notices)
    {
        // Fields are split at commas and put into the XML as they are, so a title must hold
        // neither commas nor markup. "A,,5" gives an empty filter and a duration of 5.
        var tiles = notices.Select(notice => notice.Split(',')).Select(notice =>
            $"<LiveTile><Title>{notice[0]}</Title><Filter>{notice[1]}</Filter><Duration>{notice[2]}</Duration></LiveTile>");
        r.Services.LiveTilesService.Load(
            XDocument.Parse($"<LiveTiles><LiveTileDefinition id='News'>{string.Concat(tiles)}</LiveTileDefinition></LiveTiles>"));
        r.Hear(new Server.ActiveSpecialEventsMessage());
    }

    /// <summary>
    /// Starts at the notice on display, not at the first, and ends when the right arrow is missing
    /// or disabled. Titles are joined without a separator, so "AB" means A and then B.
    /// </summary>
    string LeafThrough()
    {
        var titles = Title;
        while (r.All<Button>().Any(arrow => arrow is { Name: "PipRight", IsEnabled: true }))
        {
            r.Click("PipRight");
            titles += Title;
        }
        return titles;
    }

    [AvaloniaFact]
    public void The_notices_turn_by_their_own_times_until_the_player_turns_one()
    {
        r.AtHome().Settle();
        Hang("A,,5", "B,,0", "C,,7");
        // The waits add up to 4, 6, 16, 18 and 23 seconds. A gives way after its 5. B has a
        // duration of 0 and is not skipped for it: it still hangs at 16 seconds and is gone by 18.
        foreach (var (seconds, title) in ((int, string)[])[(4, "A"), (2, "B"), (10, "B"), (2, "C"), (5, "A")])
        {
            r.Pass(seconds, 0.1);
            Assert.Equal(title, Title);
        }
        // Not a whole number of rounds: those would bring the same one back.
        r.Click("page2").Pass(50, 1);
        Assert.Equal("B", Title);
    }

    /// <summary>
    /// Without a season, A with its empty filter and B with Default are shown, and the fair adds C.
    /// In midwinter A and C both go, even though the fair is on, and D joins B. The filter of E
    /// matches in none of the cases.
    /// </summary>
    [AvaloniaTheory, InlineData(false, false, "AB"), InlineData(true, false, "ABC"), InlineData(true, true, "BD")]
    public void Events_and_seasons_choose_the_notices(bool isFair, bool isMidwinter, string titles)
    {
        r.AtHome();
        // Moves the end of the one timed entry to the opening day, which makes its season current.
        // Single fails as soon as the list holds a second entry.
        if (isMidwinter) r.Find<TimedLiveTilesController>().TimedFeaturedItemsList.Single().EndDay = Rehearsal.OpeningNight.DayOfYear;
        Hang("A,,99", "B,Default,99", "C,Fair,99", "D,Midwinter,99", "E,Other,99");
        if (isFair) r.Command("event Fair");
        Assert.Equal(titles, LeafThrough());
    }

    [AvaloniaFact]
    public void A_page_that_is_gone_gives_way_to_the_first()
    {
        // The player stands on the fourth page when a board with a single notice replaces the old
        // one, so the chosen page no longer exists.
        r.AtHome().Click("page4");
        Hang("A,,5");
        Assert.Equal("A", LeafThrough());
    }

    [AvaloniaFact]
    public void The_same_notice_hangs_there_when_the_player_comes_back()
    {
        HallStates.FeaturedNotice(r);
        // Without the limit of two seconds, a notice that came round again later would pass as
        // well.
        r.Visit("AchievementsButton").Click("BackButton").Until(() => r.Sees(l10n("GUI_NEWS_TOWER")), within: 2);
    }

    [AvaloniaFact]
    public void A_featured_ware_opens_its_purchase_panel()
    {
        HallStates.FeaturedNotice(r);
        r.Click(r.Find<XmlImageController>()).Settle();
        Assert.Single(r.All<PurchaseProductController>());
        Assert.True(r.Sees(l10n("ITEM_2_2")));
        // The purchase goes straight to the service, so the panel has to close because the ware
        // was bought and not because its own button was clicked.
        r.Services.ShopService.PurchaseStoreProduct(r.Services.ShopService.GetCommonData(Shop.CategoryType.House, 2).PaidProductId, 1);
        r.Until(() => !r.All<PurchaseProductController>().Any());
    }

    [AvaloniaTheory]
    [InlineData("openFeaturedItem", "2_2", null), InlineData("openFeaturedItem", "tile_x_17", "CategoryType: x Id: 17")]
    [InlineData("openFeaturedItem", "tile_2_999", "Id: 999"), InlineData("navigateToSteamUrl", "7", "Bad data")]
    [InlineData("navigateToUrl", "file:///etc/passwd", null), InlineData("dance", "", null)]
    public void A_notice_that_leads_nowhere_opens_nothing(string action, string data, string? complaint)
    {
        // The event is raised on the loader itself, so no notice with such data has to hang there.
        // Where complaint is null, the log must hold the plain line for the action, as in "Handle
        // event 'dance'".
        r.AtHome().Settle().Find<XmlAssetLoader>().OnActivate.Raise(null!, new("click", action, data));
        Assert.Empty(r.Settle().All<Modal>());
        Assert.Contains(r.Lines, line => line.Text.Contains(complaint ?? $"Handle event '{action}'"));
    }
}
