/*
 * Builds the seats of a match so that each one's index in the list is its position. The humans are
 * padded with nulls up to the seat count and shuffled, and each null becomes a bot. The costume
 * list starts with the humans' own and grows bot by bot, so each choice sees the earlier ones.
 */
using static Hollowmere.Core.Shop;

namespace Hollowmere.PracticeServer;

/// <summary>Seats humans and bots in a random order, and dresses the bots.</summary>
static class Seating
{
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
            costumes[position] = FreshCostume(setup.Catalogues.Wearable(CategoryType.Character), costumes, position, random);
            bots++;
            var outfit = new Outfit(
                costumes[position]!.Value, AnyOf(CategoryType.House), random.Chance(0.4) ? AnyOf(CategoryType.Pet) : null,
                random.Chance(0.4) ? 0 : AnyOf(CategoryType.DeathAnimation));
            // Bots with an account count too: with two accounts, the third bot is "Bot3".
            return new(position, botAccounts.TryDequeue(out var account) ? account : $"Bot{bots}", outfit);
        }

        int AnyOf(CategoryType kind)
        {
            var ids = setup.Catalogues.Wearable(kind);
            return ids[random.Next(ids.Count)];
        }
    }

    /// <summary>The least worn costume that nobody wears within two seats on the ring, if there is one.</summary>
    static int FreshCostume(List<int> characters, List<int?> costumes, int position, Random random)
    {
        // Adding twice the count keeps the remainder from going negative: of 15 seats, position 0
        // looks at 13, 14, 0, 1 and 2.
        var near = Enumerable.Range(-2, 5).Select(step => costumes[(position + step + 2 * costumes.Count) % costumes.Count]).ToList();
        // False sorts before true, so distance outranks rarity; the shuffle breaks ties.
        return random.Shuffled(characters).MinBy(costume => (near.Contains(costume), costumes.Count(worn => worn == costume)));
    }
}
