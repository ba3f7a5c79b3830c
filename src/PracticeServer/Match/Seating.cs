namespace Hollowmere.PracticeServer;

/// <summary>Seats humans and bots in a random order, and dresses the bots.</summary>
static class Seating
{
    const int Characters = 12, Houses = 5, Pets = 6, DeathAnimations = 8;

    public static List<Seat> Arrange(MatchSetup setup, Random random)
    {
        var count = Math.Max(setup.RoleList.Count, setup.Humans.Count);
        var humans = random.Shuffled(Enumerable.Range(0, count).Select(setup.Humans.ElementAtOrDefault));
        var botAccounts = new Queue<string>(setup.BotAccounts);
        var worn = setup.Humans.Select(human => human.Outfit.Character).ToList();
        var costumes = random.Shuffled(Enumerable.Range(0, Characters)).OrderBy(worn.Contains).ToList();
        var bots = 0;
        return [.. humans.Select((human, position) =>
            human is null ? Bot(position) : new(position, human.AccountName, human.Outfit) { Human = human })];

        Seat Bot(int position)
        {
            var outfit = new Outfit(costumes[bots++ % Characters], random.Next(Houses), random.Chance(0.4) ? random.Next(Pets) : null,
                random.Chance(0.4) ? 0 : random.Next(DeathAnimations));
            return new(position, botAccounts.TryDequeue(out var account) ? account : $"Bot{bots}", outfit);
        }
    }
}
