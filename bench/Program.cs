namespace Hollowmere.Bench;

/// <summary>dotnet run -c Release --project bench [-- words of the benchmarks' names]</summary>
static class Program
{
    static int Main(string[] names)
    {
        // As the game does, or memory that it gives back would be counted here.
        MemorySweeper.LimitFreedMemory();
        Headless.Start();
        var chosen = typeof(Program).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Benchmark)) && !type.IsAbstract)
            .Where(type => names.Length == 0 || names.Any(name => type.Name.Contains(name, StringComparison.OrdinalIgnoreCase)));
        var missed = 0;
        foreach (var type in chosen.OrderBy(type => type.Name))
        {
            foreach (var figure in ((Benchmark)Activator.CreateInstance(type)!).Run())
            {
                Console.WriteLine(figure);
                if (!figure.IsMet) missed++;
            }
        }
        return missed;
    }
}
