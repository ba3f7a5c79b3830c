/*
 * Reads a page's text elements into read-only values when the asset is constructed, so later
 * changes to the XML do not reach them. Numbers are bounded and colours given a fallback here,
 * which spares PageText those checks when it dresses a label. Optional child elements become null
 * or a default when they are absent, and PageText chooses its label and styling by that.
 */
using System.Xml.Linq;

namespace Hollowmere.Game;

// Texts.
public static partial class XmlAsset
{
    /// <summary>
    /// The width is the page's own number; PageText caps and scales it before drawing.
    /// </summary>
    public sealed record TextOutline(double width, Color color);

    public class TextAsset(XElement asset) : Asset(asset)
    {
        /// <summary>Markup, which may hold {TOKENS} and runs that are hidden on some platforms.</summary>
        public string text { get; } = asset.TextOf("Text");

        public string font { get; } = asset.TextOf("Font");
        public string materialPreset { get; } = asset.TextOf("MaterialPreset");
        /// <summary>
        /// Text that cannot be read as a colour gives white, here and for the four gradient
        /// corners.
        /// </summary>
        public Color fontColor { get; } = Colour(asset.TextOf("FontColor"));
        public bool useGradient { get; } = asset.BoolOf("UseGradient");
        public Color gradientColorTL { get; } = Colour(asset.TextOf("GradientColorTL"));
        public Color gradientColorTR { get; } = Colour(asset.TextOf("GradientColorTR"));
        public Color gradientColorBL { get; } = Colour(asset.TextOf("GradientColorBL"));
        public Color gradientColorBR { get; } = Colour(asset.TextOf("GradientColorBR"));
        public string alignment { get; } = asset.TextOf("Alignment");
        public string stretchType { get; } = asset.TextOf("StretchType");
        public bool shadow { get; } = asset.BoolOf("Shadow");
        public bool autosize { get; } = asset.BoolOf("Autosize");
        /// <summary>
        /// Passes true as its fallback, so a page has to switch wrapping off explicitly.
        /// </summary>
        public bool allowWordWrapping { get; } = asset.BoolOf("AllowWordWrapping", true);
        public double fontSize { get; } = Points(asset, "FontSize");
        /// <summary>
        /// With autosize, PageText uses this and the minimum in place of fontSize.
        /// </summary>
        public double maxFontSize { get; } = Points(asset, "MaxFontSize");
        public double minFontSize { get; } = Points(asset, "MinFontSize");
        public bool bold { get; } = asset.BoolOf("Bold");
        public bool underline { get; } = asset.BoolOf("Underline");
        public bool blocksRaycast { get; } = asset.BoolOf("BlocksRaycast");
        public double textWidth { get; } = asset.FloatOf("TextWidth", 100);
        public double textHeight { get; } = asset.FloatOf("TextHeight", 100);

        /// <summary>
        /// Null when the page has no Outline element, and then the material preset keeps its own
        /// outline. A width of 0 has the same effect in PageText.
        /// </summary>
        public TextOutline? textOutline { get; } = asset.Element("Outline") is { } outline
            ? new(XmlFields.Tame(outline.AttributeText("width").ParseFloat()), Colour(outline.AttributeText("color")))
            : null;

        /// <summary>
        /// Null and empty differ: without a CurveInfo element this is null and the text stays
        /// plain, while a CurveInfo without keyframes gives an empty list, for which PageText still
        /// makes a warper.
        /// </summary>
        public IReadOnlyList<CurveKey>? curveInfo { get; } = asset.Element("CurveInfo")?.Elements("Keyframe")
            .Select(key =>
                new CurveKey(Attribute(key, "time"), Attribute(key, "value"), Attribute(key, "inTangent"), Attribute(key, "outTangent")))
            .ToList();

        /// <summary>
        /// Null without a Blit element. A duration that is left out counts as 10.
        /// </summary>
        public TextBlitter? blitInfo { get; } = asset.Element("Blit") is { } blit
            ? new() { delay = Attribute(blit, "delay"), duration = Attribute(blit, "duration", 10), interval = Attribute(blit, "interval") }
            : null;

        /// <summary>The page gives hundredths of the font's size.</summary>
        public TextSpacing spacing { get; } = asset.Element("Spacing") is { } gaps
            ? new(Attribute(gaps, "character") / 100, Attribute(gaps, "line") / 100, Attribute(gaps, "paragraph") / 100,
                Attribute(gaps, "word") / 100)
            : default;

        /// <summary>
        /// Falls back to 12 and keeps sizes between 1 and 400, so 0 becomes 1 and 1000 becomes 400.
        /// The minimum and maximum are bounded separately and not compared with each other.
        /// </summary>
        static double Points(XElement asset, string name) => Math.Clamp(asset.FloatOf(name, 12), 1, 400);

        /// <summary>
        /// Trims first, so spaces or line breaks around the value in the XML do not spoil it.
        /// </summary>
        static Color Colour(string text) => Markup.ColorOf(text.Trim()) ?? Colors.White;
    }

    /// <summary>
    /// Adds no data: PageText tests for this type to put the label in a scroll viewer.
    /// </summary>
    public sealed class ScrollingTextAsset(XElement asset) : TextAsset(asset);
}
