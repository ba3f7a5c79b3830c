namespace Hollowmere.Bench;

/// <summary>The two programs of the window's benchmarks. Each is published when it is first asked for.</summary>
static class Published
{
    /// <summary>HOLLOWMERE_PROGRAM names one that is published already.</summary>
    public static string Game => field ??= Environment.GetEnvironmentVariable("HOLLOWMERE_PROGRAM") ?? Publish("src/Game", "Hollowmere");

    public static string EmptyWindow => field ??= Publish("bench/EmptyWindow", "Hollowmere.EmptyWindow");

    static string Publish(string project, string program)
    {
        var repository = Path.GetDirectoryName(ContentFolder.Find().Root)!;
        var name = Path.GetFileName(project);
        var folder = Path.Combine(repository, "artifacts", "shipped", name);
        // Files that only an earlier program had would stay, and be weighed with this one.
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Shell.Run("dotnet", "publish", Path.Combine(repository, project), "-v", "q", "-o", folder);
        return Path.Combine(folder, program);
    }
}
