namespace Hollowmere.PracticeServer;

/// <summary>An account as its match sees it. It outlasts a cut line, and reaches whichever client is logged in.</summary>
sealed class Participant(Account account, Random random, MatchRecords matchRecords, Sharing sharing) : IParticipant
{
    readonly List<(ItemType Kind, int Id)> spent = [];
    bool isBooked, hasWon;
    List<int> achievements = [];

    /// <summary>The player has gone home or has no seat to come back to, so the match is booked without a results screen.</summary>
    public bool HasGone { get; set; }

    /// <summary>When the player last went home or lost the line, by the town's clock.</summary>
    public double WentAt { get; set; }

    public Account Account => account;
    public string AccountName { get; } = account.Name;
    public string UsualName => account.Selections.inGameName;
    public BotLines OwnLines => BotLines.For(account);
    public int? WishedRole => account.WishedRole;
    public bool HidesCustomizations => account.Settings.HideCustomizationsEnabled;

    public Outfit Outfit { get; } = new(
        account.Wears(ItemType.Character, random) ?? 0,
        account.Wears(ItemType.House, random) ?? 0,
        account.Wears(ItemType.Pet, random),
        account.Wears(ItemType.DeathAnimation, random) ?? 0);

    public IReadOnlyList<int> Scrolls { get; } =
        [.. account.Selections.scrolls.GroupBy(id => id).SelectMany(same => same.Take(account.CountOf(ItemType.Scroll, same.Key)))];

    public void Send(Server.BaseMessage message) => account.Send(message);

    public void SpendScroll(int roleId) => Spend(ItemType.Scroll, roleId);

    public bool SpendTaunt(int tauntId) => Spend(ItemType.Taunt, tauntId);

    /// <summary>
    /// Gives the player back the scrolls and taunts that were spent on a match which counts for nobody. For whoever has walked out, it has
    /// counted.
    /// </summary>
    public void TakeBackWhatWasSpent()
    {
        if (isBooked) return;
        foreach (var (kind, id) in spent) account.Give(kind, id);
        spent.Clear();
        InventoryAndSettings.SendBelongings(account);
    }

    public MatchReward Settle(GameMode mode, EndGameResult result, List<int> roles)
    {
        if (isBooked) return default;
        isBooked = true;
        hasWon = result == EndGameResult.Win;
        var earlier = account.Achievements.Count;
        // The results are to show what was really played, and their client adds this match by itself.
        if (!HasGone) MatchRecords.SendCounters(account, isCredited: false);
        var (ratingChange, meritPoints) = matchRecords.Book(account, mode, result, roles);
        if (HasGone) MatchRecords.SendCounters(account);
        achievements = account.Achievements[earlier..];
        return new(ratingChange, meritPoints);
    }

    public void InviteToShare(int winningGroup)
    {
        if (HasGone) return;
        if (hasWon) sharing.InviteForWin(account, winningGroup);
        if (achievements is [var first, ..]) sharing.InviteForAchievement(account, first);
    }

    /// <summary>Books that they walked out alive, in place of a result.</summary>
    public void Desert(GameMode mode)
    {
        if (!isBooked) matchRecords.BookLeaving(account, mode);
        isBooked = true;
    }

    /// <summary>The match does not count for this player, neither as left nor by its result.</summary>
    public void Excuse()
    {
        TakeBackWhatWasSpent();
        isBooked = true;
    }

    /// <summary>Whoever goes home before the roles are dealt keeps their scrolls.</summary>
    bool Spend(ItemType kind, int id)
    {
        var hadOne = !HasGone && account.Spend(kind, id);
        if (hadOne) spent.Add((kind, id));
        return hadOne;
    }
}
