namespace Hollowmere.Bench;

/// <summary>What gate, square, lobby and match take of a core and of memory, in a real window that the processor paints.</summary>
sealed class WindowScenesBenchmark : Benchmark
{
    /// <summary>Per cent of a core.</summary>
    static readonly Dictionary<string, double> ShareAtMost = new() { ["gate"] = 2, ["square"] = 2, ["lobby"] = 15, ["match"] = 15 };

    public override IEnumerable<Figure> Run()
    {
        foreach (var load in Evening.Spend(Published.Game, FindDoors()))
        {
            yield return new($"per cent of a core that the {load.Scene} takes", load.Share, ShareAtMost[load.Scene], $"[{load}]");
            if (load.Scene != "match") continue;
            yield return new("per cent of a core in the busiest second of the match", load.PeakShare, AtMost: 40);
            yield return new("megabytes of memory in the match", load.Megabytes, AtMost: 180);
        }
    }

    /// <summary>
    /// The views behind the square's buttons. The modes are not among them, since they are passed on the way to the lobby anyway.
    /// </summary>
    static List<Door> FindDoors()
    {
        using var r = new Rehearsal();
        var places = r.LogIn().Settle().Places();
        string[] views = ["Customization", "Shop", "RoleLibrary", "Achievements", "Statistics", "Cauldron"];
        return [.. views.Select(view => new Door(view, places[view + "Button"], places["BackButton"]))];
    }
}
