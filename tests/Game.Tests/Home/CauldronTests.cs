/*
 * Plays the daily brew in the witch's kitchen, from the first pour to the prizes, and disturbs it
 * on the way. A test sets the account up with WithBrew or Awarded, enters with InKitchen, gives
 * orders with TellWitch and steps time until a kitchen state, a movie frame or a spoken line is
 * reached. The seventh potion fills the pot and leads to CollectState. Results are read from the
 * purse labels, the voices of the sound player and the state of the kitchen, and compared with the
 * account on the server's side where it matters.
 */
using System.Xml.Linq;
using Hollowmere.Protocol.Server;
using static Hollowmere.Game.UIController;
using Orders = Hollowmere.Protocol.Client;

namespace Hollowmere.Game.Tests;

public sealed class CauldronTests : RehearsedTests
{
    const string Pouring = "PotionPouringPanel", Coin = "DailySpinningCoinPanel", Smoke = "AwardSmokePanel";

    int pictures;

    /// <summary>
    /// Town points and then merit points as the labels show them, which can lag behind the account
    /// while a coin is still spinning.
    /// </summary>
    string Purse => $"{r.Find<TextBlock>("TownPointsLabel").Text} {r.Find<TextBlock>("MeritPointsLabel").Text}";

    /// <summary>
    /// The kitchen's voices in the order they were started, whether or not they have ended. Clear
    /// Voices first to hear one part of the show alone.
    /// </summary>
    string Sounds => Names(r.Sound.Voices);

    /// <summary>
    /// Only the kitchen loops that still play, so an empty text means the kitchen has gone quiet.
    /// </summary>
    string Loops => Names(r.Sound.Voices.Where(voice => voice is { Loops: true, IsPlaying: true }));

    /// <summary>
    /// Keeps the voices whose path contains /Cauldron/ and takes the last part of it, so clicks and
    /// the music of other scenes do not count.
    /// </summary>
    static string Names(IEnumerable<SilentVoice> voices) =>
        string.Join(' ', voices.Where(voice => voice.Name.Contains("/Cauldron/")).Select(voice => voice.Name.Split('/')[^1]));

    Rehearsal Until<TState>(double frameSeconds = 0.2) =>
        r.Until(() => r.KitchenState() is TState, within: 60, frameSeconds, what: typeof(TState).Name);

    /// <summary>
    /// The rehearsal is not used; taking it lets a caller pass a chain of steps, which C# evaluates
    /// before the picture is taken. The number goes up first, so the strip starts at 01.
    /// </summary>
    void Snap(Rehearsal _) => r.Picture($"Brew/{++pictures:00}");

    /// <summary>
    /// A chat command that makes the next day's potion available at once.
    /// </summary>
    void EndTheWait() => r.Services.ChatService.SendMessage("/system resetcauldroncooldown");

    /// <summary>
    /// Changes the tile document in place and loads it into the service again, so it must be called
    /// before the kitchen is entered. The file is fetched by stepping the rehearsal until the task
    /// is complete, which also makes reading Result safe from blocking.
    /// </summary>
    void SpoilTiles(Action<XElement> spoil)
    {
        var tiles = r.Services.AssetService.GetXml("XMLData/Cauldron.xml");
        r.Until(() => tiles.IsCompleted).Services.LocalizationService.LocalizeXML(tiles.Result);
        spoil(tiles.Result.Root!);
        r.Services.CauldronService.Load(tiles.Result);
    }

    /// <summary>
    /// Goes out to the square and back in. Outside, no kitchen loop may play on and the labels must
    /// agree with the account, even if the show was cut before its coin landed. Inside, the kitchen
    /// must be in TState with a single panel up.
    /// </summary>
    void LeaveAndReturn<TState>()
    {
        r.Click("BackButton").Pass(0.3, frameSeconds: 0.1);
        Assert.Equal(("", $"{r.Account().TownPoints} {r.Account().MeritPoints}"), (Loops, Purse));
        Assert.IsType<TState>(r.InKitchen().KitchenState());
        Assert.Single(r.All<CauldronPanel>(), panel => panel.IsUp);
    }

