using System.Xml.Linq;
using SkiaSharp;
using SkiaSharp.Skottie;

namespace Hollowmere.Baker;

/// <summary>Has the cast stand in a picture: "puppet-Baker" faces the audience, in the units of his parts, his feet at 0,0.</summary>
static class CastPhoto
{
    const string Prefix = "puppet-";

    /// <summary>Null if the id means nobody. The movies must have been baked.</summary>
    public static XElement? Find(string id, Oven oven)
    {
        if (!id.StartsWith(Prefix)) return null;
        var name = id[Prefix.Length..];
        var file = new[] { "characters", "roles" }.Select(kind => oven.PathOf($"baked/lwf/{kind}/{name}/TopIdle.json"))
            .FirstOrDefault(File.Exists) ?? throw new InvalidDataException($"The cast has no {name}.");
        using var movie = Animation.Create(file)!;
        using var surface = SKSurface.Create(new SKImageInfo((int)movie.Size.Width, (int)movie.Size.Height));
        movie.SeekFrame(0);
        movie.Render(surface.Canvas, SKRect.Create(movie.Size));
        using var photo = surface.Snapshot();
        using var png = photo.Encode(SKEncodedImageFormat.Png, 100);
        // The box of the rig "person".
        return XElement.Parse($"""
            <image xmlns="http://www.w3.org/2000/svg" id="{id}" x="-75" y="-152" width="150" height="162"
                   href="data:image/png;base64,{Convert.ToBase64String(png.AsSpan())}" />
            """);
    }
}
