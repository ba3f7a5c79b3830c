namespace Hollowmere.Core;

/// <summary>What a redeemed code gives. The server only names the code's kind and an id, so the client has to know the rest.</summary>
public sealed record RedeemGift
{
    public const int TownPointsKind = 6, AchievementKind = 7;

    const int ScrollKind = 16, AccountItemKind = 23;

    static readonly RedeemGift Patron = new() { Achievements = [214] };
    static readonly RedeemGift Settler = Patron with { Packs = [1], Characters = [24], Houses = [18], Backgrounds = [9], Pets = [16] };
    static readonly RedeemGift Burgher = Settler with { Characters = [24, 23], Pets = [16, 10, 11] };
    static readonly RedeemGift Founder = Burgher with { Pets = [16, 10, 11, 12, 13, 14, 15], DeathAnimations = [4] };
    static readonly RedeemGift Latecomer = Patron with { Characters = [43, 44, 45], Pets = [34, 35], Houses = [33] };

    public int[] Characters { get; init; } = [];
    public int[] Houses { get; init; } = [];
    public int[] Backgrounds { get; init; } = [];
    public int[] Pets { get; init; } = [];
    public int[] Packs { get; init; } = [];
    public int[] LobbyIcons { get; init; } = [];
    public int[] DeathAnimations { get; init; } = [];
    public int[] AccountItems { get; init; } = [];
    public int[] Achievements { get; init; } = [];
    public int[] Scrolls { get; init; } = [];
    public int CopiesOfEachScroll { get; init; } = 30;
    public int? TownPoints { get; init; }

    /// <summary>Whether screens that list belongings have anything to redraw.</summary>
    public static bool ShowsInInventory(int kind) => kind is not (TownPointsKind or AchievementKind or AccountItemKind);

    public static bool IsAccountItem(int kind) => kind == AccountItemKind;

    /// <summary>Null for a kind or an account item that this client does not know.</summary>
    public static RedeemGift? Of(int kind, int id) => kind switch
    {
        1 => new() { Characters = [id] },
        2 => new() { Houses = [id] },
        3 => new() { Backgrounds = [id] },
        4 => new() { Pets = [id] },
        5 => new() { Packs = [id] },
        TownPointsKind => new() { TownPoints = id },
        AchievementKind => new() { Achievements = [id] },
        8 => new() { LobbyIcons = [id] },
        9 => new() { DeathAnimations = [id] },
        10 => Settler with { LobbyIcons = [2], TownPoints = 2760 },
        11 => Burgher with { LobbyIcons = [2, 3], TownPoints = 10000 },
        12 => Founder with { LobbyIcons = [2, 3, 4], TownPoints = 14400 },
        13 => Founder with { LobbyIcons = [2, 3, 4, 5], TownPoints = 99999 },
        14 => Founder with { LobbyIcons = [2, 3, 4, 5, 6], Pets = [.. Founder.Pets, 0], TownPoints = 799999 },
        15 => Founder with { LobbyIcons = [2, 3, 4, 5, 6, 7], Pets = [.. Founder.Pets, 0], TownPoints = 799999 },
        ScrollKind => new() { Scrolls = [id], CopiesOfEachScroll = 1 },
        17 => new() { Characters = [33], Scrolls = [.. Enumerable.Range(0, 61)] },
        18 => new() { Characters = [37, 38], Scrolls = [62, 63] },
        19 => Latecomer with { LobbyIcons = [2, 3, 10, 11], Characters = [44], Pets = [35], TownPoints = 5600 },
        20 => Latecomer with { LobbyIcons = [2, 3, 4, 10, 11], TownPoints = 10000 },
        21 => Latecomer with { LobbyIcons = [2, 3, 4, 5, 6, 10, 11], Pets = [34, 35, 0], TownPoints = 799999 },
        22 => Latecomer with { LobbyIcons = [2, 3, 4, 5, 6, 7, 10, 11], Pets = [34, 35, 0], TownPoints = 799999 },
        AccountItemKind when id is 0 or 1 or 2 or 3 or 5 or 7 => new() { AccountItems = [id] },
        25 => new() { Characters = [73], Pets = [51], TownPoints = 7000 },
        26 or 27 => new() { Characters = [73, 74], Pets = [51, 0], TownPoints = 799999 },
        _ => null,
    };

    public void AddTo(UserInventory inventory)
    {
        inventory.AddIfNotOwned(ItemType.Character, Characters);
        inventory.AddIfNotOwned(ItemType.House, Houses);
        inventory.AddIfNotOwned(ItemType.Background, Backgrounds);
        inventory.AddIfNotOwned(ItemType.Pet, Pets);
        inventory.AddIfNotOwned(ItemType.Pack, Packs);
        inventory.AddIfNotOwned(ItemType.LobbyIcon, LobbyIcons);
        inventory.AddIfNotOwned(ItemType.DeathAnimation, DeathAnimations);
        inventory.AddIfNotOwned(ItemType.AccountItem, AccountItems);
        foreach (var scroll in Scrolls) inventory.AddItem(ItemType.Scroll, scroll, CopiesOfEachScroll);
    }
}
