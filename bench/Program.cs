namespace Hollowmere.Bench;

/// <summary>dotnet run -c Release --project bench [-- words of the benchmarks' names]</summary>
static class Program
{
    static int Main(string[] names)
    {
        // The game does so too. Otherwise memory that it gives back would be counted here.
        MemorySweeper.LimitFreedMemory();
        Headless.Start();
        var chosen = typeof(Program).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Benchmark)) && !type.IsAbstract)
            .Where(type => names.Length == 0 || names.Any(name => type.Name.Contains(name, StringComparison.OrdinalIgnoreCase)));
        var figures = new List<Figure>();
        foreach (var figure in chosen.OrderBy(type => type.Name).SelectMany(type => ((Benchmark)Activator.CreateInstance(type)!).Run()))
        {
            Console.WriteLine(figure);
            figures.Add(figure);
        }
        var missed = figures.FindAll(figure => !figure.IsMet);
        Console.WriteLine(missed.Count == 0
            ? $"All {figures.Count} figures are within their limits."
            : $"{missed.Count} of {figures.Count} figures missed their limits: {string.Join("; ", missed.Select(figure => figure.What))}.");
        return missed.Count;
    }
}
