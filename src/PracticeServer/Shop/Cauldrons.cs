namespace Hollowmere.PracticeServer;

/// <summary>
/// The cauldron: one free potion a day or after each match, seven to a brew. A plain brew yields scrolls and a trinket. The shop's paid
/// potions make the brews 2, 3 and so on, in the shop's order, and each of those yields a prize of its own in place of the trinket.
/// </summary>
public sealed class Cauldrons
{
    public const string FreePotion = "12600200";

    const int PotionsInABrew = 7, MeritsForAPotion = 20, MeritsInsteadOfAPrize = 150, ScrollsInAPrize = 3, ScrollsThatArePaidFor = 10;

    static readonly ItemKind[] PrizeKinds = [ItemKind.Of(ItemType.Character), ItemKind.Of(ItemType.Pet), ItemKind.Of(ItemType.Scroll)];

    /// <summary>All other kinds of things that can be bought to be worn or used up.</summary>
    static readonly ItemKind[] Trinkets =
        [.. ItemKind.All.Where(kind => kind is { IsSold: true } and ({ IsCounted: true } or { Choice: not null })).Except(PrizeKinds)];

    readonly TownBase town;
    readonly MatchRecords matchRecords;

    internal Cauldrons(TownBase town, MatchRecords matchRecords)
    {
        (this.town, this.matchRecords) = (town, matchRecords);
        matchRecords.OnBooked.Listen(EndWait);
        town.On<Client.RequestCauldronStatusMessage>((visitor, _) => Report(visitor.Account));
        town.On<Client.CauldronCompleteMessage>((visitor, _) => Collect(visitor.Account));
    }

    List<int> PaidPotions => [.. town.Catalogues.Shop.Items[Shop.CategoryType.Potion].Values
        .Where(potion => potion.FreeProductId != FreePotion && potion.PaidProductId != FreePotion).Select(potion => potion.id)];

    /// <summary>The paid potions that the account's brew can take now, and whose prize can still be won.</summary>
    internal List<int> PotionsFor(Account account) => BrewOf(account) is { Type: AccountCauldron.Plain, IsCollected: false }
        ? [.. PaidPotions.Where((_, index) => LeftToWin(account, PrizeOf(index)).Count > 0)]
        : [];

    internal bool PourFreePotion(Account account)
    {
        var cauldron = BrewOf(account);
        var isDue = cauldron.Potions < PotionsInABrew && SecondsUntilPotion(cauldron) == 0;
        if (isDue)
        {
            cauldron.Potions++;
            cauldron.NextPotionAt = town.Clock.UtcNow + town.Options.TimeBetweenPotions;
        }
        Report(account, isDue && cauldron.Potions < PotionsInABrew ? [Purchases.Money(CurrencyType.MeritPoints, MeritsForAPotion)] : []);
        return isDue;
    }

    /// <summary>Ends the wait for the next potion. Whoever has left a match may be home before it is over, and is told there.</summary>
    internal void EndWait(Account account)
    {
        account.Brew.NextPotionAt = town.Clock.UtcNow;
        Report(account);
    }

    internal void Specialise(Account account, int potionId)
    {
        BrewOf(account).Type = AccountCauldron.Plain + 1 + PaidPotions.IndexOf(potionId);
        Report(account);
    }

    void Collect(Account account)
    {
        var cauldron = BrewOf(account);
        var isReady = cauldron is { Potions: PotionsInABrew, IsCollected: false };
        if (isReady)
        {
            cauldron.IsCollected = true;
            cauldron.NextPotionAt = town.Clock.UtcNow + town.Options.TimeBetweenPotions;
        }
        Report(account, isReady ? [.. Prizes(account, cauldron)] : []);
    }

    IEnumerable<ProductItem> Prizes(Account account, AccountCauldron cauldron)
    {
        yield return cauldron.Type == AccountCauldron.Plain
            ? Draw(account, Trinkets[town.Random.Next(Trinkets.Length)])
            : Draw(account, PrizeOf(cauldron.Type - AccountCauldron.Plain - 1), ScrollsThatArePaidFor);
        yield return Draw(account, ItemKind.Of(ItemType.Scroll));
    }

    /// <param name="paidPotion">Its place among <see cref="PaidPotions"/>.</param>
    static ItemKind PrizeOf(int paidPotion) => PrizeKinds[paidPotion % PrizeKinds.Length];

    List<int> LeftToWin(Account account, ItemKind kind) => [.. town.Catalogues.Shop.Items[kind.Shelf].Values
        .Where(ware => ware.ReferralsNeeded <= 0 && (kind.IsCounted || !account.Owns(kind.Type, ware.id))).Select(ware => ware.id)];

    /// <param name="count">How many of it, if its kind is used up one by one.</param>
    ProductItem Draw(Account account, ItemKind kind, int count = ScrollsInAPrize)
    {
        var ids = LeftToWin(account, kind);
        if (ids.Count == 0) return Purchases.Money(CurrencyType.MeritPoints, MeritsInsteadOfAPrize);
        return new(kind.Type, ids[town.Random.Next(ids.Count)], kind.IsCounted ? count : 1);
    }

    /// <summary>
    /// How long until the next potion. A moment further ahead than any wait was noted by a clock that was wrong, and counts as past.
    /// </summary>
    int SecondsUntilPotion(AccountCauldron cauldron)
    {
        var wait = cauldron.NextPotionAt - town.Clock.UtcNow;
        return wait > town.Options.TimeBetweenPotions ? 0 : (int)Math.Ceiling(Math.Max(0, wait.TotalSeconds));
    }

    /// <summary>Once the last brew is collected and its wait is over, a new one begins.</summary>
    AccountCauldron BrewOf(Account account)
    {
        if (account.Brew.IsCollected && SecondsUntilPotion(account.Brew) == 0) account.Brew = new();
        return account.Brew;
    }

    /// <summary>
    /// The client adds the awards of every status to its belongings, so each award is in one status only. Merit points are told plain, and
    /// shown with the multiplier beside them.
    /// </summary>
    void Report(Account account, params List<ProductItem> awards)
    {
        foreach (var award in awards)
        {
            var isMerits = award is { Type: ItemType.Currency, Id: (int)CurrencyType.MeritPoints };
            Purchases.Grant(account, isMerits ? award with { Quantity = award.Quantity * matchRecords.MeritMultiplier } : award);
        }
        var cauldron = BrewOf(account);
        account.Send(new Server.CauldronStatusMessage
        {
            CauldronType = cauldron.Type, Progress = cauldron.Potions, ProgressTarget = PotionsInABrew, IsCompleted = cauldron.IsCollected,
            CooldownSeconds = SecondsUntilPotion(cauldron),
            AvailablePotions = PotionsFor(account), Awards = awards,
        });
    }
}
