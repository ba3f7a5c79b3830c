namespace Hollowmere.Core;

/// <summary>What a redeemed code gives. The server only names the code's kind and an id, so the client has to know the rest.</summary>
public sealed record RedeemGift
{
    public const int TownPointsKind = 6, AchievementKind = 7;

    const int AccountItemKind = (int)ItemType.AccountItem;

    static readonly RedeemGift Nothing = new();
    static readonly RedeemGift Patron = new() { Achievements = [214] };
    static readonly RedeemGift Settler = Patron
        .With(ItemType.Pack, 1).With(ItemType.Character, 24).With(ItemType.House, 18).With(ItemType.Background, 9).With(ItemType.Pet, 16);
    static readonly RedeemGift Burgher = Settler.With(ItemType.Character, 24, 23).With(ItemType.Pet, 16, 10, 11);
    static readonly RedeemGift Founder = Burgher.With(ItemType.Pet, 16, 10, 11, 12, 13, 14, 15).With(ItemType.DeathAnimation, 4);
    static readonly RedeemGift Magnate = Founder.With(ItemType.Pet, 16, 10, 11, 12, 13, 14, 15, 0) with { TownPoints = 799999 };
    static readonly RedeemGift Latecomer = Patron.With(ItemType.Character, 43, 44, 45).With(ItemType.Pet, 34, 35).With(ItemType.House, 33);
    static readonly RedeemGift LateMagnate = Latecomer.With(ItemType.Pet, 34, 35, 0) with { TownPoints = 799999 };

    public IReadOnlyDictionary<ItemType, int[]> Items { get; private init; } = new Dictionary<ItemType, int[]>();
    public int[] Achievements { get; private init; } = [];
    public int CopiesOfEachScroll { get; private init; } = 30;
    public int? TownPoints { get; private init; }

    /// <summary>Whether screens that list belongings have anything to redraw.</summary>
    public static bool ShowsInInventory(int kind) => kind is not (TownPointsKind or AchievementKind or AccountItemKind);

    public static bool IsAccountItem(int kind) => kind == AccountItemKind;

    /// <summary>Null for a kind or an account item that this client does not know.</summary>
    public static RedeemGift? Of(int kind, int id) => kind switch
    {
        TownPointsKind => Nothing with { TownPoints = id },
        AchievementKind => Nothing with { Achievements = [id] },
        10 => Settler.With(ItemType.LobbyIcon, 2) with { TownPoints = 2760 },
        11 => Burgher.With(ItemType.LobbyIcon, 2, 3) with { TownPoints = 10000 },
        12 => Founder.With(ItemType.LobbyIcon, 2, 3, 4) with { TownPoints = 14400 },
        13 => Founder.With(ItemType.LobbyIcon, 2, 3, 4, 5) with { TownPoints = 99999 },
        14 => Magnate.With(ItemType.LobbyIcon, 2, 3, 4, 5, 6),
        15 => Magnate.With(ItemType.LobbyIcon, 2, 3, 4, 5, 6, 7),
        17 => Nothing.With(ItemType.Character, 33).With(ItemType.Scroll, [.. Enumerable.Range(0, 61)]),
        18 => Nothing.With(ItemType.Character, 37, 38).With(ItemType.Scroll, 62, 63),
        19 => Latecomer.With(ItemType.LobbyIcon, 2, 3, 10, 11).With(ItemType.Character, 44).With(ItemType.Pet, 35)
            with { TownPoints = 5600 },
        20 => Latecomer.With(ItemType.LobbyIcon, 2, 3, 4, 10, 11) with { TownPoints = 10000 },
        21 => LateMagnate.With(ItemType.LobbyIcon, 2, 3, 4, 5, 6, 10, 11),
        22 => LateMagnate.With(ItemType.LobbyIcon, 2, 3, 4, 5, 6, 7, 10, 11),
        AccountItemKind => id is 0 or 1 or 2 or 3 or 5 or 7 ? Nothing.With(ItemType.AccountItem, id) : null,
        25 => Nothing.With(ItemType.Character, 73).With(ItemType.Pet, 51) with { TownPoints = 7000 },
        26 or 27 => Nothing.With(ItemType.Character, 73, 74).With(ItemType.Pet, 51, 0) with { TownPoints = 799999 },
        // Any other kind is the number of an item type, and gives one thing of it.
        _ => ItemKind.Find((ItemType)kind) is { IsSold: true, Owned: not null }
            ? Nothing.With((ItemType)kind, id) with { CopiesOfEachScroll = 1 }
            : null,
    };

    public void AddTo(UserInventory inventory)
    {
        foreach (var (type, ids) in Items)
            foreach (var id in ids) inventory.Add(type, id, CopiesOfEachScroll);
    }

    /// <summary>The same gift, with these ids in place of its things of that type.</summary>
    RedeemGift With(ItemType type, params int[] ids) => this with { Items = new Dictionary<ItemType, int[]>(Items) { [type] = ids } };
}
