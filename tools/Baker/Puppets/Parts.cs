/*
 * Finds drawings by id and turns them into Lottie shapes. Cut flattens the parts with Pieces,
 * which follows each "use" into another part and gathers scale and place on the way; then Paint
 * gives every piece its colour and Shapes its geometry. MovieWriter calls Find for the art of a
 * joint and hands the result to Cut.
 */
using System.Text.Json.Nodes;
using System.Xml.Linq;
using SkiaSharp;
using static Hollowmere.Baker.Lottie;

namespace Hollowmere.Baker;

/// <summary>The drawings of content/puppets/parts, cut from a costume's colours.</summary>
sealed class Parts(IEnumerable<XElement> drawings)
{
    /// <summary>
    /// Ids must be unique across all the drawings, or this throws.
    /// </summary>
    readonly Dictionary<string, XElement> byId = drawings.ToDictionary(part => (string)part.Attribute("id")!);

    /// <summary>The parts of a list of names. A name that ends in "?" need not exist.</summary>
    public List<XElement> Find(string? names, Costume costume) =>
        [.. costume.Fill(names).Where(name => !name.EndsWith('?') || byId.ContainsKey(name[..^1])).Select(name => Find(name.TrimEnd('?')))];

    /// <summary>Lottie's shapes for some parts: the topmost first, and neighbours of one paint in one group.</summary>
    public JsonArray Cut(IEnumerable<XElement> parts, Costume costume)
    {
        var groups = new List<(JsonObject Paint, List<JsonNode> Shapes)>();
        foreach (var (piece, place) in parts.SelectMany(part => Pieces(part, SKMatrix.Identity)))
        {
            // Pieces builds a place from even scales and shifts alone, so ScaleX is the scale in
            // every direction and fits the width of a line.
            var paint = Paint(piece, place.ScaleX, costume);
            // Only ellipses all run the same way round; paths that overlap in one group could cut holes in each other.
            var joins = piece.Name != "path" && groups is [.., var last] && JsonNode.DeepEquals(last.Paint, paint)
                && (string?)last.Shapes[0]["ty"] == "el";
            if (!joins) groups.Add((paint, []));
            groups[^1].Shapes.AddRange(Shapes(piece, place));
        }
        groups.Reverse();
        // A Lottie paint covers the shapes listed before it in its group, so it comes last.
        return List(groups.Select(group => new JsonObject { ["ty"] = "gr", ["it"] = List([.. group.Shapes, group.Paint]) }));
    }

    XElement Find(string id) => byId.GetValueOrDefault(id) ?? throw new InvalidDataException($"There is no part '{id}'.");

    IEnumerable<(XElement Piece, SKMatrix Place)> Pieces(XElement part, SKMatrix place) => part.Elements().SelectMany(piece =>
    {
        if (piece.Name != "use") return [(piece, place)];
        var (at, size) = (Track.Vector((string?)piece.Attribute("at") ?? "0"), (float?)piece.Attribute("size") ?? 1);
        // The inner place applies first: at 10,0 with size .5, inside a use of size 2, the point
        // 4,0 goes to 12,0 and then to 24,0. Parts must not use each other in a ring, or the
        // descent has no end.
        return Pieces(Find((string)piece.Attribute("part")!), place.PreConcat(SKMatrix.CreateScaleTranslation(size, size, at.X, at.Y)));
    });

    static IEnumerable<JsonNode> Shapes(XElement piece, SKMatrix place)
    {
        if (piece.Name == "path")
        {
            using var path = SKPath.ParseSvgPathData((string)piece.Attribute("d")!)
                ?? throw new InvalidDataException($"Broken path: {piece}");
            path.Transform(place);
            // Of has read the whole path into a list before the method returns, so the path may be
            // disposed of although the Select runs later.
            return Outline.Of(path).Select(outline => outline.ToJson());
        }
        // A circle gives r and an ellipse rx and ry; the absent ones count as 0, so one sum serves
        // both. MapVector scales without shifting, as a size needs.
        var size = place.MapVector(2 * (Number("rx") + Number("r")), 2 * (Number("ry") + Number("r")));
        var middle = place.MapPoint(Number("cx"), Number("cy"));
        return [new JsonObject { ["ty"] = "el", ["p"] = Still(Point(middle)), ["s"] = Still(Point(size)) }];

        float Number(string name) => (float?)piece.Attribute(name) ?? 0;
    }

    static JsonObject Paint(XElement piece, float scale, Costume costume)
    {
        const int Round = 2;
        var stroke = (string?)piece.Attribute("stroke");
        // A stroke goes before a fill, and a piece needs one of the two.
        var colour = costume.Colour(stroke ?? (string)piece.Attribute("fill")!);
        var paint = new JsonObject { ["ty"] = stroke is null ? "fl" : "st", ["c"] = Colour(colour) };
        if (stroke is not null)
        {
            // A width of 2 at half scale becomes 2 * .5 * 4 = 4 pixels.
            paint["w"] = Still(Whole((float)piece.Attribute("width")! * scale * Fineness));
            paint["lc"] = Round;
            paint["lj"] = Round;
        }
        if ((float?)piece.Attribute("opacity") is { } opacity) paint["o"] = Still(Whole(opacity * 100));
        return paint;
    }
}
