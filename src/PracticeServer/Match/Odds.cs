namespace Hollowmere.PracticeServer;

/// <summary>Everybody's chance of each role, found by letting the dealer deal many times on trial.</summary>
sealed class Odds
{
    const int Trials = 400, AllLots = 1000;

    readonly Village village;
    readonly IReadOnlyDictionary<Seat, int> wishes;
    readonly List<Dictionary<Seat, Role>> deals;

    public Odds(Village village, Dealer dealer, IReadOnlyDictionary<Seat, int> wishes)
    {
        (this.village, this.wishes) = (village, wishes);
        var random = new Random(village.Random.Next());
        deals = [.. Enumerable.Range(0, Trials).Select(_ => dealer.Draw(wishes, random))];
    }

    public List<RoleLotInfo> Of(Seat seat)
    {
        // Those who bring the same scrolls have the same chances, and counting them all makes the figures steadier.
        var alike = village.Seats.Where(other => other == seat || (!wishes.ContainsKey(seat) && !wishes.ContainsKey(other)
            && ScrollsOf(other).SequenceEqual(ScrollsOf(seat)))).ToList();
        var times = deals.SelectMany(deal => alike.Select(other => deal[other].Id)).CountBy(id => id).ToDictionary();
        return [.. village.PossibleRoles.Union(times.Keys).Order().Select(id =>
            new RoleLotInfo(id, AllLots, (int)Math.Round((double)AllLots * times.GetValueOrDefault(id) / (Trials * alike.Count))))];
    }

    static IEnumerable<int> ScrollsOf(Seat seat) => (seat.Human?.Scrolls ?? []).Order();
}
