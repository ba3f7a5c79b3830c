namespace Hollowmere.Ground;

/// <summary>Files that only their owner may read: settings, logs, keys, accounts.</summary>
public static class PrivateFile
{
    public static FileStream Create(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var options = new FileStreamOptions
        {
            Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.ReadWrite | FileShare.Delete, BufferSize = 0,
        };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }

    /// <summary>Replaces the file whole or not at all.</summary>
    public static void Write(string path, string text)
    {
        var draft = $"{path}.{Environment.ProcessId}.new";
        try
        {
            using (var writer = new StreamWriter(Create(draft))) writer.Write(text);
            Replace(draft, path);
        }
        finally { File.Delete(draft); }
    }

    /// <summary>Windows replaces no file that is being read, be it by a second window or a virus scanner. That soon passes.</summary>
    public static void Replace(string draft, string path)
    {
        for (var triesLeft = OperatingSystem.IsWindows() ? 10 : 0; ; Thread.Sleep(20))
        {
            try
            {
                File.Move(draft, path, overwrite: true);
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException && triesLeft-- > 0) { }
        }
    }

    /// <summary>A lock among programs, held until it is disposed. Null while another holds it.</summary>
    public static FileStream? Claim(string path)
    {
        try { return new(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None); }
        catch (IOException) when (File.Exists(path)) { return null; }
    }
}
