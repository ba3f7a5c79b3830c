/*
 * Draws a disc with an icon, a text or both on it, without child controls. As a control it asks
 * for a square of Size and paints itself from its styled properties, while DrawSprite paints such
 * a disc straight into a drawing that it is handed. Both ways end in Draw, which scales icon and
 * text to the box.
 */
using System.Globalization;

namespace Hollowmere.Game;

/// <summary>A paper disc that carries an icon or a number: a role, a seat, the kind of a dialog.</summary>
public sealed class Coin : Control
{
    public static readonly StyledProperty<string?> GlyphProperty = Icon.GlyphProperty.AddOwner<Coin>();
    public static readonly StyledProperty<string?> TextProperty = AvaloniaProperty.Register<Coin, string?>(nameof(Text));
    public static readonly StyledProperty<double> SizeProperty = AvaloniaProperty.Register<Coin, double>(nameof(Size), 22);
    public static readonly StyledProperty<IBrush?> BackgroundProperty = Border.BackgroundProperty.AddOwner<Coin>();

    /// <summary>The colour of the icon or number; chalk white unless set.</summary>
    public static readonly StyledProperty<IBrush?> MarkProperty = AvaloniaProperty.Register<Coin, IBrush?>(nameof(Mark));

    static Coin()
    {
        // A property missing from this list could change without the coin being repainted. Size is
        // registered for measure instead, as it alters the room that the coin asks for.
        AffectsRender<Coin>(GlyphProperty, TextProperty, BackgroundProperty, MarkProperty);
        AffectsMeasure<Coin>(SizeProperty);
    }

    public string? Glyph { get => GetValue(GlyphProperty); set => SetValue(GlyphProperty, value); }
    public string? Text { get => GetValue(TextProperty); set => SetValue(TextProperty, value); }
    public double Size { get => GetValue(SizeProperty); set => SetValue(SizeProperty, value); }
    public IBrush? Background { get => GetValue(BackgroundProperty); set => SetValue(BackgroundProperty, value); }
    public IBrush? Mark { get => GetValue(MarkProperty); set => SetValue(MarkProperty, value); }

    /// <summary>Shows a seat's number in its colour; seats count from 0.</summary>
    public void ShowSeat(int seat) => (Glyph, Text, Background) = (null, $"{seat + 1}", Palette.SeatCoin(seat));

    /// <summary>The inline pictures of rich text: the seats' coins 1 to 15, and a warning mark for any other set.</summary>
    public static void DrawSprite(DrawingContext context, string set, int index, Rect box)
    {
        // The index counts from 1 and SeatCoin from 0, so index 1 takes the colour of seat 0 and
        // shows 1. An index past the seat colours, such as 16, gets the Faded disc and still shows
        // its number.
        if (set == "PlayerNumbers") Draw(context, box, Palette.SeatCoin(index - 1), null, $"{index}");
        else Draw(context, box, Palette.Brush("Brick"), null, "!");
    }

    public override void Render(DrawingContext context) => Frames.Clock.Guard(() => Paint(context));

    void Paint(DrawingContext context)
    {
        // Wider bounds do not stretch the coin: in a space of 60 by 40, a Size of 22 gives a box
        // at 19, 9.
        var box = new Rect(Bounds.Size).CenterRect(new Rect(0, 0, Size, Size));
        // Radii of half the Size round this transparent rectangle into a circle that just casts
        // the shadow; the disc is then drawn over it.
        if (Size >= 36 && this.FindResource("ButtonShadow") is BoxShadows shadow)
            context.DrawRectangle(Brushes.Transparent, null, box.Deflate(1), Size / 2, Size / 2, shadow);
        Draw(context, box, Background ?? Palette.Brush("River"), Glyph, Text, Mark);
    }

    protected override Size MeasureOverride(Size availableSize) => new(Size, Size);

    static void Draw(DrawingContext context, Rect box, IBrush disc, string? glyph, string? text, IBrush? mark = null)
    {
        mark ??= Palette.Brush("Chalk");
        context.DrawEllipse(disc, null, box);
        // In a box of 22 the icon is inset by 3.74 on each side, which leaves 14.52, and the text
        // is set at 14.08.
        Icon.Draw(context, glyph, mark, box.Deflate(box.Width * 0.17));
        if (string.IsNullOrEmpty(text)) return;
        var face = new Typeface((FontFamily)Application.Current!.FindResource("BodyFont")!, weight: FontWeight.Bold);
        var figures = new FormattedText(text, CultureInfo.InvariantCulture, FlowDirection.LeftToRight, face, box.Height * 0.64, mark);
        figures.SetFontFeatures(RichLayout.EvenFigures);
        context.DrawText(figures, box.Center - new Point(figures.Width / 2, figures.Height / 2));
    }
}
