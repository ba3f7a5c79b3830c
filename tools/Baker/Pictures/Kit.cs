using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Hollowmere.Baker;

/// <summary>The filters and shapes that all pictures share. Each icon is a shape too, called "icon-" and its name.</summary>
sealed partial class Kit
{
    public const string Folder = "pictures/kit";
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    readonly Dictionary<string, XElement> parts = [];

    public Kit(Oven oven)
    {
        foreach (var name in oven.Sources(Folder, "*.svg"))
            foreach (var part in XElement.Load(oven.PathOf(name)).Elements())
                Add(part, name);

        foreach (var name in oven.Sources("icons", "*.svg"))
        {
            var id = new XAttribute("id", "icon-" + Path.GetFileNameWithoutExtension(name));
            var icon = XElement.Load(oven.PathOf(name));
            Add(new XElement(Svg + "symbol", id, icon.Attribute("viewBox"), icon.Elements()), name);
        }
    }

    /// <summary>Copies in every part that the drawing refers to and does not define itself, and the parts of those.</summary>
    public void Complete(XElement drawing, Oven oven)
    {
        var borrowed = new XElement(Svg + "defs");
        drawing.AddFirst(borrowed);
        while (Missing(drawing) is { Count: > 0 } missing)
            foreach (var id in missing)
                borrowed.Add(new XElement(parts.GetValueOrDefault(id) ?? CastPhoto.Find(id, oven)
                    ?? throw new InvalidDataException($"The kit has no #{id}.")));
    }

    void Add(XElement part, string file)
    {
        if (part.Attribute("id")?.Value is not { } id || !parts.TryAdd(id, part))
            throw new InvalidDataException($"{file}: every part needs an id of its own, and this has none: {part}");
    }

    static List<string> Missing(XElement drawing)
    {
        var attributes = drawing.Descendants().Attributes().ToList();
        var wanted = attributes.Select(a => a.Name.LocalName == "href" && a.Value.StartsWith('#') ? a.Value[1..] : Url().Match(a.Value).Groups[1].Value);
        return [.. wanted.Where(id => id != "").Except(attributes.Where(a => a.Name == "id").Select(a => a.Value))];
    }

    [GeneratedRegex(@"url\(#([^)]+)\)")]
    private static partial Regex Url();
}
