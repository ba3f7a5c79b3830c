using System.Runtime.InteropServices;

namespace Hollowmere.Game;

/// <summary>The log's file in the player's folder. It can hold private chat, so only its owner may read it.</summary>
static class PlayerLog
{
    public static void Open(Log log, string folder)
    {
        var path = Path.Combine(folder, "Player.log");
        // Also for a program that is still running: it goes on writing under the new name.
        if (File.Exists(path)) File.Move(path, Path.Combine(folder, "Player-previous.log"), overwrite: true);
        var file = TextWriter.Synchronized(new StreamWriter(PrivateFile.Create(path)) { AutoFlush = true });
        log.OnLine.Listen(line =>
        {
            file.WriteLine(line);
            if (line.Level >= LogLevel.Error) Console.Error.WriteLine(line);
        });
    }

    public static void WriteHeading(Log log, Clock clock) => log.OnLine.Raise(new(LogLevel.Log, $"""
        Current Date/Time: {clock.Now:F}
        Operating System: {RuntimeInformation.OSDescription} ({RuntimeInformation.OSArchitecture})
        Device Name: {Environment.MachineName}
        System Memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}
        Runtime: {RuntimeInformation.FrameworkDescription}
        """));
}
