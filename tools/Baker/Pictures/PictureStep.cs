using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Hollowmere.Baker;

/// <summary>Renders each SVG of content/pictures to a WebP of the width and height that it states.</summary>
static class PictureStep
{
    const int Quality = 90;

    public static void Bake(Oven oven)
    {
        var kit = new Kit(oven);
        oven.BakeEach(oven.Sources("pictures", "*.svg").Where(name => !name.StartsWith(Kit.Folder + "/")), name =>
        {
            var drawing = XElement.Load(oven.PathOf(name));
            if (drawing.Descendants().Any(shape => shape.Name.LocalName == "text"))
                throw new InvalidDataException("Words in a picture cannot be translated. Lay them over it on the screen.");
            kit.Complete(drawing, oven);
            LayShadowsUnder(drawing);
            using var webp = Render(drawing);
            oven.Write(Path.ChangeExtension(name, ".webp"), webp.AsSpan());
        });
    }

    /// <summary>The renderer drops opacity and further filters inside a filter, so a copy under the shape casts its shadow.</summary>
    static void LayShadowsUnder(XElement drawing)
    {
        foreach (var filter in drawing.Descendants().Attributes("filter").Where(a => a.Value is "url(#deep)" or "url(#thin)").ToList())
        {
            var shape = filter.Parent!;
            var shadow = new XElement(shape);
            shadow.DescendantsAndSelf().Attributes("id").Remove();
            var id = shape.Attribute("id");
            id?.Remove();
            filter.Remove();
            var both = new XElement(shape.Name.Namespace + "g", id, shadow);
            shape.ReplaceWith(both);
            both.Add(shape);
        }
    }

    static SKData Render(XElement drawing)
    {
        using var svg = new SKSvg();
        var picture = svg.FromSvg(drawing.ToString()) ?? throw new InvalidDataException("This is no SVG.");
        var size = picture.CullRect.Size.ToSizeI();
        if (size.Width <= 0 || size.Height <= 0) throw new InvalidDataException("The root needs a width and a height.");
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.DrawPicture(picture);
        using var image = surface.Snapshot();
        return image.Encode(SKEncodedImageFormat.Webp, Quality);
    }
}
