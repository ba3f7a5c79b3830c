using System.Numerics;
using System.Text.Json;
using SkiaSharp;
using SkiaSharp.Skottie;

namespace Hollowmere.Stage;

/// <summary>A Lottie file, ready to be shown. Any number of players share one. Its frames count from 1.</summary>
public sealed class Movie
{
    readonly Animation animation;

    Movie(Animation animation, JsonElement file)
    {
        this.animation = animation;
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

    /// <summary>One for each size at which somebody shows this movie.</summary>
    internal Dictionary<Vector2, Reel> Reels { get; } = [];

    /// <summary>What its finished pictures take up.</summary>
    public long BytesInMemory => Reels.Values.Sum(reel => reel.Bytes);

    /// <summary>Safe on any thread.</summary>
    public static Movie Parse(byte[] file)
    {
        using var json = MovieLimits.Read(file);
        using var data = SKData.CreateCopy(file);
        var animation = Animation.Create(data) ?? throw new InvalidDataException("This is no movie.");
        return new(animation, json.RootElement);
    }

    internal void Draw(int frame, SKCanvas canvas)
    {
        animation.SeekFrame(frame - 1);
        animation.Render(canvas, SKRect.Create(Size.X, Size.Y));
    }
}
