using System.Diagnostics;

namespace Hollowmere.Bench;

/// <param name="Share">Per cent of one core.</param>
/// <param name="Megabytes">The mean of one measurement a second.</param>
sealed record Load(string Scene, double Share, double PeakShare, double Megabytes)
{
    public override string ToString() => FormattableString.Invariant($"{Share:0.0} % of a core, peak {PeakShare:0} %, {Megabytes:0} MB");
}

/// <summary>Where on the stage to click, to go from the square into a view and back.</summary>
sealed record Door(string View, Point In, Point Out);

/// <summary>A player who goes from the gate into a match, and in each scene sits back and watches.</summary>
static class Evening
{
    const int StillSeconds = 25, LobbySeconds = 12, MatchSeconds = 180;

    /// <param name="doors">The views to go into and out of in the square, before the lobby.</param>
    public static List<Load> Spend(string program, List<Door> doors)
    {
        var folder = Directory.CreateTempSubdirectory("hollowmere-").FullName;
        using var screen = new VirtualScreen();
        // A first start fills the cache, which no later one has to.
        using (var first = new RunningGame(program, folder, screen))
        {
            first.LogIn("Oda");
            first.Quit();
        }
        File.Delete(Path.Combine(folder, "settings.json"));
        using var game = new RunningGame(program, folder, screen);
        game.Await("Login is on stage");
        // One unit of the stage is then one pixel.
        game.Use("search --name ^Hollowmere$ windowmove 0 0 windowsize 1280 720 mousemove 2 2");
        // The start's last errands take a few seconds, and in the square a newcomer is greeted with a friend request.
        List<Load> loads = [Watch(game.Process, "gate", StillSeconds, after: 15)];
        game.LogIn();
        loads.Add(Watch(game.Process, "square", StillSeconds, after: 40));

        foreach (var door in doors)
        {
            Click(door.In);
            game.Await($"View passed in: {door.View}");
            Click(door.Out);
        }
        for (var presses = 0; presses < 10 && game.Find("Creating lobby") is null; presses++) game.Use("key Return sleep 0.7");
        game.Await("Lobby is on stage");
        loads.Add(Watch(game.Process, "lobby", LobbySeconds));
        game.Await("PreGame is on stage");
        game.Await("All customization received");
        loads.Add(Watch(game.Process, "match", MatchSeconds));
        game.Quit();
        Directory.Delete(folder, recursive: true);
        return loads;

        void Click(Point onStage) => game.Use($"mousemove {onStage.X:0} {onStage.Y:0} click 1 sleep 2 mousemove 2 2");
    }

    static Load Watch(Process process, string scene, int seconds, int after = 0)
    {
        Thread.Sleep(TimeSpan.FromSeconds(after));
        var watch = Stopwatch.StartNew();
        var looks = Enumerable.Range(0, seconds + 1).Select(second =>
        {
            if (second > 0) Thread.Sleep(1000);
            process.Refresh();
            return (At: watch.Elapsed, Used: process.TotalProcessorTime, Bytes: process.WorkingSet64);
        }).ToList();
        return new(scene, Share(0, seconds), Enumerable.Range(0, seconds).Max(second => Share(second, second + 1)),
            looks.Average(look => look.Bytes) / (1 << 20));

        double Share(int from, int to) => 100 * ((looks[to].Used - looks[from].Used) / (looks[to].At - looks[from].At));
    }
}
