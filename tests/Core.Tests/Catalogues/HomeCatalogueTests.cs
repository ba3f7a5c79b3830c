/*
 * Feeds small catalogues and server messages to the services behind the home screen and reads back
 * what they keep. Each test has a fresh ServiceRig, loads its XML straight into one service and,
 * where the server has a say, lets the rig hear a message. Several tests load or read twice,
 * because a catalogue may be loaded again and must neither lose values nor double its listeners.
 */
using System.Xml.Linq;

namespace Hollowmere.Core.Tests;

/// <summary>Achievements, statistics, news, offers and the cauldron.</summary>
public sealed class HomeCatalogueTests : IDisposable
{
    readonly ServiceRig rig = new();

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Achievements_sort_regardless_of_case_and_roles_take_their_genres_colour()
    {
        var achievements = rig.Services.AchievementService;
        achievements.Load(XDocument.Parse("""
            <Achievements>
              <Achievement><id>1</id><genre>Neutral</genre></Achievement>
              <Achievement><id>3</id><genre>mafia</genre></Achievement>
              <Achievement><id>2</id><genre>mafia</genre></Achievement>
              <Genre id="neutral" color="grey"><Role color="red"><name>B</name></Role><Role color=""><name>a</name></Role></Genre>
            </Achievements>
            """));
        // Genres sort first and ids within them: mafia comes before Neutral, though a capital N
        // precedes a small m by character code, and 2 comes before 3 against the order of the
        // file.
        Assert.Equal([2, 3, 1], achievements.GetAchievements().Select(one => one.id));
        // Role a sorts before B and has an empty colour, so it takes the grey of its genre; B
        // keeps its own red.
        Assert.Equal(["grey", "red"], achievements.GetGenres()[0].roles.Select(role => role.color));
        // The filter by genre does not match as loosely as the sort: the achievement says Neutral,
        // the genre's id is neutral, and nothing is found.
        Assert.Empty(achievements.GetAchievements(achievements.GetGenres()[0]));
    }

    /// <summary>
    /// Values go by place in the file, not by id: the first one sent belongs to statistic 9, the
    /// second to statistic 1. A missing value stays 0, a surplus one is dropped, and an empty list
    /// is answered with false.
    /// </summary>
    [Theory]
    [InlineData(new[] { 7 }, true, new[] { 7, 0 })]
    [InlineData(new[] { 7, 8, 9 }, true, new[] { 7, 8 })]
    [InlineData(new int[0], false, new[] { 0, 0 })]
    public void Statistics_take_their_values_in_the_files_order_and_keep_them_in_another_language(int[] sent, bool isTaken, int[] values)
    {
        var statistics = rig.Services.PlayerStatisticsService;
        var catalogue = XDocument.Parse("<PlayerStatistics><PlayerStatistic><id>9</id></PlayerStatistic>"
            + "<PlayerStatistic><id>1</id></PlayerStatistic></PlayerStatistics>");
        statistics.Load(catalogue);
        Assert.Equal(isTaken, statistics.UpdateStatisticsValues(sent));
        // Loading again stands for a change of language, and the values must outlive it.
        statistics.Load(catalogue);
        Assert.Equal(values, (int[])[statistics.GetPlayerStatistic(9)!.value, statistics.GetPlayerStatistic(1)!.value]);
    }

    [Fact]
    public void Filtering_the_news_leaves_the_catalogue_whole()
    {
        var news = rig.Services.LiveTilesService;
        news.Load(XDocument.Parse("<LiveTiles><LiveTileDefinition><LiveTile /></LiveTileDefinition></LiveTiles>"));
        // Clears the list that was handed out; the next call must still give the tile, so callers
        // have to get a list of their own.
        news.GetLiveTilesData().liveTileDefinitions[0].liveTiles.Clear();
        Assert.Single(news.GetLiveTilesData().liveTileDefinitions[0].liveTiles);
    }

    [Fact]
    public void An_offer_is_announced_once_however_often_the_catalogue_was_loaded()
    {
        var promotions = rig.Services.PromotionsService;
        promotions.Load(XDocument.Parse("<Promotions />"));
        // A service that listened anew with each load would announce the offer below twice.
        promotions.Load(XDocument.Parse("<Promotions />"));
        List<IPromotionService.PromotionDetails> offers = [];
        promotions.OnPromotionReceived.Listen(offers.Add);
        rig.Network.Hear([83, .. "1,77,0.25,3600,pack_1"u8]);
        Assert.Equal([new(1, 77, 0.25f, 3600, "pack_1")], offers);
        Assert.Same(offers[0], promotions.CurrentPromotion);
    }

    [Theory]
    [InlineData(2, false, 500, false)]
    [InlineData(3, false, 0, true)]
    [InlineData(3, true, 500, false)]
    public void A_full_cauldron_has_a_prize_until_it_is_claimed(int progress, bool isClaimed, int wait, bool hasPrize)
    {
        var service = rig.Services.CauldronService;
        // Taken before the message arrives, so the test also holds the service to updating this
        // same object.
        var cauldron = service.CurrentCauldron;
        // The request has to come first: the answer is marked as a cooldown response because a
        // cooldown request was made.
        service.RequestCauldronStatus(isCooldownRequest: true);
        rig.Hear(new Server.CauldronStatusMessage
        {
            Progress = progress, ProgressTarget = 3, IsCompleted = isClaimed, CooldownSeconds = 500,
            Awards = [new(ItemType.Pack, 1, 1), new(ItemType.Pack, 2, 1), new(ItemType.Character, 3, 1)],
        });
        // The cauldron has no wait only while a prize lies ready, at 3 of 3 and unclaimed; the
        // service itself keeps the 500 seconds in each case.
        Assert.Equal(wait, cauldron.TimeToNextFreePotion);
        Assert.Equal(hasPrize, cauldron.IsPrizeReadyToClaim());
        Assert.Equal(500, service.CooldownTimeRemaining);
        Assert.Equal([2, 3], cauldron.Awards.Select(award => award.Id));
        Assert.Equal(Cauldron.COOLDOWN_RESPONSE_RECEIVED, cauldron.DataUpdatedByCooldownExpFlag);
    }
}
