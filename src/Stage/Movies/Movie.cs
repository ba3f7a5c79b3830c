using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using SkiaSharp;
using SkiaSharp.Skottie;

namespace Hollowmere.Stage;

/// <summary>A Lottie file, ready to be shown. Any number of players share one. Its frames count from 1.</summary>
public sealed class Movie
{
    /// <summary>The file's key for the glow around a puppet's paper. <see cref="CutEdge"/> is drawn in its place.</summary>
    const string Glow = "sy";

    /// <summary>What is drawn, from back to front: the whole movie, or a puppet's paper with what lies under and over it.</summary>
    readonly List<(Animation Animation, bool IsPaper)> sheets;

    Movie(List<(Animation Animation, bool IsPaper)> sheets, JsonElement file)
    {
        this.sheets = sheets;
        var animation = sheets[0].Animation;
        Frames = Math.Max(1, (int)Math.Round(animation.OutPoint - animation.InPoint));
        FramesPerSecond = Math.Clamp(animation.Fps, 1, 240);
        Size = new(animation.Size.Width, animation.Size.Height);
        Origin = file.TryGetProperty("meta", out var meta) && meta.TryGetProperty("origin", out var origin)
            ? new(origin[0].GetSingle(), origin[1].GetSingle())
            : Size / 2;
        Labels = (file.TryGetProperty("markers", out var markers) ? markers.EnumerateArray().ToArray() : [])
            .Select(marker => (Name: marker.GetProperty("cm").GetString() ?? "", Time: marker.GetProperty("tm").GetDouble()))
            .DistinctBy(marker => marker.Name)
            .ToDictionary(marker => marker.Name, marker => (int)Math.Round(marker.Time - animation.InPoint) + 1);
    }

    public int Frames { get; }
    public double FramesPerSecond { get; }
    public Vector2 Size { get; }

    /// <summary>The point by which it stands in a world, from its top left corner: the file's "meta.origin", or else its middle.</summary>
    public Vector2 Origin { get; }

    /// <summary>The frame of each of the file's markers.</summary>
    public IReadOnlyDictionary<string, int> Labels { get; }

    /// <summary>The finished pictures, in a reel for each size at which somebody shows this movie.</summary>
    internal Dictionary<Vector2, Reel> Reels { get; } = [];

    /// <summary>What its finished pictures take up.</summary>
    public long BytesInMemory => Reels.Values.Sum(reel => reel.Bytes);

    /// <summary>Safe on any thread.</summary>
    public static Movie Parse(byte[] file)
    {
        using var json = MovieLimits.Read(file);
        var movie = JsonObject.Create(json.RootElement)!;
        // A file names its layers from front to back.
        var layers = movie["layers"] as JsonArray ?? [];
        var paper = layers.ToList()
            .FindIndex(layer => layer is JsonObject its && its["refId"]?.ToString() == "paper" && its.ContainsKey(Glow));
        if (paper < 0) return new([(Load(file), false)], json.RootElement);
        layers[paper]!.AsObject().Remove(Glow);
        List<(Animation Animation, bool IsPaper)> sheets = [];
        if (paper + 1 < layers.Count) sheets.Add((Only(paper + 1, layers.Count), false));
        sheets.Add((Only(paper, paper + 1), true));
        if (paper > 0) sheets.Add((Only(0, paper), false));
        return new(sheets, json.RootElement);

        // The other layers stay as empty ones, because a layer may hang on any of them.
        Animation Only(int from, int to)
        {
            const int Empty = 3;
            var sheet = movie.DeepClone();
            foreach (var (index, layer) in sheet["layers"]!.AsArray().Index())
                if (index < from || index >= to) layer!["ty"] = Empty;
            return Load(Encoding.UTF8.GetBytes(sheet.ToJsonString()));
        }
    }

    internal void Draw(int frame, SKCanvas canvas)
    {
        var box = SKRect.Create(Size.X, Size.Y);
        canvas.ClipRect(box);
        foreach (var (animation, isPaper) in sheets)
        {
            animation.SeekFrame(frame - 1);
            if (isPaper) CutEdge.Around(paper => animation.Render(paper, box), canvas);
            else animation.Render(canvas, box);
        }
    }

    static Animation Load(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        return Animation.Create(data) ?? throw new InvalidDataException("This is no movie.");
    }
}
