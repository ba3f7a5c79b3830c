namespace Hollowmere.Game;

/// <summary>The dark frame of the paper theatre. A scene puts it over its backdrop and under its panels.</summary>
public sealed class Proscenium : Control
{
    // Four strips in place of one shape with a hole: whatever moves on stage then never has the frame painted over it.
    static readonly Geometry Arch = Geometry.Parse("M0,0 H1280 V30 H1262 Q640,6 18,30 H0 Z");
    static readonly Rect[] Sides = [new(0, 29, 18, 691), new(1262, 29, 18, 691), new(0, 704, 1280, 16)];
    static readonly IBrush Shadow = new Avalonia.Media.Immutable.ImmutableSolidColorBrush(0x1C120814);

    public Proscenium() => IsHitTestVisible = false;

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        foreach (var reach in (double[])[7, 4.5, 2]) Draw(context, Shadow, reach);
        Draw(context, Palette.Brush("Wings"), 0);
    }

    static void Draw(DrawingContext context, IBrush brush, double reach)
    {
        using (context.PushTransform(Matrix.CreateTranslation(0, reach))) context.DrawGeometry(brush, null, Arch);
        foreach (var side in Sides) context.FillRectangle(brush, side.Inflate(new Thickness(reach / 2, 0)));
    }
}