    /// <summary>Leaves a strip of pictures in artifacts/pictures/Brew.</summary>
    [AvaloniaFact]
    public void A_whole_brew_is_played_in_one_sitting_and_can_be_left_at_every_step()
    {
        r.WithScenery().AtHome().InKitchen();
        LeaveAndReturn<DailyFreePotionState>();
        Snap(r);
        r.Sound.Voices.Clear();
        Snap(r.TellWitch("Pour").UntilFrame("Witch", 102));
        foreach (var frame in (int[])[8, 28, 52]) Snap(r.UntilFrame(Pouring, frame));
        // The label still reads 500 merit points here and 520 by frame 88: the reward shows only
        // once the coin has played.
        Snap(r.UntilFrame(Coin, 28));
        Assert.Equal("2000 500", Purse);
        Snap(r.UntilFrame(Coin, 88));
        Assert.Equal("2000 520", Purse);
        Assert.True(r.Sees("+20 merit points"));
        Until<ComeBackNonSpecializedState>();
        Assert.Equal("PotionAppear FingerSnap PotionPouring PotionAppear Fire PotionOpen PotionPouring CauldronBubbling PotionClose "
            + "MeritPointAward Ding", Sounds);
        LeaveAndReturn<ComeBackNonSpecializedState>();

        // A question that was left open does not come back by itself.
        r.TellWitch("Potion4").UntilOffered("Confirm");
        LeaveAndReturn<ComeBackNonSpecializedState>();
        r.TellWitch("Potion4").TellWitch("Cancel");
        Snap(r.TellWitch("Potion3").UntilOffered("Confirm"));
        Snap(r.TellWitch("Confirm").UntilFrame("Witch", 340));
        Snap(r.UntilFrame(Pouring, 52));
        // The third potion costs 80 town points: 2000 - 80 = 1920.
        Assert.Equal("1920 520", Purse);
        Snap(Until<ComeBackSpecializedState>().Settle());
        // The same brew greets a returning player in another state than the one that ended the
        // show.
        LeaveAndReturn<BackSoSoonSpecializedState>();

        // Days 2 to 6, each left at another moment of its show.
        foreach (var seconds in (double[])[0.1, 1, 5, 9, 13])
        {
            EndTheWait();
            // The potion counts from the order on, so leaving after 0.1 seconds gives the same
            // state as leaving after 13.
            r.TellWitch("Pour").Pass(seconds, frameSeconds: 0.1);
            LeaveAndReturn<BackSoSoonSpecializedState>();
        }
        EndTheWait();
        // One pour on the first day and five in the loop make this the seventh, which fills the
        // pot. It brings no merit points, hence no Ding.
        r.TellWitch("Pour").Sound.Voices.Clear();
        Snap(Until<CollectState>().Settle());
        Assert.DoesNotContain("Ding", Sounds);
        LeaveAndReturn<CollectState>();

        var costumes = Costumes();
        r.TellWitch("Collect");
        foreach (var frame in (int[])[22, 48, 60]) Snap(r.UntilFrame(Smoke, frame));
        Snap(r.UntilPrize());
        Assert.True(r.Sees("x 3"));
        Snap(r.UntilSaid("GUI_PRODUCT_TYPE_NAME_1"));
        Snap(r.UntilFrame("Witch", 418));
        Snap(r.UntilSaid("GUI_CAULDRON_ENJOY"));
        // Six pours at 20 merit points each bring 500 to 620, and the collection adds one costume.
        Assert.Equal((costumes + 1, "CauldronMusic", "1920 620"), (Costumes(), Loops, Purse));
        // Lets the wait run out while the player stands in the kitchen, so that the witch has to
        // offer the new potion by herself.
        r.Account().Brew.NextPotionAt = r.Clock.UtcNow.AddSeconds(20);
        LeaveAndReturn<WelcomeAllDoneState>();

        r.Sound.Voices.Clear();
        r.UntilSaid("GUI_CAULDRON_FIRST_POTION");
        Assert.Equal("Cackle", Sounds);

        int Costumes() => r.Services.CustomizationService.GetCommonData(ItemType.Character).Keys
            .Count(id => r.Services.UserService.Inventory.GetOwnedCountOfItem(ItemType.Character, id) > 0);
    }

