using System.Text;

namespace Hollowmere.Ground;

/// <summary>Files that only their owner may read: settings, logs, keys, accounts, the cache.</summary>
public static class PrivateFile
{
    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>The error numbers of Linux, macOS and (the last two) Windows for a file that another program holds.</summary>
    static readonly int[] SharingViolations = [11, 35, 32, 33];

    /// <summary>Those for another user's folder, a full disk and one that may only be read; the last two are Windows's.</summary>
    static readonly int[] Refusals = [13, 28, 30, 112, 19];

    public static FileStream Create(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return Open(path, FileMode.Create, FileShare.ReadWrite | FileShare.Delete);
    }

    /// <summary>Replaces the file whole or not at all, even if the power fails.</summary>
    public static void Write(string path, string text) => Write(path, Encoding.UTF8.GetBytes(text), survivesPowerCuts: true);

    /// <summary>Replaces the file whole or not at all, even if the program ends meanwhile.</summary>
    /// <param name="survivesPowerCuts">
    /// Whether to wait until the disk has it. That takes time, and what can be fetched again does without.
    /// </param>
    public static void Write(string path, byte[] bytes, bool survivesPowerCuts)
    {
        var draft = $"{path}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.new";
        try
        {
            using (var file = Create(draft))
            {
                file.Write(bytes);
                if (survivesPowerCuts) file.Flush(flushToDisk: true);
            }
            Replace(draft, path);
            RemoveOldDrafts(path);
        }
        finally
        {
            // In a folder that could not be made, deleting the draft would fail too, and hide why.
            if (File.Exists(draft)) File.Delete(draft);
        }
    }

    /// <summary>Whether this came of a disk or a folder that takes no files, which only the player can change.</summary>
    public static bool IsRefusal(Exception? failure) => failure is not null && (failure is UnauthorizedAccessException
        || (failure is IOException && Refusals.Contains(failure.HResult & 0xFFFF)) || IsRefusal(failure.InnerException));

    /// <summary>Keeps a file that cannot be understood, beside those that were kept before, and tells its new name.</summary>
    public static string PutAside(string path)
    {
        var aside = $"{path}.broken";
        for (var number = 2; File.Exists(aside); number++) aside = $"{path}.{number}.broken";
        File.Move(path, aside);
        return aside;
    }

    /// <summary>Fails if the file is there and may not be read, for a start that must not go on without it.</summary>
    /// <exception cref="StartException"/>
    public static void CheckReadable(string path)
    {
        if (!Path.Exists(path)) return;
        try { File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete).Dispose(); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new StartException("GUI_START_UNREADABLE", path, failure);
        }
    }

    /// <summary>A lock among programs, held until it is disposed. Null while another holds it.</summary>
    public static FileStream? Claim(string path)
    {
        try { return Open(path, FileMode.OpenOrCreate, FileShare.None); }
        catch (IOException failure) when (SharingViolations.Contains(failure.HResult & 0xFFFF)) { return null; }
    }

    /// <summary>
    /// Whether a lock still lies where it was claimed. A folder that is moved or deleted takes it along, and then another program can claim
    /// the new folder's.
    /// </summary>
    public static bool IsInPlace(FileStream claim) => File.GetCreationTimeUtc(claim.SafeFileHandle) == File.GetCreationTimeUtc(claim.Name);

    /// <summary>What programs that were killed while they wrote this file have left. A draft lasts less than a second.</summary>
    static void RemoveOldDrafts(string path)
    {
        try
        {
            foreach (var draft in Directory.GetFiles(Path.GetDirectoryName(Path.GetFullPath(path))!, $"{Path.GetFileName(path)}.*.new"))
                if (DateTime.UtcNow - File.GetLastWriteTimeUtc(draft) > TimeSpan.FromSeconds(10)) File.Delete(draft);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { /* They only take room. */ }
    }

    static FileStream Open(string path, FileMode mode, FileShare share)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write, Share = share, BufferSize = 0 };
        if (OperatingSystem.IsWindows()) return new(path, options);
        options.UnixCreateMode = OwnerOnly;
        var file = new FileStream(path, options);
        try
        {
            // A file that is there already may have been made by a version that let everybody in.
            if (File.GetUnixFileMode(file.SafeFileHandle) != OwnerOnly) File.SetUnixFileMode(file.SafeFileHandle, OwnerOnly);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { /* A memory stick knows no owners. */ }
        return file;
    }

    /// <summary>Windows replaces no file that is being read, be it by a second window or a virus scanner. That soon passes.</summary>
    static void Replace(string draft, string path)
    {
        const int MostTries = 10;
        for (var tries = 1; ; tries++)
        {
            try
            {
                File.Move(draft, path, overwrite: true);
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                if (!OperatingSystem.IsWindows() || tries == MostTries) throw;
                Thread.Sleep(20);
            }
        }
    }
}
