using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.PracticeServer;

/// <summary>
/// The content folder as clients see it: data and baked files laid over each other, and one string table for each language.
/// </summary>
public sealed class ContentFolder(string root)
{
    static readonly string[] Served = ["data", "baked"];

    public string Root => root;

    /// <summary>The "content" beside the program, or in the nearest folder above it.</summary>
    public static ContentFolder Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content", "data"))) return new(Path.Combine(folder.FullName, "content"));
        throw new StartException("GUI_START_NO_CONTENT", AppContext.BaseDirectory);
    }

    /// <summary>Every file with a stamp that changes when the file does: size and time, so that nothing has to be read.</summary>
    public SortedDictionary<string, string> List()
    {
        SortedDictionary<string, string> stamps = new(StringComparer.Ordinal);
        // The rules are written into catalogues and words (EachRole), and come with the program.
        var rules = Digest(Encoding.UTF8.GetBytes(Shipped.Text(GameRulesService.FileName)));
        foreach (var folder in Served.Select(name => Path.Combine(root, name)))
            foreach (var file in FilesIn(folder, "*"))
            {
                var name = Path.GetRelativePath(folder, file.FullName).Replace('\\', '/');
                stamps.TryAdd(name, Stamp(file) + (file.Extension == ".xml" ? rules : ""));
            }
        foreach (var (name, folder) in StringTables())
        {
            var files = FilesIn(folder, "*.xml").Select(file => file.Name + Stamp(file));
            stamps[name] = Digest(Encoding.UTF8.GetBytes(rules + string.Concat(files)));
        }
        return stamps;
    }

    /// <summary>Null if there is no such file.</summary>
    public byte[]? Read(string name)
    {
        if (StringTables().TryGetValue(name, out var words)) return Stitch(words);
        var path = Served.Select(folder => Inside.Folder(Path.Combine(root, folder), name)).FirstOrDefault(File.Exists);
        if (path is null) return null;
        var bytes = File.ReadAllBytes(path);
        return bytes.AsSpan().IndexOf("<EachRole"u8) < 0 ? bytes
            : Encoding.UTF8.GetBytes(EachRole.WriteOut(XElement.Load(path)).ToString(SaveOptions.DisableFormatting));
    }

    /// <summary>FNV-1a: it only has to notice a change.</summary>
    internal static string Digest(byte[] bytes) =>
        $"{bytes.Aggregate(14695981039346656037, (hash, one) => (hash ^ one) * 1099511628211):x16}";

    static string Stamp(FileInfo file) => $"{file.Length:x}-{file.LastWriteTimeUtc.Ticks:x}";

    /// <summary>Without the "._menu.xml" and ".DS_Store" that macOS leaves in folders and archives.</summary>
    static IEnumerable<FileInfo> FilesIn(string folder, string pattern) => Directory.Exists(folder)
        ? new DirectoryInfo(folder).EnumerateFiles(pattern, new EnumerationOptions { RecurseSubdirectories = true })
            .Where(file => !file.Name.StartsWith('.'))
            .OrderBy(file => file.FullName, StringComparer.Ordinal)
        : [];

    Dictionary<string, string> StringTables() => Directory.GetDirectories(Path.Combine(root, "words"))
        .ToDictionary(folder => $"XMLData/StringTable.{Path.GetFileName(folder)}.xml");

    static byte[] Stitch(string folder) => Encoding.UTF8.GetBytes(
        new XElement("StringTable", FilesIn(folder, "*.xml").SelectMany(Entries)).ToString(SaveOptions.DisableFormatting));

    static IEnumerable<XElement> Entries(FileInfo file)
    {
        try { return EachRole.WriteOut(XElement.Load(file.FullName, LoadOptions.PreserveWhitespace)).Elements("Entry"); }
        catch (Exception failure) when (failure is XmlException or FormatException)
        {
            throw new InvalidDataException($"{file.FullName}: {failure.Message}");
        }
    }
}
