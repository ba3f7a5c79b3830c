/*
 * Compares a KeptPanel with a plain clipping Decorator, pixel by pixel, at window widths that
 * scale the 400 wide holder by 1, 1.0675 and 1.5325. Greens draws the same small square in either
 * holder and returns the green value of each pixel.
 */
using System.Runtime.InteropServices;

namespace Hollowmere.Game.Tests;

public class KeptPanelTests
{
    [AvaloniaTheory]
    [InlineData(400)]
    [InlineData(427)]
    [InlineData(613)]
    public void What_is_kept_is_as_sharp_as_what_is_drawn_and_follows_a_change(int width) =>
        Assert.Equal(Greens(new Decorator { ClipToBounds = true }, width), Greens(new KeptPanel(), width), (a, b) => Math.Abs(a - b) <= 2);

    static List<int> Greens(Decorator holder, int width)
    {
        var mark = new Border { Background = Brushes.Red, Width = 9, Height = 9, Margin = new(300, 150, 0, 0) };
        (holder.Width, holder.Height, holder.Child) = (400, 225, mark);
        var stage = new Viewbox { Child = holder, VerticalAlignment = VerticalAlignment.Top };
        var window = new Window { Width = width, Height = 400, Content = new Panel { Background = Brushes.Black, Children = { stage } } };
        window.Show();
        // The red frame has to be drawn first, so that there is something kept. Red has green 0
        // and lime 255, so a stale picture would show.
        window.CaptureRenderedFrame()!.Dispose();
        mark.Background = Brushes.Lime;
        using var frame = window.CaptureRenderedFrame()!;
        window.Close();
        using var pixels = frame.Lock();
        return [.. Enumerable.Range(0, 400 * pixels.RowBytes / 4).Select(pixel => (int)Marshal.ReadByte(pixels.Address + 4 * pixel + 1))];
    }
}
