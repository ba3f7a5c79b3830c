using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.ContentCheck;

/// <summary>Something to mend, written so that editors can jump to it.</summary>
public sealed record Finding(string File, int Line, string What)
{
    public override string ToString() => $"{File}:{Line}: {What}";
}

/// <summary>The files of the repository, by their paths from its root.</summary>
public sealed class Checkout(string root)
{
    readonly List<Finding> findings = [];

    public static Checkout This => new(Path.GetDirectoryName(ContentFolder.Find().Root)!);

    public List<Finding> Check()
    {
        findings.Clear();
        var mentions = Mention.AllIn(this).ToList();
        WordCheck.Run(this, mentions);
        FileCheck.Run(this, mentions);
        RulesCheck.Run(this);
        TuneCheck.Run(this);
        LicenceCheck.Run(this);
        return [.. findings.Distinct().OrderBy(finding => finding.File, StringComparer.Ordinal).ThenBy(finding => finding.Line)];
    }

    internal void Report(string file, int line, string what) => findings.Add(new(file, line, what));

    internal string PathOf(string name) => Path.Combine(root, name);

    internal IEnumerable<string> Files(string folder, string pattern = "*") => Directory.Exists(PathOf(folder))
        ? Directory.GetFiles(PathOf(folder), pattern, SearchOption.AllDirectories).Select(Relative).Order(StringComparer.Ordinal)
        : [];

    internal IEnumerable<string> Folders(string folder) =>
        Directory.GetDirectories(PathOf(folder)).Select(Relative).Order(StringComparer.Ordinal);

    /// <summary>
    /// Each element with its line; none, and a finding, if the file is no XML. What is written out for an <see cref="EachRole"/> has the
    /// line of the element before it.
    /// </summary>
    internal IEnumerable<(XElement Element, int Line)> Elements(string file)
    {
        try
        {
            var line = 1;
            List<(XElement, int)> elements = [];
            foreach (var element in EachRole.WriteOut(XElement.Load(PathOf(file), LoadOptions.SetLineInfo)).DescendantsAndSelf())
            {
                if (element is IXmlLineInfo info && info.HasLineInfo()) line = info.LineNumber;
                elements.Add((element, line));
            }
            return elements;
        }
        catch (Exception failure) when (failure is XmlException or FormatException)
        {
            Report(file, (failure as XmlException)?.LineNumber ?? 1, failure.Message);
            return [];
        }
    }

    string Relative(string path) => Path.GetRelativePath(root, path).Replace('\\', '/');
}