    [AvaloniaFact]
    public void The_square_counts_down_and_the_witch_cackles_once()
    {
        r.AtHome().Account().Brew.NextPotionAt = r.Clock.UtcNow.AddSeconds(90);
        r.InKitchen().Click("BackButton").Pass(30, frameSeconds: 1).Sound.Voices.Clear();
        // Thirty of the 90 seconds were passed on purpose, and up to five more may go on walking
        // in and out.
        Assert.InRange(r.Services.CauldronService.CooldownTimeRemaining, 55, 60);
        Assert.Matches("^5[5-9]$", r.Find<TextTimer>("CauldronCooldownLabel").Text);
        // The last five seconds leave room for a second cackle, which must not come.
        r.Pass(50, frameSeconds: 1).UntilSaid("GUI_CAULDRON_DAILY_BREW").Pass(5, frameSeconds: 0.5);
        Assert.Equal("Cackle", Sounds);
    }

    [AvaloniaFact]
    public void A_potion_is_ordered_once_and_a_refusal_is_told_and_can_be_tried_again()
    {
        var orders = 0;
        r.WithBrew(potions: 2).InKitchen();
        r.Town.Backstage.OnHeard.Listen((_, message) => orders += message is Orders.PurchaseProductMessage ? 1 : 0);
        r.Town.Backstage.Delay<Orders.PurchaseProductMessage>(2);
        // Set on the account once the kitchen is open, so Pour is still offered but the server
        // refuses it. The refusal comes after the two seconds of delay, when the potion is not yet
        // due.
        r.Account().Brew.NextPotionAt = r.Clock.UtcNow.AddSeconds(3);
        r.Sound.Voices.Clear();
        r.Click("Pour");
        Assert.Equal("Sound/Common/ClickSound2", Assert.Single(r.Sound.Voices, voice => voice.Name.Contains("Click")).Name);
        // This second click falls within the delay and must not become an order. The two seconds
        // after the error carry the clock past the three, so the third click succeeds.
        r.Click("Pour").UntilSaid("GUI_ERROR").Press(Key.Enter).Pass(2, frameSeconds: 0.2);
        Assert.Equal(1, orders);
        r.Click("Pour");
        Until<ComeBackNonSpecializedState>();
    }

    [AvaloniaFact]
    public void An_order_that_the_witch_never_answers_can_be_given_again()
    {
        r.WithBrew(potions: 7, type: 3).InKitchen().Town.Backstage.Ignore<Orders.CauldronCompleteMessage>();
        // The unanswered order has to end in a message. Behave makes the town answer again before
        // the second try.
        r.TellWitch("Collect").UntilSaid("GUI_NO_ANSWER").Press(Key.Enter).Town.Backstage.Behave();
        r.Settle().TellWitch("Collect");
        Until<AwardState>();
    }

    [AvaloniaFact]
    public void A_potion_that_is_not_on_offer_is_refused_and_an_empty_purse_leads_to_the_market()
    {
        r.WithBrew(potions: 3, isWaiting: true).Hear(new UpdateTownPointsMessage { TownPoints = 50 }).InKitchen();
        // Taken from the client's own list while the balloon still offers it, so the order has to
        // be refused.
        r.Services.CauldronService.CurrentCauldron.Potions.Remove(4);
        r.TellWitch("Potion4").UntilSaid("GUI_CAULDRON_ALREADY_OWNED").Press(Key.Enter).Settle();
        r.TellWitch("Potion3").TellWitch("Confirm").Settle();
        // The potion costs 80 and the purse holds 50.
        Assert.True(r.Sees("Town points missing from your purse: 30."));
        r.Click(r.All<Button>().First(button => Equals(button.Content, l10n("GUI_YES")))).Until(() => r.All<ShopController>().Any());
    }

