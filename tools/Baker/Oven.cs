namespace Hollowmere.Baker;

/// <summary>What every step works with: the sources, the wish for only some of them, and content/baked. Safe on many threads.</summary>
sealed class Oven(string contentFolder, string filter)
{
    int written, unchanged, failed;

    public bool HasFailed => failed > 0;
    public string Summary => $"{written} written, {unchanged} unchanged, {failed} failed.";

    /// <summary>The full path of a file or folder in content/.</summary>
    public string PathOf(string name) => Path.Combine(contentFolder, name);

    /// <summary>The files below a folder of content/, in order, named like "pictures/login/gate.svg".</summary>
    public IEnumerable<string> Sources(string folder, string pattern) =>
        Directory.EnumerateFiles(PathOf(folder), pattern, SearchOption.AllDirectories)
            .Select(path => Path.GetRelativePath(contentFolder, path).Replace('\\', '/'))
            .Order(StringComparer.Ordinal);

    public bool Wants(string name) => name.Contains(filter, StringComparison.OrdinalIgnoreCase);

    /// <summary>Bakes the wanted ones side by side. A broken source is named and does not stop the others.</summary>
    public void BakeEach(IEnumerable<string> names, Action<string> bake) => Parallel.ForEach(names.Where(Wants), name =>
    {
        try
        {
            bake(name);
        }
        catch (Exception fault)
        {
            Interlocked.Increment(ref failed);
            Console.Error.WriteLine($"{name}: {fault.Message}");
        }
    });

    /// <summary>Writes a file of content/baked, unless it holds these bytes already.</summary>
    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        var path = PathOf(Path.Combine("baked", name));
        if (File.Exists(path) && bytes.SequenceEqual(File.ReadAllBytes(path)))
        {
            Interlocked.Increment(ref unchanged);
            return;
        }

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
        Interlocked.Increment(ref written);
        Console.WriteLine($"{name} ({(bytes.Length + 1023) / 1024} KB)");
    }
}
