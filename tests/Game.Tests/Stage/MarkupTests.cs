/*
 * Follows marked-up text from parsing to pixels, and icons along with it. Markup.Parse cuts a
 * string into pieces with a look each, RichLayout measures them, and RichText draws them and
 * reports clicks on links. Where only the drawing can tell, a test puts one large thing on stage
 * and reads the row of pixels that MiddleRow copies from a rendered frame.
 */
using System.Runtime.InteropServices;

namespace Hollowmere.Game.Tests;

public class MarkupTests
{
    /// <summary>
    /// Unknown tags, a lone "&lt;" and a tag without its end stay as text. Stray closing tags and
    /// known tags with useless values, such as a size of NaN, vanish without effect.
    /// </summary>
    [Theory]
    [InlineData("a <b>bold</b> word<br>below", "a bold word\nbelow")]
    [InlineData("1 < 2 <marquee>and</marquee> <b", "1 < 2 <marquee>and</marquee> <b")]
    [InlineData("</color></b><size=NaN><color=>still here", "still here")]
    public void Known_tags_vanish_and_all_else_is_text(string markup, string text) => Assert.Equal(text, Markup.ToPlainText(markup));

    [Fact]
    public void Each_kind_of_tag_nests_on_its_own()
    {
        // The b closes before the colour opened inside it, which is allowed as each kind keeps its
        // own nesting. Closing the inner colour brings back red for c and d.
        var looks = Markup.Parse("<color=red>a<b><color=#0000FF80>b</b></color>c<size=9000%>d").Select(piece => piece.Look).ToList();

        // The markup writes alpha last, as in #0000FF80, while FromArgb takes it first.
        Assert.Equal([Colors.Red, Color.FromArgb(0x80, 0, 0, 255), Colors.Red, Colors.Red], looks.Select(look => look.Color));
        Assert.Equal([false, true, false, false], looks.Select(look => look.Bold));
        // 9000% would be a scale of 90, but it is capped at 4.
        Assert.Equal(4, looks[^1].Scale);
    }

    [AvaloniaFact]
    public void A_link_takes_clicks_on_its_own_words_only()
    {
        using var r = new Rehearsal();
        var label = r.Show(new RichText
        {
            Text = "first line\n<link=\"here\">linked</link> and plain", HorizontalAlignment = HorizontalAlignment.Left,
        });
        string? clicked = null;
        label.OnLinkClicked.Listen(link => clicked = link);

        // The first point is on the upper line, the second on the linked word and the third on the
        // plain words after it.
        foreach (var (point, link) in new (Point, string?)[] { (new(10, 10), null), (new(10, 30), "here"), (new(90, 30), null) })
        {
            // Cleared each time, so that an earlier click cannot pass for this one.
            clicked = null;
            r.Window.MouseDown(point, MouseButton.Left);
            r.Window.MouseUp(point, MouseButton.Left);
            Assert.Equal(link, clicked);
        }
    }

    [AvaloniaFact]
    public void An_icon_that_changes_is_drawn_anew()
    {
        using var r = new Rehearsal();
        var icon = r.Show(new Icon { Glyph = "phase-day", Size = 200 });
        var before = MiddleRow(r);
        icon.Glyph = "phase-night";
        Assert.NotEqual(before, MiddleRow(r.Settle()));
    }

    [AvaloniaFact]
    public void A_coin_among_the_words_has_the_colour_of_its_seat()
    {
        using var r = new Rehearsal();
        r.Show(new RichText { Text = "<sprite=\"PlayerNumbers\" index=3>", FontSize = 200, VerticalAlignment = VerticalAlignment.Center });
        // The index in the markup is one higher than the number given to SeatCoin: 3 there is 2
        // here.
        Assert.Contains(((ISolidColorBrush)Palette.SeatCoin(2)).Color, MiddleRow(r));
    }

    [AvaloniaFact]
    public void Centred_text_takes_the_narrowest_width_that_needs_no_more_lines()
    {
        const string Words = "Die Stadt antwortet nicht. Bitte versuch es <b>später</b>.";
        // The width without any break, as the measure for the cases below.
        var oneLine = Laid(double.PositiveInfinity, TextAlignment.Center);
        // Each case gives the room as a share of that width and the lines expected. With 0.7 the
        // text needs two lines, so the centred width must be near half, at most 0.625, and not the
        // 0.7 on offer.
        foreach (var (room, lines) in new[] { (1.1, 1), (0.95, 2), (0.7, 2), (0.45, 3) })
        {
            var (size, ragged) = (Laid(oneLine.Width * room, TextAlignment.Center), Laid(oneLine.Width * room, TextAlignment.Left));
            // Left-aligned text breaks only where it must, so equal heights mean that balancing
            // added no line.
            Assert.Equal(ragged.Height, size.Height);
            Assert.InRange(size.Width, oneLine.Width / lines - 5, oneLine.Width / lines * 1.25);
        }

        static Size Laid(double width, TextAlignment alignment)
        {
            using var layout = new RichLayout(Markup.Parse(Words), new(Typeface.Default, 20, Brushes.Black, alignment), width);
            return layout.Size;
        }
    }

    [AvaloniaFact]
    public void Every_icon_can_be_drawn_inside_its_box()
    {
        // The names come from the folder itself, so a new icon is tested without a change here.
        var glyphs = Avalonia.Platform.AssetLoader.GetAssets(new Uri(Icon.Folder), null)
            .Select(file => Path.GetFileNameWithoutExtension(file.AbsolutePath));

        Assert.All(glyphs, glyph => Assert.True(new Rect(-40, -40, 592, 592).Contains(Icon.Find(glyph)!.Bounds), glyph));
    }

    /// <summary>The colours across the middle of the stage.</summary>
    static Color[] MiddleRow(Rehearsal r)
    {
        using var frame = r.Look();
        using var pixels = frame.Lock();
        var row = new int[pixels.Size.Width];
        // Steps down by RowBytes, since a row may be longer than its pixels. Each int reads as
        // ARGB if the bytes lie blue first on a little-endian machine.
        Marshal.Copy(pixels.Address + pixels.Size.Height / 2 * pixels.RowBytes, row, 0, row.Length);
        return Array.ConvertAll(row, pixel => Color.FromUInt32((uint)pixel));
    }
}