    [AvaloniaTheory]
    [InlineData(0)]
    [InlineData(7)]
    public void A_potion_can_be_bought_for_an_empty_pot_and_for_a_full_one_on_a_slow_machine(int potions)
    {
        r.WithBrew(potions, isWaiting: true).InKitchen().TellWitch("Potion5").TellWitch("Confirm");
        // Frames of two seconds jump over many steps of the show, yet the sounds must still come
        // in full and in order. An empty pot ends in ComeBackSpecializedState, a full one in
        // CollectState.
        r.Until(() => r.KitchenState() is CollectState or ComeBackSpecializedState, frameSeconds: 2);
        Assert.Equal(potions == 7, r.KitchenState() is CollectState);
        Assert.EndsWith("FingerSnap PotionAppear PotionOpen PotionPouring PotionClose", Sounds);
    }

    [AvaloniaFact]
    public void A_new_day_in_the_middle_of_a_summoning_leaves_nothing_behind()
    {
        r.WithBrew(potions: 3, isWaiting: true).InKitchen().TellWitch("Potion3").TellWitch("Confirm");
        // This loop marks the middle of the summoning, before the finger snap. The new day must
        // stop the rest of the show, so the snap is never heard and only the music and the
        // bubbling go on.
        r.Until(() => Loops.Contains("PotionAppear"));
        EndTheWait();
        Until<DailyFreePotionState>().Pass(6, frameSeconds: 0.2);
        Assert.Equal("CauldronMusic CauldronBubbling", Loops);
        Assert.DoesNotContain("FingerSnap", Sounds);
        Assert.Equal(["Witch", "DailyFreePotionBalloonPanel"], r.All<CauldronPanel>().Select(panel => panel.Name));
    }

    [AvaloniaTheory]
    [InlineData("Background Witch PreSummonDazzle MPAwardLabel")]
    [InlineData("Pouring MeritPointReward AwardSmoke")]
    public void The_show_goes_on_without_a_tile(string missing)
    {
        r.WithBrew(potions: 5);
        SpoilTiles(tiles => tiles.Elements().Where(tile => missing.Split(' ').Contains((string?)tile.Attribute("id"))).Remove());

        r.InKitchen().TellWitch("Pour");
        Until<ComeBackNonSpecializedState>();
        // The points arrive even when the tile that shows the reward is missing.
        Assert.Equal("2000 520", Purse);
        EndTheWait();
        r.TellWitch("Pour").TellWitch("Collect");
        Until<ComeBackAllDoneState>().UntilSaid("GUI_CAULDRON_ENJOY");
        // RemoveAll returns how many lines it took out, so this proves that the warnings came and
        // clears them from the log in one step.
        Assert.NotEqual(0, r.Lines.RemoveAll(line => line.Text.Contains("has no tile")));
    }

    [AvaloniaFact]
    public void A_picture_with_a_fault_in_it_is_passed_over_and_its_neighbours_stand()
    {
        r.WithBrew(potions: 5);
        SpoilTiles(tiles =>
        {
            // The empty Y cannot be read as a number. Each list of pictures gets such an entry,
            // and the pictures beside it must still load.
            foreach (var tile in tiles.Descendants("Assets").ToList())
                tile.Add(XElement.Parse("<ImageAsset><Name>Blot</Name><Y /></ImageAsset>"));
        });

        r.InKitchen().TellWitch("Pour");
        Until<ComeBackNonSpecializedState>();
        Assert.NotEqual(0, r.Lines.RemoveAll(line => line.Text.Contains("ImageAsset 'Blot' cannot be read")));
        Assert.False(File.Exists(Path.Combine(r.Machine.Config.AssetCacheDirectory, "XMLData/Cauldron.xml")), "It must be fetched anew.");
    }

