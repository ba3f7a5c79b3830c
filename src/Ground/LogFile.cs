using System.Text;

namespace Hollowmere.Ground;

/// <summary>
/// Keeps a log's lines in a file that only its owner may read, since it can hold private chat. It never throws: what the disk does not
/// take is lost. A full file becomes the previous one, as at a start. Lines may come from any thread.
/// </summary>
public sealed class LogFile : IDisposable
{
    public const string Name = "Player.log", PreviousName = "Player-previous.log";

    readonly Lock turn = new();
    readonly string folder;
    readonly int mostBytes;
    FileStream? file;

    public LogFile(Log log, string folder, int mostBytes = 8 << 20)
    {
        (this.folder, this.mostBytes) = (folder, mostBytes);
        log.OnLine.Listen(line =>
        {
            if (log.IsEnabled) Write(line);
        });
    }

    /// <summary>Opens the file that takes the lines.</summary>
    public Func<string, FileStream> Create { get; init; } = PrivateFile.Create;

    public void Dispose()
    {
        lock (turn) file?.Dispose();
    }

    void Write(LogLine line)
    {
        var bytes = Encoding.UTF8.GetBytes(line + Environment.NewLine);
        lock (turn)
        {
            try
            {
                if (file is null || file.Position + bytes.Length > mostBytes) file = BeginAnew();
                file.Write(bytes, 0, Math.Min(bytes.Length, mostBytes));
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or ObjectDisposedException) { }
        }
    }

    FileStream BeginAnew()
    {
        file?.Dispose();
        file = null;
        var path = Path.Combine(folder, Name);
        // Another program may still be writing this file. It goes on doing so under the new name.
        try { File.Move(path, Path.Combine(folder, PreviousName), overwrite: true); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // There is none yet, or on Windows another window still writes the previous one: then the old lines give way.
        }
        return Create(path);
    }
}
