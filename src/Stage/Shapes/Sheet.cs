namespace Hollowmere.Stage;

/// <summary>A panel that is a sheet of cut paper: slightly uneven edges, and a soft shadow under it.</summary>
public sealed class Sheet : Decorator
{
    public static readonly StyledProperty<IBrush?> BackgroundProperty = Border.BackgroundProperty.AddOwner<Sheet>();
    public static readonly StyledProperty<BoxShadows> BoxShadowProperty = Border.BoxShadowProperty.AddOwner<Sheet>();
    public static readonly StyledProperty<double> RoughnessProperty = AvaloniaProperty.Register<Sheet, double>(nameof(Roughness));

    const double CutLength = 30, LargeSide = 200;

    static Sheet() => AffectsRender<Sheet>(BackgroundProperty, BoxShadowProperty, RoughnessProperty);

    public IBrush? Background { get => GetValue(BackgroundProperty); set => SetValue(BackgroundProperty, value); }
    public BoxShadows BoxShadow { get => GetValue(BoxShadowProperty); set => SetValue(BoxShadowProperty, value); }

    /// <summary>How far the scissors stray from the straight line.</summary>
    public double Roughness { get => GetValue(RoughnessProperty); set => SetValue(RoughnessProperty, value); }

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        var paper = new Rect(Bounds.Size);
        if (paper.Width < 4 * Roughness || paper.Height < 4 * Roughness) return;
        var core = paper.Deflate(Roughness + 1);
        foreach (var strip in ShadowStrips(core))
            using (context.PushClip(strip)) context.DrawRectangle(Brushes.Transparent, null, core, boxShadows: BoxShadow);
        context.DrawGeometry(Background, null, new PolylineGeometry(Cuts(paper), isFilled: true));
    }

    /// <summary>The places to draw the shadow in: a large sheet's edges only, since a blur costs by its area, covered or not.</summary>
    Rect[] ShadowStrips(Rect core)
    {
        var all = BoxShadow.TransformBounds(core).Inflate(8);
        if (BoxShadow.Count == 0 || Math.Min(core.Width, core.Height) < LargeSide) return [all];
        var hole = core.Deflate(1);
        return
        [
            new(all.TopLeft, new Point(all.Right, hole.Top)), new(new(all.Left, hole.Top), hole.BottomLeft),
            new(hole.TopRight, new Point(all.Right, hole.Bottom)), new(new(all.Left, hole.Bottom), all.BottomRight),
        ];
    }

    IEnumerable<Point> Cuts(Rect paper)
    {
        // Seeded by the width alone: a sheet keeps its upper edge while it grows downwards.
        var hand = new Random((int)paper.Width);
        Point[] corners = [paper.TopLeft, paper.TopRight, paper.BottomRight, paper.BottomLeft];
        for (var side = 0; side < 4; side++)
        {
            Vector along = corners[(side + 1) % 4] - corners[side], across = new Vector(along.Y, -along.X).Normalize();
            var cuts = Math.Max(3, (int)(along.Length / CutLength));
            for (var cut = 0; cut < cuts; cut++)
                yield return corners[side] + along * cut / cuts + across * Roughness * (2 * hand.NextDouble() - 1);
        }
    }
}
