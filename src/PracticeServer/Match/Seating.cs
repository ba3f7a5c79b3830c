namespace Hollowmere.PracticeServer;

/// <summary>Seats humans and bots in a random order, and dresses the bots.</summary>
static class Seating
{
    const int Characters = 15, Houses = 5, Pets = 6, DeathAnimations = 8;

    public static List<Seat> Arrange(MatchSetup setup, Random random)
    {
        var count = Math.Max(setup.RoleList.Count, setup.Humans.Count);
        var humans = random.Shuffled(Enumerable.Range(0, count).Select(setup.Humans.ElementAtOrDefault));
        var botAccounts = new Queue<string>(setup.BotAccounts);
        var costumes = humans.ConvertAll(human => human?.Outfit.Character);
        var bots = 0;
        return [.. humans.Select((human, position) =>
            human is null ? Bot(position) : new(position, human.AccountName, human.Outfit) { Human = human })];

        Seat Bot(int position)
        {
            costumes[position] = FreshCostume(costumes, position, random);
            bots++;
            var outfit = new Outfit(costumes[position]!.Value, random.Next(Houses), random.Chance(0.4) ? random.Next(Pets) : null,
                random.Chance(0.4) ? 0 : random.Next(DeathAnimations));
            return new(position, botAccounts.TryDequeue(out var account) ? account : $"Bot{bots}", outfit);
        }
    }

    public static bool IsWoman(int character) => character is 3 or 4 or 5 or 6 or 8 or 11 or 12 or 14;

    /// <summary>One of the least worn, and none that is worn within two seats on the ring.</summary>
    static int FreshCostume(List<int?> costumes, int position, Random random)
    {
        var near = Enumerable.Range(-2, 5).Select(step => costumes[(position + step + 2 * costumes.Count) % costumes.Count]).ToList();
        return random.Shuffled(Enumerable.Range(0, Characters))
            .MinBy(costume => (near.Contains(costume), costumes.Count(worn => worn == costume)));
    }
}
