namespace Hollowmere.PracticeServer;

/// <summary>What the role list says to somebody who can count: how likely it is to hold yet another of a role.</summary>
sealed class RoomOnTheList(Village village)
{
    /// <summary>How many of the wicked can be expected to hide behind any one role.</summary>
    const double Liars = 0.12;

    readonly List<List<Role>> slots = Dealer.SlotsOf(village.Setup);
    readonly Dictionary<(int Claim, int Others), double> known = [];

    /// <summary>How likely it is that somebody lies who claims a role which so many others have or claim.</summary>
    public double OddsOfALie(int claim, int others)
    {
        if (others == 0) return 0;
        if (!known.TryGetValue((claim, others), out var odds))
        {
            odds = Liars / (Liars + Further(claim, others));
            known[(claim, others)] = odds;
        }
        return odds;
    }

    double Further(int claim, int others) => Dealer.IsUnique(village.Rules, claim) ? 0
        : slots.Select(choices => choices.Count(role => role.Id == claim) / (double)choices.Count).OrderDescending().Skip(others).Sum();
}
