/*
 * Builds the label for one text asset and later fills its tokens. The constructor picks the kind
 * of label, applies the font, colours and material, and for scrolling text wraps it in a viewer
 * that the arrow keys move. Fill then replaces tokens in the label's text, while OriginalText
 * keeps the page's wording to start over from.
 */
using Avalonia.Layout;

namespace Hollowmere.Game;

/// <summary>A text of a page, dressed as its asset says, with the tokens that have been filled so far.</summary>
sealed class PageText : Decorator
{
    /// <summary>
    /// A name not listed here, such as TopLeft, falls back to top and left in the constructor.
    /// </summary>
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

    /// <summary>
    /// Kept apart from OriginalText, so that starting over from the original does not lose the
    /// underline.
    /// </summary>
    readonly string opening;

    public PageText(XmlAsset.TextAsset asset, string text)
    {
        var scrolls = asset is XmlAsset.ScrollingTextAsset;
        // Scrolling text is not warped. Otherwise no curve gives plain text, an empty curve leaves
        // the warper its own, and a filled one replaces it.
        Label = scrolls || asset.curveInfo is null ? new RichText()
            : asset.curveInfo.Count == 0 ? new TextWarper() : new TextWarper { VertexCurve = asset.curveInfo };
        (OriginalText, opening) = (text, asset.underline ? "<u>" : "");
        Label.IsAsWritten = true;
        Label.Text = opening + text;
        Label.FontFamily = Fonts.LoadByName(asset.font);
        Label.FontSize = asset.fontSize;
        Label.Spacing = asset.spacing;
        Label.FontWeight = asset.bold ? FontWeight.Bold : FontWeight.Normal;
        Label.Foreground = new SolidColorBrush(asset.fontColor);
        Label.Shadow = asset.shadow ? Brushes.Black : null;
        Label.Material = Fonts.MaterialPresets.GetValueOrDefault(asset.materialPreset, FontMaterial.Plain);
        // An outline of the asset's own overrides the preset's colour and width and keeps its
        // other traits. Widths are capped at 1 and quartered: 0.4 gives 0.1, and 3 gives 0.25.
        if (asset.textOutline is { width: > 0 } outline)
            Label.Material = Label.Material with
            {
                OutlineColor = new SolidColorBrush(outline.color), OutlineWidth = Math.Min(outline.width, 1) / 4,
            };
        (Label.VerticalAlignment, Label.TextAlignment) =
            Alignments.GetValueOrDefault(asset.alignment, (VerticalAlignment.Top, TextAlignment.Left));
        Child = scrolls ? Scroller(Label) : Label;
        // Gradient, wrapping and autosizing below are not applied to scrolling text.
        if (scrolls) return;

        if (asset.useGradient)
            Label.Gradient = new(asset.gradientColorTL, asset.gradientColorTR, asset.gradientColorBL, asset.gradientColorBR);
        Label.Wraps = asset.allowWordWrapping;
        // Autosizing sets fontSize aside: the label starts from the maximum and has the minimum as
        // its floor.
        if (asset.autosize) (Label.FontSize, Label.MinFontSize) = (asset.maxFontSize, asset.minFontSize);
    }

    public RichText Label { get; }
    public string OriginalText { get; }

    /// <summary>
    /// With "{A} and {B}", filling {A} with x and then {B} with y gives "x and y"; if the second
    /// call starts from the original, it gives "{A} and y". A token that is not in the original
    /// text changes nothing.
    /// </summary>
    public void Fill(string token, string text, bool fromOriginal)
    {
        if (OriginalText.Contains(token)) Label.Text = (fromOriginal ? opening + OriginalText : Label.Text!).Replace(token, text);
    }

    static ScrollViewer Scroller(RichText label)
    {
        var scroller = new ScrollViewer { Content = label, Focusable = true, Padding = new(6, 0, 10, 0) };
        scroller.KeyDown += (_, press) =>
        {
            if (press.Key is not (Key.Up or Key.Down)) return;
            // One press moves by two font sizes, so 24 for a size of 12; up is negative.
            scroller.Offset += new Vector(0, (press.Key == Key.Up ? -2 : 2) * label.FontSize);
            press.Handled = true;
        };
        return scroller;
    }
}
