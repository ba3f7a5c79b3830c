/*
 * Turns a Skia path into Lottie's corners and handles. Of walks along the path, opens an outline
 * at each Move and lets the other verbs extend the last one. Whatever draws ends in Add, which
 * keeps the three lists equally long, and ToJson writes them out.
 */
using System.Text.Json.Nodes;
using SkiaSharp;
using static Hollowmere.Baker.Lottie;

namespace Hollowmere.Baker;

/// <summary>One unbroken line of a path, as Lottie wants it: corners, each with the handles that lead in and out.</summary>
sealed class Outline
{
    readonly List<SKPoint> corners = [], handlesIn = [], handlesOut = [];
    bool isClosed;

    public static List<Outline> Of(SKPath path)
    {
        var outlines = new List<Outline>();
        var p = new SKPoint[4];
        using var steps = path.CreateRawIterator();
        for (SKPathVerb verb; (verb = steps.Next(p)) != SKPathVerb.Done;)
        {
            if (verb == SKPathVerb.Move) outlines.Add(new());
            var line = outlines[^1];
            switch (verb)
            {
                case SKPathVerb.Move: line.Add(p[0], p[0]); break;
                case SKPathVerb.Line: line.Add(p[1], p[1]); break;
                case SKPathVerb.Quad: line.Bend(p, weight: 1); break;
                case SKPathVerb.Conic: line.Bend(p, steps.ConicWeight()); break;
                case SKPathVerb.Cubic: line.Curve(p[1], p[2], p[3]); break;
                case SKPathVerb.Close: line.isClosed = true; break;
            }
        }
        return outlines;
    }

    public JsonObject ToJson()
    {
        var shape = new JsonObject { ["v"] = List(corners.Select(Point)) };
        if (isClosed) shape["c"] = true;
        // Straight lines have only zero handles, which are left out.
        if (handlesOut.Any(handle => !handle.IsEmpty))
        {
            shape["i"] = List(handlesIn.Select(Point));
            shape["o"] = List(handlesOut.Select(Point));
        }
        return new() { ["ty"] = "sh", ["ks"] = Still(shape) };
    }

    void Bend(SKPoint[] p, float weight)
    {
        // The share of the way to the control point at which a cubic's handles lie. A quadratic,
        // of weight 1, gives 4 / 6 = 2/3; a quarter circle, of weight 0.7071, gives about 0.5523.
        var pull = 4 * weight / (3 * (1 + weight));
        Curve(Towards(p[0]), Towards(p[2]), p[2]);

        SKPoint Towards(SKPoint end) => new(end.X + (p[1].X - end.X) * pull, end.Y + (p[1].Y - end.Y) * pull);
    }

    void Curve(SKPoint first, SKPoint second, SKPoint end)
    {
        // This handle belongs to the corner where the curve begins, so it must be set before Add
        // makes the end the last corner.
        handlesOut[^1] = first - corners[^1];
        Add(end, second);
    }

    /// <summary>
    /// The handle comes as a point and is stored relative to its corner; one that equals the corner
    /// becomes zero.
    /// </summary>
    void Add(SKPoint corner, SKPoint handleIn)
    {
        corners.Add(corner);
        handlesIn.Add(handleIn - corner);
        handlesOut.Add(default);
    }
}
