using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Core.Tests;

/// <summary>Against a small catalogue of its own, so that changing a price breaks no test.</summary>
public sealed class PurchaseTests : IDisposable
{
    const string Shop = """
        <Shop>
          <Categories><Category type="1" /><Category type="4" /><Category type="7"><MaxQuantity>5</MaxQuantity></Category></Categories>
          <ShopPets>
            <Pet><id>0</id><PaidCurrency>1</PaidCurrency><PaidProductId>owned</PaidProductId></Pet>
            <Pet><id>7</id><PaidCurrency>300</PaidCurrency><PaidProductId>pet</PaidProductId>
              <FreeCurrency>501</FreeCurrency><FreeProductId>pet-for-merits</FreeProductId></Pet>
          </ShopPets>
          <ShopCharacters><Character><id>11</id></Character></ShopCharacters>
          <ShopHouses><House><id>9</id><IsPack>true</IsPack><PackId>1</PackId></House></ShopHouses>
          <ShopPacks><Pack><id>1</id><PaidCurrency>2000</PaidCurrency><PaidProductId>pack</PaidProductId></Pack></ShopPacks>
          <ShopScrolls><Scroll><id>50</id><FreeCurrency>10</FreeCurrency><FreeProductId>scroll</FreeProductId></Scroll></ShopScrolls>
          <ShopCurrencyItems>
            <ShopCurrencyItem><id>0</id><USDProductId>purse</USDProductId><PaidCurrencyValue>700</PaidCurrencyValue></ShopCurrencyItem>
          </ShopCurrencyItems>
          <ShopAccountItems><AccountItem><id>0</id><USDProductId>new-name</USDProductId></AccountItem></ShopAccountItems>
          <ShopPotions>
            <ShopPotion><id>2</id><PaidProductId>first-potion</PaidProductId></ShopPotion>
            <ShopPotion><id>3</id><PaidCurrency>100</PaidCurrency><PaidProductId>pet-potion</PaidProductId></ShopPotion>
          </ShopPotions>
          <EmptyShelves />
          <Promotions><Promotion>bargain</Promotion></Promotions>
        </Shop>
        """;

    readonly TemporaryFolder content = new();
    readonly TownRig rig;
    readonly ServiceRig ann;

    public PurchaseTests()
    {
        Directory.CreateDirectory(content["words"]);
        var emptyShelves = ItemKind.All.Where(kind => kind.IsSold && !Shop.Contains($"<{kind.ShopList}>"))
            .Select(kind => $"<{kind.ShopList} />");
        Write("Shop.xml", Shop.Replace("<EmptyShelves />", string.Concat(emptyShelves)));
        Write("Customization.xml", "<Customization />");
        Write("Promotions/Promotions.xml", "<Promotions><Promotion><id>4</id></Promotion></Promotions>");
        Write("Achievements.xml", "<Achievements><Achievement><id>8</id><counts>Won</counts><needs>2</needs></Achievement></Achievements>");
        Write("PlayerStatistics.xml", """
            <PlayerStatistics>
              <PlayerStatistic><id>5</id><counts>Played</counts></PlayerStatistic>
              <PlayerStatistic><id>6</id><role>1</role></PlayerStatistic>
            </PlayerStatistics>
            """);
        rig = new(TownRig.Quick with { Content = new(content.Path), ServesFiles = true, DataFolder = content["town"] });
        ann = rig.LogIn("Ann");

        void Write(string name, string text) => PrivateFile.Write(content[$"data/XMLData/{name}"], text);
    }

    Account Account => rig.AccountOf("Ann");

    public void Dispose()
    {
        rig.Dispose();
        content.Dispose();
    }

    [Theory]
    [InlineData("pet", 1, ResultCode.Eligible, 1700, 500, "[(Pet 7 1)]")]
    [InlineData("pack", 1, ResultCode.Eligible, 0, 500, "[(Pack 1 1) (House 9 1)]")]
    [InlineData("scroll", 5, ResultCode.Eligible, 2000, 450, "[(Scroll 50 1)]")]
    [InlineData("purse", 1, ResultCode.Eligible, 2700, 500, "[(Currency 1 700)]")]
    [InlineData("pet-for-merits", 1, ResultCode.InsufficientFunds, 2000, 500, "[]")]
    [InlineData("owned", 1, ResultCode.AlreadyOwned, 2000, 500, "[]")]
    [InlineData("scroll", 6, ResultCode.MaxQuantity, 2000, 500, "[]")]
    [InlineData("scroll", -9, ResultCode.MaxQuantity, 2000, 500, "[]")]
    [InlineData("bargain", 1, ResultCode.UnknownProduct, 2000, 500, "[]")]
    public void A_purchase_costs_its_price_or_nothing(
        string product, int quantity, ResultCode code, int townPoints, int merits, string items)
    {
        var result = Buy(product, quantity);

        Assert.Equal((code, townPoints, merits), (result.Code, Account.TownPoints, Account.MeritPoints));
        Assert.EndsWith(items, Frames.Values(result));
        Assert.All(result.Items.Where(item => item.Type != ItemType.Currency),
            item => Assert.Equal(quantity, Account.CountOf(item.Type, item.Id)));
    }

