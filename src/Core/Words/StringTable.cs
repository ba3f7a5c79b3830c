using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The texts and chat styles of one language, by key. Of two entries with one key the first holds.</summary>
public sealed class StringTable
{
    public Dictionary<string, string> Texts { get; } = [];
    public Dictionary<string, string> Styles { get; } = [];
    public List<string> Warnings { get; } = [];

    public static StringTable Read(byte[] data)
    {
        if (data.Length == 0) throw new InvalidDataException("StringTable file is empty (Failed to download?)");
        var table = new StringTable();
        // An entry may be nothing but a space.
        foreach (var entry in ServedXml.Load(data, keepsSpace: true).RootNamed("StringTable").Elements("Entry"))
        {
            var key = (string?)entry.Attribute("key") ?? throw new XmlException($"The entry \"{entry.Value}\" has no key.");
            if (!table.Texts.TryAdd(key, entry.Value)) table.Warnings.Add($"Duplicate String Table Key \"{key}\"!");
            if (entry.AttributeText("style") is { Length: > 0 } style && !table.Styles.TryAdd(key, style))
                table.Warnings.Add($"Duplicate Style Table Key \"{key}\"!");
        }
        return table.Texts.Count > 0 ? table : throw new XmlException("The string table has no entries.");
    }
}
