namespace Hollowmere.Bench;

/// <summary>The two programs of the window's benchmarks. The first look at either publishes both, each by itself.</summary>
static class Published
{
    static Published() =>
        (Game, EmptyWindow) = (Publish("src/Game", "Hollowmere"), Publish("bench/EmptyWindow", "Hollowmere.EmptyWindow"));

    public static string Game { get; }
    public static string EmptyWindow { get; }

    static string Publish(string project, string program)
    {
        var repository = Path.GetDirectoryName(ContentFolder.Find().Root)!;
        var name = Path.GetFileName(project);
        var folder = Path.Combine(repository, "artifacts", "shipped", name);
        Shell.Run("dotnet", "publish", Path.Combine(repository, project), "-v", "q", "-o", folder);
        return Path.Combine(folder, program);
    }
}