    [Fact]
    public void Once_the_player_hears_of_a_purchase_no_crash_can_undo_it()
    {
        Buy("pet");
        Assert.Contains("\"TownPoints\": 1700", File.ReadAllText(content["town/accounts.json"]));
    }

    [Fact]
    public void What_cannot_be_written_is_not_sold_and_the_player_hears_why()
    {
        // A folder of that name stops the writing as a full disk does, and also where everything is allowed.
        File.Delete(content["town/accounts.json"]);
        Directory.CreateDirectory(content["town/accounts.json"]);
        ann.Heard.Clear();

        Assert.Equal([ResultCode.NotAvailable, ResultCode.NotAvailable], [Buy("pet").Code, Buy(Cauldrons.FreePotion).Code]);
        ann.Network.SendMessage(new Client.PurchaseProductMessage($"purse{PracticeStore.ReceiptMark}1", 1));
        rig.Settle();

        Assert.Equal([typeof(Server.GeneralNotificationMessage), .. Enumerable.Repeat(typeof(Server.ProductPurchaseResultMessage), 2)],
            ann.Heard.Select(message => message.GetType()));
        Assert.Equal((2000, 500, false, 0), (Account.TownPoints, Account.MeritPoints, Account.Owns(ItemType.Pet, 7), Account.Brew.Potions));

        Directory.Delete(content["town/accounts.json"]);
        rig.Clock.Pass(6);
        Assert.Equal(AccountTrouble.None, rig.Town.Accounts.Trouble);
        Assert.Equal([ResultCode.Eligible, ResultCode.Eligible], [Buy("pet").Code, Buy($"purse{PracticeStore.ReceiptMark}1").Code]);
        Assert.Equal(1, rig.LogLines.RemoveAll(line => line.Level == LogLevel.Error));
    }

    [Fact]
    public void A_deed_that_fails_half_way_has_not_happened_and_nobody_has_heard_of_it()
    {
        ann.Heard.Clear();
        Assert.Throws<InvalidOperationException>(() => rig.Town.Accounts.Book(Account.Visitor!, () =>
        {
            Account.Receipts.Add("1");
            Purchases.Grant(Account, Purchases.Money(CurrencyType.TownPoints, 50));
            throw new InvalidOperationException();
        }));
        rig.Settle();
        Assert.Equal((2000, 0, 0), (Account.TownPoints, Account.Receipts.Count, ann.Heard.Count));
    }

    [Fact]
    public void A_new_name_must_be_bought_and_is_used_up()
    {
        NameChangeResultCode Rename(string name) => ann.Ask<Server.NameChangeResultMessage>(new Client.NameChangeMessage(name)).Result;
        rig.Town.Accounts.Open("Bob", "pw");
        Buy("new-name");

        Assert.Equal(NameChangeResultCode.NameUnavailable, Rename("bob"));
        Assert.Equal(NameChangeResultCode.Success, Rename("Nan"));
        Assert.Equal(NameChangeResultCode.DoesNotOwnNameChange, Rename("Ann"));
    }

    [Fact]
    public void A_spent_scroll_stays_in_the_pocket_and_moves_up_when_another_is_put_back()
    {
        Account.Give(ItemType.Scroll, 7);
        Wear(7, 1, 9);
        while (Account.Spend(ItemType.Scroll, 1)) { }
        Wear(1, 9, UserSelections.NO_SCROLL);
        Assert.Equal([1, 9, UserSelections.NO_SCROLL], Account.Selections.scrolls);
        Wear(9, UserSelections.NO_SCROLL, 1000);
        Assert.Equal([9, UserSelections.NO_SCROLL, UserSelections.NO_SCROLL], Account.Selections.scrolls);

        void Wear(params int[] scrolls)
        {
            ann.Network.SendMessage(new Client.SendCustomizationSettingsMessage(new() { scrolls = scrolls }));
            rig.Settle();
        }
    }

    [Fact]
    public void A_code_works_once()
    {
        RedeemResult Redeem(string code) => ann.Ask<Server.RedeemMessage>(new Client.RedeemCodeMessage(code)).Result;

        Assert.Equal([RedeemResult.Failed, RedeemResult.Success, RedeemResult.AlreadyUsed],
            [Redeem("x"), Redeem(" welcomeintoourhamlet"), Redeem("WELCOMEINTOOURHAMLET")]);
        Assert.Equal(2500, Account.TownPoints);
    }