    [AvaloniaFact]
    public void The_show_goes_on_when_no_movie_loads()
    {
        r.WithBrew(potions: 5);
        SpoilTiles(tiles => tiles.Descendants("LwfAsset").Elements("File").ToList().ForEach(file => file.Value = "lwf/lost/Movie"));
        // The pet's own movie is spoiled as well, because the prize below shows it outside the
        // tiles.
        r.Services.CustomizationService.GetPetData(1)!.PreviewFile = "lwf/lost/Fox";

        r.InKitchen().TellWitch("Pour");
        Until<ComeBackNonSpecializedState>().Click("BackButton").Settle();
        r.Awarded(new ProductItem(ItemType.Pet, 1, 1)).UntilSaid("GUI_CAULDRON_ENJOY");
        Assert.NotEqual(0, r.Lines.RemoveAll(line => line.Text.Contains("lwf/lost/")));
    }

    [AvaloniaTheory]
    [InlineData(1), InlineData(3), InlineData(6.5), InlineData(9)]
    public void Who_leaves_among_the_prizes_keeps_them_all(double seconds)
    {
        r.WithBrew(potions: 7, type: 4).InKitchen().TellWitch("Collect").Pass(seconds, frameSeconds: 0.1);
        LeaveAndReturn<WelcomeAllDoneState>();
        Assert.Empty(r.Pass(5, frameSeconds: 0.5).All<CauldronAwardDisplayController>());
        Assert.Equal("CauldronMusic", Loops);
        // The client's stock of scrolls must match the account, although the player left before
        // all the prizes had been shown.
        Assert.All(r.Services.UserService.Inventory[ItemType.Scroll],
            scroll => Assert.Equal(r.Account().CountOf(ItemType.Scroll, scroll.Key), scroll.Value));
    }

    [AvaloniaFact]
    public void Prizes_come_last_first_even_if_they_are_unknown_or_another_status_arrives()
    {
        // The show runs from the end of this list: the taunt, then the pet with an unknown id,
        // then the merit points.
        r.Awarded(new(ItemType.Currency, (int)CurrencyType.MeritPoints, 50),
            new(ItemType.Pet, 999, 1), new(ItemType.Taunt, 1, 1));
        r.UntilPrize().Hear(new CurrencyMultiplierMessage { TownPoints = 1, MeritPoints = 2 }).Account().Brew.IsCollected = true;
        r.Account().Brew.NextPotionAt = r.Clock.UtcNow.AddHours(20);
        // Asks for a status in the middle of the show. It reports the brew as collected, and the
        // remaining prizes must still be shown.
        r.Services.CauldronService.RequestCauldronStatus(isCooldownRequest: false);
        Assert.True(r.Sees(l10n("ITEM_25_1")) && !r.Sees("x 1"));
        r.UntilSaid("GUI_PRODUCT_TYPE_NAME_4").UntilSaid("GUI_CAULDRON_ENJOY");
        Assert.True(r.Sees("50 (x2)"));
        Assert.Single(r.All<CauldronAwardDisplayController>());
    }

    [AvaloniaFact]
    public void The_coin_tells_of_a_multiplier()
    {
        r.WithBrew(potions: 1).Hear(new CurrencyMultiplierMessage { TownPoints = 1, MeritPoints = 2 }).InKitchen().TellWitch("Pour");
        r.Until(() => r.Sees("merit points (x 2)"), frameSeconds: 0.2);
    }

    /// <summary>
    /// With an empty list of prizes the show must still reach the witch's parting words.
    /// </summary>
    [AvaloniaFact]
    public void A_brew_without_prizes_is_drained() => r.Awarded().UntilSaid("GUI_CAULDRON_ENJOY");

    [AvaloniaFact]
    public void A_cut_line_ends_the_show_and_the_next_login_goes_on_from_the_servers_count()
    {
        // By the time the fire sounds the order has reached the server, so the potion counts
        // although the line is cut during the show.
        r.WithBrew(potions: 0).InKitchen().TellWitch("Pour").Until(() => Loops.Contains("Fire"));
        r.Town.Backstage.CutLine(r.Account());
        r.UntilScene(Scene.Login);
        Assert.Equal("", Loops);
        // Loops leaves out voices from outside the kitchen, so this checks that other music has
        // taken over.
        Assert.Contains(r.Sound.Voices, voice => voice is { Loops: true, IsPlaying: true });
        Assert.IsType<ComeBackNonSpecializedState>(r.LogIn().Settle().InKitchen().KitchenState());
    }
}
