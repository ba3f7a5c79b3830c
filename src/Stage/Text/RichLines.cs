using Avalonia.Controls.Documents;

namespace Hollowmere.Stage;

/// <summary>One entry of <see cref="RichLines"/>: markup, and perhaps its own ink on a ground of its own.</summary>
public readonly record struct RichLine(
    string Text, IBrush? Foreground = null, IBrush? Ground = null, FontFamily? Font = null, FontMaterial? Material = null);

/// <summary>
/// A scrolling column of any number of wrapped lines. Its place is counted in lines, not in pixels,
/// so only the lines in sight are ever asked for and laid out: five thousand cost what fifty do.
/// </summary>
public sealed class RichLines : Control
{
    const double WheelStep = 56;

    static readonly Thickness Padding = new(6, 0);
    static readonly Thickness Gap = new(0, 1);

    readonly Dictionary<int, (RichLine Line, RichLayout Layout)> near = [];
    readonly List<(int Index, Rect Box)> inSight = [];
    double wantedPosition = double.PositiveInfinity;
    Size room;

    public RichLines() => ClipToBounds = true;

    public Func<int, RichLine> LineAt { get; set; } = _ => new("");

    /// <summary>Raise it when lines have been added. After any other change, call <see cref="Refresh"/> as well.</summary>
    public int Count { get; set { field = value; InvalidateArrange(); } }

    /// <summary>Whether an uppermost line of which only the end fits is left out.</summary>
    public bool BeginsWithWholeLine { get; set; }

    /// <summary>How many lines lie above the lower edge: from <see cref="TopPosition"/> to <see cref="Count"/>.</summary>
    public double Position => Math.Min(wantedPosition, Count);

    public double TopPosition { get; private set; }

    public bool CanScroll => TopPosition < Count;

    /// <summary>While it is, the view follows new lines; otherwise it stays put.</summary>
    public bool IsAtEnd => double.IsPositiveInfinity(wantedPosition);

    public Signal OnArranged { get; } = new();

    public IEnumerable<string> TextsInSight => inSight.Select(row => Markup.ToPlainText(Laid(row.Index).Line.Text));

    /// <summary>Where each line in sight stands, and in which sizes and colours.</summary>
    public IEnumerable<(Rect Box, IEnumerable<(double FontSize, IBrush? Ink)> Hands)> HandsInSight =>
        inSight.Select(row => (row.Box, Laid(row.Index).Layout.Hands));

    public void ScrollTo(double position)
    {
        Settle(position);
        InvalidateArrange();
    }

    public void ScrollBy(double pixels) => ScrollTo(Walk(Position, pixels));

    public void Refresh()
    {
        foreach (var (_, layout) in near.Values) layout.Dispose();
        near.Clear();
        inSight.Clear();
        InvalidateArrange();
    }

    public (int Index, Rect Box)? RowAt(Point point) =>
        inSight.FindIndex(row => row.Box.Contains(point)) is >= 0 and var found ? inSight[found] : null;

    public string? LinkAt(Point point) => inSight.Where(row => row.Box.Contains(point))
        .Select(row => Laid(row.Index).Layout.LinkAt(point - row.Box.Deflate(Padding + Gap).TopLeft)).FirstOrDefault();

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        context.FillRectangle(Brushes.Transparent, new Rect(room));
        foreach (var (index, box) in inSight)
        {
            var (line, layout) = Laid(index);
            if (line.Ground is not null) context.DrawRectangle(line.Ground, null, box.Deflate(Gap), 4, 4);
            new Lettering(context, layout, TextElement.GetFontSize(this))
                .Draw(box.Deflate(Padding + Gap).TopLeft, line.Material ?? FontMaterial.Plain);
        }
    }

    protected override Size ArrangeOverride(Size finalSize)
    {
        if (finalSize.Width != room.Width) Refresh();
        room = finalSize;
        TopPosition = Walk(0, room.Height);
        Settle(wantedPosition);
        FindLinesInSight();
        ForgetFarLines();
        InvalidateVisual();
        OnArranged.Raise();
        return finalSize;
    }

    protected override void OnPointerWheelChanged(PointerWheelEventArgs e)
    {
        ScrollBy(-e.Delta.Y * WheelStep);
        e.Handled = true;
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property.OwnerType == typeof(TextElement)) Refresh();
    }

    void Settle(double position)
    {
        position = Math.Max(position, TopPosition);
        wantedPosition = position > Count - 0.05 ? double.PositiveInfinity : position;
    }

    /// <summary>The position so many pixels further down, or up.</summary>
    double Walk(double position, double pixels)
    {
        while (pixels > 0 ? position < Count : pixels < 0 && position > 0)
        {
            var index = pixels > 0 ? (int)position : (int)Math.Ceiling(position) - 1;
            var edge = pixels > 0 ? index + 1 : index;
            var toEdge = (edge - position) * HeightOf(index);
            if (Math.Abs(toEdge) >= Math.Abs(pixels)) return position + pixels / HeightOf(index);
            (position, pixels) = (edge, pixels - toEdge);
        }
        return position;
    }

    void FindLinesInSight()
    {
        inSight.Clear();
        var top = Walk(Position, -room.Height);
        var index = (int)top;
        if (index >= Count) return;
        var y = Math.Round((index - top) * HeightOf(index));
        if (BeginsWithWholeLine && y < 0 && index < (int)Math.Ceiling(Position) - 1) y += HeightOf(index++);
        for (; index < Count && y < room.Height - 0.5; y += HeightOf(index++))
            inSight.Add((index, new(0, y, room.Width, HeightOf(index))));
    }

    /// <summary>Drops the layouts of lines far from sight, but not the first page's: it tells how far up one can scroll.</summary>
    void ForgetFarLines()
    {
        foreach (var (index, (_, layout)) in near)
        {
            if (index <= TopPosition || Math.Abs(index - Position) <= 2 * inSight.Count + 10) continue;
            near.Remove(index);
            layout.Dispose();
        }
    }

    double HeightOf(int index) => Math.Ceiling(Laid(index).Layout.Size.Inflate(Padding + Gap).Height);

    (RichLine Line, RichLayout Layout) Laid(int index)
    {
        if (near.TryGetValue(index, out var known)) return known;
        var line = LineAt(index);
        var dress = new TextDress(new(line.Font ?? TextElement.GetFontFamily(this)), TextElement.GetFontSize(this),
            line.Foreground ?? TextElement.GetForeground(this));
        return near[index] = (line, new RichLayout(Markup.Parse(line.Text), dress, room.Deflate(Padding).Width));
    }
}
