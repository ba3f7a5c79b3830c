namespace Hollowmere.PracticeServer;

/// <summary>The wordings of one topic. None comes again before all have been used, nor soon after.</summary>
sealed class Wordings(Random random, IEnumerable<string> lines)
{
    List<string> order = random.Shuffled(lines);
    int used;

    public bool AreUsedUp => used == order.Count;

    public string Next()
    {
        if (AreUsedUp)
        {
            var half = order.Count / 2;
            order = [.. random.Shuffled(order.Take(half)), .. random.Shuffled(order.Skip(half))];
            used = 0;
        }
        return order[used++];
    }
}
