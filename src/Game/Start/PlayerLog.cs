using System.Runtime.InteropServices;

namespace Hollowmere.Game;

/// <summary>Where the program's log goes: all of it to the player's folder, and its errors to the console too.</summary>
static class PlayerLog
{
    public static LogFile Open(Log log, string folder)
    {
        log.OnLine.Listen(line =>
        {
            try
            {
                if (line.Level >= LogLevel.Error) Console.Error.WriteLine(line);
            }
            catch (IOException) { /* The console may be a file on the same full disk. */ }
        });
        return new(log, folder);
    }

    public static void WriteHeading(Log log, Clock clock) => log.OnLine.Raise(new(LogLevel.Log, $"""
        Current Date/Time: {clock.Now:F}
        Operating System: {RuntimeInformation.OSDescription} ({RuntimeInformation.OSArchitecture})
        Device Name: {Environment.MachineName}
        System Memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}
        Runtime: {RuntimeInformation.FrameworkDescription}
        """));
}
