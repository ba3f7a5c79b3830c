using System.Text.RegularExpressions;
using Avalonia.Controls.Documents;
using Avalonia.Platform;

namespace Hollowmere.Stage;

/// <summary>A one-colour icon by name, in the colour of the text around it. An unknown name shows nothing.</summary>
public sealed partial class Icon : Control
{
    public static readonly StyledProperty<string?> GlyphProperty = AvaloniaProperty.Register<Icon, string?>(nameof(Glyph));
    public static readonly StyledProperty<double> SizeProperty = AvaloniaProperty.Register<Icon, double>(nameof(Size), 20);
    public static readonly StyledProperty<IBrush?> ForegroundProperty = TextElement.ForegroundProperty.AddOwner<Icon>();

    const double DrawnSize = 512;

    static readonly Dictionary<string, Geometry?> Shapes = [];

    static Icon()
    {
        AffectsRender<Icon>(GlyphProperty, ForegroundProperty);
        AffectsMeasure<Icon>(SizeProperty);
    }

    /// <summary>Where the program keeps its icons, as SVG paths in a box of 512.</summary>
    public static string Folder { get; set; } = "";

    public string? Glyph { get => GetValue(GlyphProperty); set => SetValue(GlyphProperty, value); }
    public double Size { get => GetValue(SizeProperty); set => SetValue(SizeProperty, value); }
    public IBrush? Foreground { get => GetValue(ForegroundProperty); set => SetValue(ForegroundProperty, value); }

    public static Geometry? Find(string? glyph)
    {
        if (string.IsNullOrEmpty(glyph)) return null;
        if (!Shapes.TryGetValue(glyph, out var shape)) Shapes[glyph] = shape = Read(glyph);
        return shape;
    }

    /// <summary>Draws an icon into the largest square in the middle of a rectangle.</summary>
    public static void Draw(DrawingContext context, string? glyph, IBrush? brush, Rect into)
    {
        if (Find(glyph) is not { } shape) return;
        var side = Math.Min(into.Width, into.Height);
        var corner = into.Center - new Point(side / 2, side / 2);
        using (context.PushTransform(Matrix.CreateScale(side / DrawnSize, side / DrawnSize) * Matrix.CreateTranslation(corner)))
            context.DrawGeometry(brush, null, shape);
    }

    public override void Render(DrawingContext context) =>
        Frames.Clock.Guard(() => Draw(context, Glyph, Foreground, new Rect(Bounds.Size)));

    protected override Size MeasureOverride(Size availableSize) => new(Size, Size);

    static Geometry? Read(string glyph)
    {
        if (!Uri.TryCreate($"{Folder}/{Uri.EscapeDataString(glyph)}.svg", UriKind.Absolute, out var file) || !AssetLoader.Exists(file))
            return null;
        using var svg = new StreamReader(AssetLoader.Open(file));
        // "F1" is SVG's rule for filling; "M0 0" keeps a path that starts with a relative move from leaning on the one before.
        return Geometry.Parse("F1" + string.Concat(PathData().Matches(svg.ReadToEnd()).Select(path => " M0 0 " + path.Groups[1].Value)));
    }

    [GeneratedRegex("\\sd=\"([^\"]+)\"")]
    private static partial Regex PathData();
}
