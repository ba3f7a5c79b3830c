using System.Text;

namespace Hollowmere.Ground;

/// <summary>Files that only their owner may read: settings, logs, keys, accounts.</summary>
public static class PrivateFile
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>What Linux, macOS and (the last two) Windows say of a file that another program holds.</summary>
    static readonly int[] SharingViolations = [11, 35, 32, 33];

    public static FileStream Create(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var options = new FileStreamOptions
        {
            Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.ReadWrite | FileShare.Delete, BufferSize = 0,
        };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
        return new FileStream(path, options);
    }

    /// <summary>Replaces the file whole or not at all, even if the power fails.</summary>
    public static void Write(string path, string text)
    {
        var draft = $"{path}.{Environment.ProcessId}.new";
        try
        {
            using (var file = Create(draft))
            {
                file.Write(Encoding.UTF8.GetBytes(text));
                file.Flush(flushToDisk: true);
            }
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

    /// <summary>Keeps a file that cannot be understood, beside those that were kept before, and tells its new name.</summary>
    public static string PutAside(string path)
    {
        var aside = $"{path}.broken";
        for (var number = 2; File.Exists(aside); number++) aside = $"{path}.{number}.broken";
        File.Move(path, aside);
        return aside;
    }

    /// <summary>Throws a sentence that names the file, for a start that must not go on without it.</summary>
    /// <param name="contents">What it holds, as the beginning of that sentence.</param>
    public static void CheckReadable(string path, string contents)
    {
        try { File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete).Dispose(); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new IOException(
                $"{contents} cannot be read: make {path} your own file again, or move it away. ({failure.Message})", failure);
        }
    }

    /// <summary>Removes what programs that were killed while they wrote this file have left. A draft lasts less than a second.</summary>
    public static void RemoveOldDrafts(string path)
    {
        var folder = new DirectoryInfo(Path.GetDirectoryName(Path.GetFullPath(path))!);
        if (!folder.Exists) return;
        try
        {
            foreach (var draft in folder.GetFiles($"{Path.GetFileName(path)}.*.new"))
                if (DateTime.UtcNow - draft.LastWriteTimeUtc > TimeSpan.FromMinutes(1)) draft.Delete();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { /* They only take room. */ }
    }

    /// <summary>A lock among programs, held until it is disposed. Null while another holds it.</summary>
    public static FileStream? Claim(string path)
    {
        try
        {
            var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, Share = FileShare.None };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = OwnerOnly;
            return new(path, options);
        }
        catch (IOException failure) when (SharingViolations.Contains(failure.HResult & 0xFFFF)) { return null; }
    }
}
