using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>
/// Reads XML that a server has sent. It refuses a DTD, and nesting far deeper than ours: that takes time that grows with the square of
/// the depth, and whoever gathers an element's text does so by recursion.
/// </summary>
public sealed class ServedXml : XmlTextReader
{
    const int DeepestNesting = 32;

    ServedXml(Stream file) : base(file) { }

    ServedXml(TextReader text) : base(text) { }

    /// <param name="keepsSpace">Whether space between two tags is kept even if there is nothing else.</param>
    public static XDocument Load(byte[] file, bool keepsSpace = false) => Load(new ServedXml(new MemoryStream(file)), keepsSpace);

    public static XDocument Parse(string text) => Load(new ServedXml(new StringReader(text)), keepsSpace: false);

    public override bool Read()
    {
        if (!base.Read()) return false;
        if (Depth > DeepestNesting) throw new XmlException($"The file is nested more than {DeepestNesting} deep.");
        return true;
    }

    static XDocument Load(ServedXml reader, bool keepsSpace)
    {
        reader.DtdProcessing = DtdProcessing.Prohibit;
        reader.Normalization = true;
        reader.WhitespaceHandling = keepsSpace ? WhitespaceHandling.All : WhitespaceHandling.Significant;
        return XDocument.Load(reader);
    }
}