    [Fact]
    public void A_brew_takes_seven_days_and_yields_its_prizes_once()
    {
        Server.CauldronStatusMessage Ask(Client.BaseMessage message) => ann.Ask<Server.CauldronStatusMessage>(message);
        Assert.Equal([2, 3], Ask(new Client.RequestCauldronStatusMessage()).AvailablePotions);
        Assert.Equal([ResultCode.Eligible, ResultCode.NotAvailable], [Buy("pet-potion").Code, Buy("first-potion").Code]);
        for (var day = 1; day <= 7; day++)
        {
            Assert.False(Ask(new Client.CauldronCompleteMessage()).IsCompleted);
            Assert.Equal([ResultCode.Eligible, ResultCode.NotAvailable], [Buy(Cauldrons.FreePotion).Code, Buy(Cauldrons.FreePotion).Code]);
            rig.Clock.Turn(86_400);
        }

        Assert.Equal([new(ItemType.Pet, 7, 1), new(ItemType.Scroll, 50, 3)], Ask(new Client.CauldronCompleteMessage()).Awards);
        Assert.Empty(Ask(new Client.CauldronCompleteMessage()).Awards);
        Assert.Equal(1900, Account.TownPoints);
        Assert.Equal(620, Account.MeritPoints);
        Assert.Equal(3, Account.CountOf(ItemType.Scroll, 50));
        rig.Clock.Turn(86_400);
        Assert.True(
            Ask(new Client.RequestCauldronStatusMessage()) is { CauldronType: 1, Progress: 0, IsCompleted: false, CooldownSeconds: 0 });
    }

    [Fact]
    public void A_finished_match_ends_the_wait_for_the_next_potion()
    {
        Assert.Equal(ItemType.Potion, Assert.Single(Buy(Cauldrons.FreePotion).Items).Type);
        Book(EndGameResult.Loss, role: 0);
        rig.Settle();
        Assert.Equal(0, ann.Services.CauldronService.CooldownTimeRemaining);
        Assert.Equal([ResultCode.Eligible, ResultCode.NotAvailable], [Buy(Cauldrons.FreePotion).Code, Buy(Cauldrons.FreePotion).Code]);
    }

    [Fact]
    public void A_moment_that_a_wrong_clock_has_noted_costs_no_potion_and_no_bonus()
    {
        Account.Brew.NextPotionAt = Account.LastBonusWin = rig.Clock.UtcNow.AddYears(1);
        Assert.Equal(ResultCode.Eligible, Buy(Cauldrons.FreePotion).Code);
        Book(EndGameResult.Win, role: 0);
        Assert.Equal(rig.Clock.UtcNow, Account.LastBonusWin);
    }

    [Fact]
    public void Whoever_has_played_is_made_an_offer_that_can_be_taken_once()
    {
        Book(EndGameResult.Loss, role: 0);
        var back = rig.LogIn("Ann");
        ResultCode Take() => back.Ask<Server.ProductPurchaseResultMessage>(new Client.PurchaseProductMessage("bargain", 1)).Result.Code;

        Assert.True(back.Last<Server.PresentPromotionMessage>() is { PromotionId: 4, ProductId: "bargain" });
        Assert.Equal([ResultCode.Eligible, ResultCode.AlreadyOwned], [Take(), Take()]);
        Assert.True(Account.Owns(ItemType.House, 9));
        Assert.Equal(2000, Account.TownPoints);
    }

    [Fact]
    public async Task Matches_count_towards_statistics_achievements_and_the_leaderboard()
    {
        rig.Town.Accounts.Open("Bob", "pw");
        foreach (var role in (int[])[0, 1, 1]) Book(EndGameResult.Win, role);
        rig.Settle();

        Assert.Equal([3, 2], ann.Ask<Server.PlayerStatisticsMessage>(new Client.RequestPlayerStatisticsMessage()).stats);
        Assert.Equal([8], Assert.Single(ann.Heard.OfType<Server.EarnedAchievementsMessage>()).achievements);
        using var http = new HttpClient(new HttpClientHandler { UseProxy = false });
        var board = ann.Services.LeaderboardService;
        board.Load(System.Xml.Linq.XDocument.Parse(
            await http.GetStringAsync(rig.Town.Profile.LeaderboardURL.Replace("%0%", "6").Replace("%1%", "1"))));
        Assert.Equal([new("2", "Ann", "1"), new("0", "Bob", "–")], board.GetLeaderboardStatistics());
    }

    void Book(EndGameResult result, int role) =>
        rig.Town.MatchRecords.Book(Account, rig.Town.Rules.GameModes[GameModeIds.Classic], result, role);

    ProductPurchaseResult Buy(string product, int quantity = 1) =>
        ann.Ask<Server.ProductPurchaseResultMessage>(new Client.PurchaseProductMessage(product, quantity)).Result;
}
