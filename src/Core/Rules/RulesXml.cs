/*
 * Reads attributes and child elements of the rules' XML as text, numbers and flags; optional
 * values pass through UnlessBlank first, and numbers end in Parse.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>The rules are read more strictly than catalogues: what is required fails the load, and a blank counts as absent.</summary>
static class RulesXml
{
    /// <summary>
    /// Only a missing attribute throws here; an empty one is returned as it is, and Number then
    /// fails on it in Parse.
    /// </summary>
    public static string Text(this XElement xml, string attribute) =>
        xml.Attribute(attribute)?.Value ?? throw new XmlException($"A <{xml.Name}> of the rules has no attribute {attribute}.");

    public static int Number(this XElement xml, string attribute) => Parse(xml.Text(attribute));

    public static string? OptionalText(this XElement xml, string attribute) => UnlessBlank(xml.Attribute(attribute)?.Value);

    public static int? OptionalNumber(this XElement xml, string attribute) => xml.OptionalText(attribute) is { } text ? Parse(text) : null;

    /// <summary>
    /// Absent or blank gives false; "True" is accepted, but "1" throws.
    /// </summary>
    public static bool Flag(this XElement xml, string attribute) => bool.Parse(xml.OptionalText(attribute) ?? "false");

    public static string? ChildText(this XElement xml, string name) => UnlessBlank(xml.Element(name)?.Value);

    /// <summary>
    /// A missing or blank child gives 0, while text such as "3x" still throws.
    /// </summary>
    public static int ChildNumber(this XElement xml, string name) => Parse(xml.ChildText(name) ?? "0");

    static string? UnlessBlank(string? text) => string.IsNullOrWhiteSpace(text) ? null : text;

    /// <summary>
    /// The invariant culture keeps the reading of a minus sign independent of the system's
    /// language.
    /// </summary>
    static int Parse(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
