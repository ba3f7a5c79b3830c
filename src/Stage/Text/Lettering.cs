using Avalonia.Media.Immutable;

namespace Hollowmere.Stage;

/// <summary>
/// Paints laid-out text in a material. Outlines and shadows are the letters stamped again around their place, which costs a tenth of
/// stroking their shapes.
/// </summary>
/// <param name="bend">Says how a letter is moved, from the middle of its foot.</param>
readonly struct Lettering(DrawingContext context, RichLayout text, double fontSize, Func<Point, Matrix>? bend = null)
{
    const double SoftStampOpacity = 0.14;

    public void Draw(Point origin, FontMaterial material, ColorGradient? gradient = null)
    {
        var dilate = material.FaceDilate * fontSize;
        var edge = Math.Max(0, dilate) + (material.OutlineColor is null ? 0 : Math.Max(1, material.OutlineWidth * fontSize));
        var shadowAt = origin + material.UnderlayOffset * fontSize;
        if (material.UnderlayType == FontUnderlayType.Normal)
            Spread(material.UnderlayColor, shadowAt, edge + material.UnderlayDilate * fontSize, material.UnderlaySoftness * fontSize);
        if (material.OutlineColor is { } outline) Spread(outline, origin, edge, material.OutlineSoftness * fontSize);

        var isSunk = material.UnderlayType == FontUnderlayType.Inner;
        if (!isSunk && dilate >= 0) DrawFace(origin, dilate, gradient);
        else
        {
            // Thinner letters are what stays covered while the letters are moved to every side.
            var shape = text.Shape(bend);
            var clips = new Stack<DrawingContext.PushedState>();
            foreach (var offset in dilate < 0 ? Ring(-dilate) : [default])
                clips.Push(context.PushGeometryClip(Moved(shape, origin + offset)));
            if (isSunk) Stamp(material.UnderlayColor, origin);
            DrawFace(isSunk ? shadowAt : origin, 0, gradient);
            foreach (var clip in clips) clip.Dispose();
        }
    }

    static IEnumerable<Point> Ring(double radius) => Enumerable.Range(0, 8)
        .Select(n => new Point(Math.Cos(n * Math.PI / 4), Math.Sin(n * Math.PI / 4)) * radius);

    static GeometryGroup Moved(Geometry shape, Point to) =>
        new() { FillRule = FillRule.NonZero, Children = [shape], Transform = new TranslateTransform(to.X, to.Y) };

    static ImmutableLinearGradientBrush Blend(Color from, Color to, Point start, Point end) =>
        new([new(0, from), new(1, to)], startPoint: new(start, RelativeUnit.Absolute), endPoint: new(end, RelativeUnit.Absolute));

    void DrawFace(Point origin, double dilate, ColorGradient? gradient)
    {
        foreach (var at in dilate > 0 ? Ring(dilate).Append(default) : [default])
        {
            if (gradient is not null) DrawGradient(origin + at, gradient);
            else if (bend is null) text.Draw(context, origin + at);
            else Stamp(null, origin + at);
        }
    }

    /// <summary>Paints the colours of the upper two corners, and over them those of the lower two, which fade in downwards.</summary>
    void DrawGradient(Point origin, ColorGradient corners)
    {
        var shape = Moved(text.Shape(bend), origin);
        var box = shape.Bounds;
        context.DrawGeometry(Blend(corners.TopLeft, corners.TopRight, box.TopLeft, box.TopRight), null, shape);
        using (context.PushOpacityMask(Blend(Colors.Transparent, Colors.White, box.TopLeft, box.BottomLeft), box))
            context.DrawGeometry(Blend(corners.BottomLeft, corners.BottomRight, box.TopLeft, box.TopRight), null, shape);
    }

    void Spread(IBrush brush, Point origin, double reach, double softness)
    {
        if (softness > 0)
            using (context.PushOpacity(SoftStampOpacity))
                foreach (var offset in Ring(reach + softness).Concat(Ring(reach + softness / 2))) Stamp(brush, origin + offset);
        foreach (var offset in reach > 0 ? Ring(reach) : [default]) Stamp(brush, origin + offset);
    }

    /// <param name="brush">Null for each letter's own colour.</param>
    void Stamp(IBrush? brush, Point origin)
    {
        foreach (var (glyphs, place, own) in text.Glyphs(bend))
            using (context.PushTransform(place * Matrix.CreateTranslation(origin.X, origin.Y)))
                context.DrawGlyphRun(brush ?? own, glyphs);
    }
}
