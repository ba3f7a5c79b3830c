namespace Hollowmere.Game.Tests;

public class MarkupTests
{
    [Theory]
    [InlineData("a <b>bold</b> word<br>below", "a bold word\nbelow")]
    [InlineData("1 < 2 <marquee>and</marquee> <b", "1 < 2 <marquee>and</marquee> <b")]
    [InlineData("</color></b><size=NaN><color=>still here", "still here")]
    public void Known_tags_vanish_and_all_else_is_text(string markup, string text) => Assert.Equal(text, Markup.ToPlainText(markup));

    [Fact]
    public void Each_kind_of_tag_nests_on_its_own()
    {
        var looks = Markup.Parse("<color=red>a<b><color=#0000FF80>b</b></color>c<size=9000%>d").Select(piece => piece.Look).ToList();

        Assert.Equal([Colors.Red, Color.FromArgb(0x80, 0, 0, 255), Colors.Red, Colors.Red], looks.Select(look => look.Color));
        Assert.Equal([false, true, false, false], looks.Select(look => look.Bold));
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
        List<string> clicked = [];
        label.OnLinkClicked.Listen(clicked.Add);

        foreach (var point in new Point[] { new(10, 10), new(10, 30), new(90, 30) })
        {
            r.Window.MouseDown(point, MouseButton.Left);
            r.Window.MouseUp(point, MouseButton.Left);
        }

        Assert.Equal(["here"], clicked);
    }

    [AvaloniaFact]
    public void Centred_text_takes_the_narrowest_width_that_needs_no_more_lines()
    {
        const string Words = "Die Stadt antwortet nicht. Bitte versuch es <b>später</b>.";
        var oneLine = Laid(double.PositiveInfinity, TextAlignment.Center);
        foreach (var (room, lines) in new[] { (1.1, 1), (0.95, 2), (0.7, 2), (0.45, 3) })
        {
            var (size, ragged) = (Laid(oneLine.Width * room, TextAlignment.Center), Laid(oneLine.Width * room, TextAlignment.Left));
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
        var glyphs = Avalonia.Platform.AssetLoader.GetAssets(new Uri(Icon.Folder), null)
            .Select(file => Path.GetFileNameWithoutExtension(file.AbsolutePath));

        Assert.All(glyphs, glyph => Assert.True(new Rect(-40, -40, 592, 592).Contains(Icon.Find(glyph)!.Bounds), glyph));
    }
}
