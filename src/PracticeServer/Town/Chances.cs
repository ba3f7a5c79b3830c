namespace Hollowmere.PracticeServer;

static class Chances
{
    public static List<T> Shuffled<T>(this Random random, IEnumerable<T> items) => [.. items.OrderBy(_ => random.Next())];

    public static T? OneOf<T>(this Random random, IEnumerable<T> items) where T : class =>
        items.ToList() is { Count: > 0 } all ? all[random.Next(all.Count)] : null;

    public static bool Chance(this Random random, double share) => random.NextDouble() < share;

    public static double Between(this Random random, double least, double most) => least + random.NextDouble() * (most - least);
}
