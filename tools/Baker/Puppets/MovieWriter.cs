/*
 * Lays out the joints of an act in two compositions, one inside the other. Write puts those from
 * Back to Front into the asset "paper", which a single layer shows with one cut edge, and sets the
 * loose ones above and below that layer. Each joint passes through Layers and Transform, and gets
 * its shapes from Parts. Drawing units become pixels on the way, through Fineness.
 */
using System.Numerics;
using System.Text;
using System.Text.Json.Nodes;
using System.Xml.Linq;
using static Hollowmere.Baker.Lottie;

namespace Hollowmere.Baker;

/// <summary>Writes one act in one costume as a Lottie movie: a layer for each joint.</summary>
sealed class MovieWriter(Act act, Costume costume, Parts parts)
{
    const int Composition = 0, Nothing = 3, Drawing = 4;

    /// <summary>
    /// Brings the box's left top corner to 0,0: a box that begins at -50,-100 gives an origin of
    /// 200,400 pixels.
    /// </summary>
    readonly Vector2 origin = new Vector2(-act.Box[0], -act.Box[1]) * Fineness;
    readonly int width = act.Box[2] * Fineness, height = act.Box[3] * Fineness;
    /// <summary>
    /// Kept as one list, because "ind" and "parent" are both indexes into it.
    /// </summary>
    readonly List<Joint> joints = [.. act.Joints];

    public byte[] Write()
    {
        var paper = Layer(Composition, []);
        paper["refId"] = "paper";
        paper["w"] = width;
        // Taller than the movie, so that what sinks through the floor is cut off without an edge.
        paper["h"] = 2 * height;
        paper["sy"] = new JsonArray(CutEdge());
        var movie = new JsonObject
        {
            ["v"] = "5.7.0", ["fr"] = act.Rate, ["ip"] = 0, ["op"] = act.Frames, ["w"] = width, ["h"] = height,
            ["meta"] = new JsonObject { ["origin"] = Pair(origin) },
            ["assets"] = new JsonArray(new JsonObject { ["id"] = "paper", ["layers"] = List(Layers(Depth.Back, Depth.Front)) }),
            ["layers"] = List([.. Layers(Depth.Over, Depth.Over), paper, .. Layers(Depth.Under, Depth.Under)]),
        };
        return Encoding.UTF8.GetBytes(movie.ToJsonString());
    }

    /// <summary>
    /// The pale margin that scissors leave around a figure: an outer glow, choked until it is solid. The stage knows it by
    /// the name "paper", and draws it in a quicker way.
    /// </summary>
    static JsonObject CutEdge() => new()
    {
        ["ty"] = 3, ["c"] = Still(new JsonArray(.99, .95, .87, 1)), ["o"] = Still(100), ["s"] = Still(9), ["ch"] = Still(62),
    };

    /// <summary>
    /// Joints are numbered before they are filtered, so an index means the same joint in every
    /// call. They run from back to front, but Lottie wants the topmost first, hence the Reverse.
    /// </summary>
    IEnumerable<JsonObject> Layers(Depth from, Depth to) => joints.Index()
        .Where(joint => joint.Item.Depth >= from && joint.Item.Depth <= to)
        .SelectMany(joint => Layers(joint.Item, joint.Index)).Reverse();

    IEnumerable<JsonObject> Layers(Joint joint, int index)
    {
        // Art without frames is one step and is drawn in the joint's own layer. If there are more,
        // or no part is found, that layer stays empty but still carries whatever hangs on it.
        var swaps = Track.Steps(joint.Art ?? "");
        var art = swaps.Count == 1 ? parts.Find(swaps[0].Value, costume) : [];
        var pin = joint.Pin ?? Track.Vector((string?)art.Attributes("pin").FirstOrDefault() ?? "0");
        var layer = Layer(art.Count == 0 ? Nothing : Drawing, Transform(joint, pin));
        layer["ind"] = index;
        // Act drops a joint whose parent is hidden, so there is always one to find. Lottie looks
        // for a parent within one composition, so both must be paper or both loose.
        if (joint.On is not null) layer["parent"] = joints.FindIndex(other => other.Id == joint.On);
        if (art.Count > 0) layer["shapes"] = parts.Cut(art, costume.Tinted(joint.Tint));
        yield return layer;
        if (swaps.Count == 1) yield break;

        foreach (var name in swaps.Select(swap => swap.Value).Distinct())
        {
            // "0=open 5=shut 10=open" makes two faces: open has the opacities 100, 0, 100 and shut
            // 0, 100, 0.
            var shown = new Track([.. swaps.Select(swap => new Track.Key(swap.Frame, Track.Jump, new(swap.Value == name ? 100 : 0)))]);
            var face = Layer(Drawing, new() { ["o"] = shown.ToNumbers() });
            face["parent"] = index;
            face["shapes"] = parts.Cut(parts.Find(name, costume), costume);
            yield return face;
        }
    }

    JsonObject Transform(Joint joint, Vector2 pin)
    {
        // Anchor and position both start from the pin, so a joint at rest lies where it was drawn.
        // Reach is taken from the anchor and thus shifts the drawing along its turned axes, while
        // Move shifts the pin itself.
        var anchor = joint.Reach.Map(reach => (pin - reach) * Fineness);
        // A joint with a parent inherits the origin; adding it again would shift the joint twice.
        var position = joint.Move.Map(move => (pin + move) * Fineness + (joint.On is null ? origin : default));
        var transform = new JsonObject();
        if (!anchor.IsAlways(0)) transform["a"] = anchor.ToPairs();
        if (!position.IsAlways(0)) transform["p"] = position.ToPairs();
        if (!joint.Turn.IsAlways(0)) transform["r"] = joint.Turn.ToNumbers();
        if (!joint.Size.IsAlways(100)) transform["s"] = joint.Size.ToPairs();
        if (!joint.Fade.IsAlways(100)) transform["o"] = joint.Fade.ToNumbers();
        return transform;
    }

    JsonObject Layer(int kind, JsonObject transform) => new() { ["ty"] = kind, ["ip"] = 0, ["op"] = act.Frames, ["ks"] = transform };
}
