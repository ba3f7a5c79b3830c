namespace Hollowmere.PracticeServer;

/// <summary>The few bots that have accounts, so that a player who is alone in town has somebody to befriend.</summary>
public sealed class Regulars
{
    const int SecondsUntilWelcome = 25;

    static readonly BotPersonality[] Personalities =
    [
        new("Marzipan", Played: 212, Won: 118) { NeverLeaves = true },
        new("Salamander", Played: 147, Won: 91),
        new("Oleander", Played: 88, Won: 40),
        new("Domino", Played: 31, Won: 12) { LacksVethra = true },
        new("Kobold7", Played: 64, Won: 19) { CountsItsVisits = true },
        new("Pumpernickel", Played: 305, Won: 149) { ShunsNewcomers = true },
    ];

    readonly TownBase town;
    readonly RegularThemes themes;
    readonly Random random;
    readonly List<Regular> all = [];

    internal Regulars(TownBase town, RegularThemes themes)
    {
        // They have random numbers of their own, so that their comings and goings do not change the matches.
        (this.town, this.themes, random) = (town, themes, new(town.Options.Seed));
        themes.Lobbies.FetchRegular = FetchForLobby;
        // They move in a moment later, because the town opens sooner without reading its accounts.
        if (town.Options.HasRegulars) town.Clock.After(Wait.EndOfFrame, MoveIn, town.Lifetime);
        town.OnArrived.Listen(visitor => town.Clock.After(SecondsUntilWelcome, () => Welcome(visitor), town.Lifetime));
    }

    public IReadOnlyList<Regular> All => all;

    /// <summary>
    /// Opens the accounts that they lack. One whose name a player has taken stays away; but a program that does not know regulars leaves
    /// their accounts without a mark, and nobody can log in to such a one.
    /// </summary>
    public void MoveIn()
    {
        if (all.Count > 0) return;
        foreach (var personality in Personalities)
        {
            var account = town.Accounts.All.FirstOrDefault(each => each.RegularName == personality.Name) ?? Open(personality);
            if (account is null) continue;
            account.RegularName = personality.Name;
            all.Add(new(town, themes, all, account, personality, random));
        }
    }

    /// <summary>The name of a regular who has nothing else to do, and is on the way to a lobby from now on.</summary>
    string? FetchForLobby()
    {
        if (random.OneOf(all.Where(regular => regular.IsFree)) is not { } willing) return null;
        themes.Activities.Set(willing.Account, ActivityStatus.InLobby);
        return willing.Account.Name;
    }

    Account? Open(BotPersonality personality)
    {
        var unmarked = town.Accounts.All.Where(each => each is { Password: null, FacebookId: null, SteamId: null, RegularName: null });
        if (unmarked.FirstOrDefault(each => personality.GoesBy(each.Name)) is { } itsOwn) return itsOwn;
        if (town.Accounts.Find(personality.Name) is not null) return null;
        var account = town.Accounts.Open(personality.Name);
        account.Matches.Played = personality.Played;
        account.Matches.Won = personality.Won;
        if (personality.LacksVethra) InventoryAndSettings.TakeVethra(account);
        for (var match = 0; match < personality.Played; match++)
        {
            var counts = account.MatchesAs(Abilities.Roles.ElementAt(random.Next(Abilities.Roles.Count())));
            counts.Played++;
            if (match < personality.Won) counts.Won++;
        }
        return account;
    }

    void Welcome(Visitor player)
    {
        if (player.IsLoggedIn && player.Account.Knows is { Friends: [], Askers: [] }) all.FirstOrDefault()?.Ask(player.Account);
    }
}
