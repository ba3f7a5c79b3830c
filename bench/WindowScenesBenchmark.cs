namespace Hollowmere.Bench;

/// <summary>
/// What gate, square, lobby and match take of a core and of memory, hands off, in real windows of two sizes with software drawing.
/// If HOLLOWMERE_AGAINST names the published program of commit c3aa30f, that plays at the same time, and is the yardstick.
/// </summary>
sealed class WindowScenesBenchmark : Benchmark
{
    static readonly PixelSize[] Sizes = [new(1280, 720), new(1920, 1080)];

    static readonly Dictionary<string, double> ProcessorAtMost = new() { ["gate"] = 1, ["square"] = 1, ["lobby"] = 0.6, ["match"] = 0.6 };

    public override IEnumerable<Figure> Run()
    {
        var (program, yardstick, doors) = (Published.Game, Environment.GetEnvironmentVariable("HOLLOWMERE_AGAINST"), FindDoors());
        var evenings = Sizes.Select(size =>
            (size, Ours: Begin(program, size, doors), Theirs: yardstick is null ? null : Begin(yardstick, size, []))).ToList();
        // All to their end, also if one fails, so that no program is left running.
        Task.WaitAll(evenings.SelectMany(evening => new[] { evening.Ours, evening.Theirs }).OfType<Task>());
        foreach (var (size, ours, theirs) in evenings)
        {
            foreach (var (index, load) in ours.Result.Index())
            {
                var where = $"the {load.Scene} at {size.Width} x {size.Height}";
                if (theirs?.Result[index] is not { } other)
                {
                    Console.WriteLine($"       {load}  {where}");
                    continue;
                }
                var detail = $"[{load} against {other}]";
                yield return new($"processor time of {where}", load.Share / other.Share, ProcessorAtMost[load.Scene], detail);
                if (load.Scene == "match") yield return new($"memory of {where}", load.Megabytes / other.Megabytes, 0.75);
            }
        }
    }

    static Task<List<Load>> Begin(string program, PixelSize size, List<Door> doors) =>
        Task.Factory.StartNew(() => Evening.Spend(program, size, doors), TaskCreationOptions.LongRunning);

    /// <summary>The modes are passed on the way to the lobby; the party, which has no door in the square, is left out.</summary>
    static List<Door> FindDoors()
    {
        using var r = new Rehearsal();
        r.LogIn().Settle();
        string[] views = ["Customization", "Shop", "RoleLibrary", "Achievements", "Statistics", "Cauldron"];
        return [.. views.Select(view => new Door(view, PlaceOf(view + "Button"), PlaceOf("BackButton")))];

        Point PlaceOf(string name) => r.PointAt(r.Find<Control>(name));
    }
}
