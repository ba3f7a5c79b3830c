using Avalonia.Layout;

namespace Hollowmere.Game;

/// <summary>A text of a page, dressed as its asset says, with the tokens that have been filled so far.</summary>
sealed class PageText : Decorator
{
    static readonly Dictionary<string, (VerticalAlignment, TextAlignment)> Alignments = new()
    {
        ["Top"] = (VerticalAlignment.Top, TextAlignment.Center),
        ["TopRight"] = (VerticalAlignment.Top, TextAlignment.Right),
        ["Left"] = (VerticalAlignment.Center, TextAlignment.Left),
        ["Center"] = (VerticalAlignment.Center, TextAlignment.Center),
        ["Right"] = (VerticalAlignment.Center, TextAlignment.Right),
        ["BottomLeft"] = (VerticalAlignment.Bottom, TextAlignment.Left),
        ["Bottom"] = (VerticalAlignment.Bottom, TextAlignment.Center),
        ["BottomRight"] = (VerticalAlignment.Bottom, TextAlignment.Right),
    };

    readonly string originalText;

    public PageText(XmlAsset.TextAsset asset, string text)
    {
        var scrolls = asset is XmlAsset.ScrollingTextAsset;
        Label = scrolls || asset.curveInfo is null ? new RichText()
            : asset.curveInfo.Count == 0 ? new TextWarper() : new TextWarper { VertexCurve = asset.curveInfo };
        Label.Text = originalText = asset.underline ? "<u>" + text : text;
        (Label.FontFamily, Label.FontSize, Label.Spacing) = (Fonts.LoadByName(asset.font), asset.fontSize, asset.spacing);
        Label.FontWeight = asset.bold ? FontWeight.Bold : FontWeight.Normal;
        Label.Foreground = asset.useGradient && !scrolls ? Gradient(asset) : new SolidColorBrush(asset.fontColor);
        Label.Shadow = asset.shadow ? Brushes.Black : null;
        if (asset.textOutline is { width: > 0 } outline)
            (Label.Outline, Label.OutlineWidth) = (new SolidColorBrush(outline.color), Math.Min(outline.width, 1) / 4);
        (Label.VerticalAlignment, Label.TextAlignment) =
            Alignments.GetValueOrDefault(asset.alignment, (VerticalAlignment.Top, TextAlignment.Left));
        Child = scrolls ? Scroller(Label) : Label;
        if (scrolls) return;

        Label.Wraps = asset.allowWordWrapping;
        if (asset.autosize) (Label.FontSize, Label.MinFontSize) = (asset.maxFontSize, asset.minFontSize);
    }

    public RichText Label { get; }

    public void Fill(string token, string text, bool fromOriginal)
    {
        if (originalText.Contains(token)) Label.Text = (fromOriginal ? originalText : Label.Text!).Replace(token, text);
    }

    /// <summary>A brush runs one way only: down or across, whichever the four corners differ more in.</summary>
    static LinearGradientBrush Gradient(XmlAsset.TextAsset asset)
    {
        var (top, bottom) = (Mix(asset.gradientColorTL, asset.gradientColorTR), Mix(asset.gradientColorBL, asset.gradientColorBR));
        var (left, right) = (Mix(asset.gradientColorTL, asset.gradientColorBL), Mix(asset.gradientColorTR, asset.gradientColorBR));
        var runsDown = Distance(top, bottom) >= Distance(left, right);
        return new()
        {
            EndPoint = new(runsDown ? 0 : 1, runsDown ? 1 : 0, RelativeUnit.Relative),
            GradientStops = [new(runsDown ? top : left, 0), new(runsDown ? bottom : right, 1)],
        };

        static Color Mix(Color a, Color b) => new(Mean(a.A, b.A), Mean(a.R, b.R), Mean(a.G, b.G), Mean(a.B, b.B));
        static byte Mean(byte a, byte b) => (byte)((a + b) / 2);
        static int Distance(Color a, Color b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);
    }

    static ScrollViewer Scroller(RichText label)
    {
        var scroller = new ScrollViewer { Content = label, Focusable = true, Padding = new(6, 0, 10, 0) };
        scroller.KeyDown += (_, press) =>
        {
            if (press.Key is not (Key.Up or Key.Down)) return;
            scroller.Offset += new Vector(0, (press.Key == Key.Up ? -2 : 2) * label.FontSize);
            press.Handled = true;
        };
        return scroller;
    }
}
