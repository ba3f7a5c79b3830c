using System.Text.Json.Serialization;

namespace Hollowmere.PracticeServer;

/// <summary>
/// All that the town remembers of a player. Whatever is added here and can be set is saved with the rest, by itself. It must be "set", not
/// "init": only then does an account from an older file start with the value that stands here.
/// </summary>
public sealed class Account
{
    /// <summary>The account item that opens the expansion.</summary>
    public const int VethraItem = 2;

    public int Id { get; set; }
    public string Name { get; set; } = "";
    public PasswordHash? Password { get; set; }
    public string? FacebookId { get; set; }
    public string? SteamId { get; set; }
    public DateTime SuspendedUntil { get; set; }
    public int Suspensions { get; set; }
    public bool IsBanned { get; set; }
    public bool MustChangeName { get; set; }
    public bool MustChangePassword { get; set; }

    /// <summary>For a bot's account, the name under which it first came to town.</summary>
    public string? RegularName { get; set; }

    public AccountSettings Settings { get; set; } = new() { UILanguage = 1 };
    public UserSelections Selections { get; set; } = new();

    public int TownPoints { get; set; }
    public int MeritPoints { get; set; }

    /// <summary>How many of each id, by kind.</summary>
    public Dictionary<ItemType, Dictionary<int, int>> Belongings { get; set; } = [];

    public AccountCauldron Brew { get; set; } = new();
    public HashSet<string> RedeemedCodes { get; set; } = [];
    public HashSet<string> Receipts { get; set; } = [];
    public bool HasSeenAnOffer { get; set; }
    public int FriendsReferred { get; set; }

    public List<int> Achievements { get; set; } = [];
    public MatchCounts Matches { get; set; } = new();

    /// <summary>Whether this player must play the games that Ranked asks for. All others are credited with them.</summary>
    public bool EarnsRanked { get; set; }

    public DateTime LastBonusWin { get; set; }

    /// <summary>The matches that count for each role, by its id.</summary>
    public Dictionary<int, MatchCounts> MatchesByRole { get; set; } = [];

    /// <summary>By the id of a game mode.</summary>
    public Dictionary<int, RankedInformation> Ranks { get; set; } = [];

    public AccountFriends Knows { get; set; } = new();
    public AccountReferrals Referrals { get; set; } = new();

    /// <summary>The role that the next deal gives this player for certain.</summary>
    [JsonIgnore]
    public int? WishedRole { get; set; }

    /// <summary>
    /// The language of the lobbies into which the player is put: the one chosen for that, or else the one that they read.
    /// </summary>
    [JsonIgnore]
    public int TownLanguage => Settings.QueueLanguage > 0 ? Settings.QueueLanguage : Settings.UILanguage;

    [JsonIgnore]
    public bool BuysForNothing { get; set; }

    [JsonIgnore]
    public bool OwnsVethra => Owns(ItemType.AccountItem, VethraItem);

    /// <summary>The account's connection, while it has one.</summary>
    [JsonIgnore]
    public Visitor? Visitor { get; internal set; }

    [JsonIgnore]
    public bool IsInTown => Visitor is { IsGone: false };

    /// <summary>Reaches the player if they are here, in as clean a language as they have asked for.</summary>
    public void Send(Server.BaseMessage message) => Visitor?.Send(ChatFilter.For(this, message));

    /// <summary>The tally of a role; it begins with the first match.</summary>
    public MatchCounts MatchesAs(int roleId) => MatchesByRole.TryGetValue(roleId, out var counts) ? counts : MatchesByRole[roleId] = new();

    public int CountOf(ItemType kind, int id) => Belongings.GetValueOrDefault(kind)?.GetValueOrDefault(id) ?? 0;

    public bool Owns(ItemType kind, int id) => CountOf(kind, id) > 0;

    public bool MayPlay(GameMode mode) => mode.PermissionLevel != PermissionLevel.Vethra || OwnsVethra;

    /// <summary>What the choice of a kind stands for this time: itself, any that is owned, or nothing.</summary>
    public int? Wears(ItemType kind, Random random)
    {
        var choice = ItemKind.Of(kind).Choice!(Selections);
        return choice == UserSelections.RANDOM_SELECTION && Belongings.GetValueOrDefault(kind) is { Count: > 0 } owned
            ? owned.Keys.ElementAt(random.Next(owned.Count))
            : choice >= 0 ? choice : null;
    }

    public void Earn(CurrencyType currency, int amount)
    {
        if (currency == CurrencyType.MeritPoints)
        {
            MeritPoints = Filled(MeritPoints);
            Send(new Server.UpdateMeritPointsMessage { MeritPoints = MeritPoints });
        }
        else
        {
            TownPoints = Filled(TownPoints);
            Send(new Server.UpdateTownPointsMessage { TownPoints = TownPoints });
        }

        int Filled(int purse) => (int)Math.Min((long)purse + amount, int.MaxValue);
    }

    public void Give(ItemType kind, int id, int count = 1)
    {
        if (!Belongings.TryGetValue(kind, out var owned)) Belongings[kind] = owned = [];
        owned[id] = ItemKind.Of(kind).IsCounted ? CountOf(kind, id) + count : 1;
    }

    /// <summary>Uses one up; false if there is none. The caller tells the client.</summary>
    public bool Spend(ItemType kind, int id)
    {
        if (!Owns(kind, id)) return false;
        if (--Belongings[kind][id] == 0) Belongings[kind].Remove(id);
        return true;
    }
}

public sealed class MatchCounts
{
    public int Played, Won, Drawn, Left;
}
