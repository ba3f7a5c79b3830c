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

    /// <summary>The toolkit does not tell which graphics device it draws with.</summary>
    public static void WriteHeading(Log log, Clock clock) => log.OnLine.Raise(new(LogLevel.Log, $"""
        Current Date/Time: {clock.Now:D} {clock.Now:T}
        Operating System Family: {Environment.OSVersion.Platform}
        Operating System: {RuntimeInformation.OSDescription} ({RuntimeInformation.OSArchitecture})
        Device Name: {Environment.MachineName}
        Device Model: {Environment.ProcessorCount} cores, {RuntimeInformation.ProcessArchitecture}
        Device Type: Desktop
        System Memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}
        Graphics Device Type: Skia
        Graphics Device Name: n/a
        Graphics Device Vendor: n/a
        Graphics Device Version: n/a
        Graphics Memory Size: n/a
        Runtime: {RuntimeInformation.FrameworkDescription}
        """));
}
