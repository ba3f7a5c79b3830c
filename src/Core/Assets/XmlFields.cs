using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>Reads catalogues. An absent element gives "", 0 or false; a number that is none fails the load.</summary>
public static class XmlFields
{
    const float Farthest = 10_000;

    public static XElement RootNamed(this XDocument document, string name) => document.Root?.Name == name
        ? document.Root
        : throw new XmlException($"Expected a <{name}> document, but found <{document.Root?.Name}>.");

    public static XElement Required(this XElement parent, string name) =>
        parent.Element(name) ?? throw new XmlException($"<{parent.Name}> has no <{name}>.");

    public static string TextOf(this XElement parent, XName name) => (string?)parent.Element(name) ?? "";

    public static int IntOf(this XElement parent, XName name) => (int?)parent.Element(name) ?? 0;

    public static float FloatOf(this XElement parent, XName name, float otherwise = 0) =>
        Tame((float?)parent.Element(name) ?? otherwise);

    public static bool BoolOf(this XElement parent, XName name, bool otherwise = false) => (bool?)parent.Element(name) ?? otherwise;

    public static string AttributeText(this XElement element, XName name) => (string?)element.Attribute(name) ?? "";

    public static Vector2 PairOf(this XElement parent, XName x, XName y) => new(parent.FloatOf(x), parent.FloatOf(y));

    /// <summary>Two elements in design pixels, as a point in the world.</summary>
    public static Vector3 PlaceOf(this XElement parent, XName x, XName y, float depth = 0) =>
        new(SceneUtilities.WorldVectorFromDesignCoordinates(parent.FloatOf(x), parent.FloatOf(y)), depth);

    /// <summary>"NaN" and "INF" are numbers to the format, but whoever draws with them throws in every frame.</summary>
    public static float Tame(float number) => float.IsNaN(number) ? 0 : Math.Clamp(number, -Farthest, Farthest);
}
