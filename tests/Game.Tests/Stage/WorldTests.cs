/*
 * Tests what WorldView draws by reading single pixels of a rendered frame. Sprites are placed in
 * world units with y upwards; Pixel then lets the clock turn, captures the window and reads one
 * colour. The pictures have two halves or one plain colour, so that a pixel tells what lies there.
 * The window is opened by the constructor and closed by Dispose.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Avalonia.Threading;
using SkiaSharp;

namespace Hollowmere.Game.Tests;

/// <summary>The view is 400 x 200 and shows 20 x 10 units, so a unit is 20 pixels and the origin lies at 200, 100.</summary>
public sealed class WorldTests : IDisposable
{
    /// <summary>
    /// Field initialisers run from top to bottom, so the new clock is in place before the view is
    /// made.
    /// </summary>
    readonly Clock clock = Frames.Clock = new();
    readonly WorldView world = new();
    readonly Window window;

    public WorldTests()
    {
        window = new Window { Width = 400, Height = 200, Content = new Panel { Background = Brushes.Black, Children = { world } } };
        window.Show();
    }

    public void Dispose() => window.Close();

    /// <summary>
    /// The picture of 200 x 100 covers 40 x 20 pixels, and position 1, 1 lies at pixel 220, 80.
    /// With the pivot in the middle the halves are centred on 210 and 230. A turn of 90 degrees
    /// goes anticlockwise and brings blue to the top.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(0.5f, 0.5f, 1, 0, 210, 80, 230, 80)]
    [InlineData(0, 1, 1, 0, 230, 90, 250, 90)]
    [InlineData(0, 0, -1, 0, 210, 70, 190, 70)]
    [InlineData(0.5f, 0.5f, 1, 90, 220, 90, 220, 70)]
    public void A_sprite_hangs_mirrors_and_turns_about_its_pivot(
        float pivotX, float pivotY, float scaleX, float rotation, int redX, int redY, int blueX, int blueY)
    {
        var picture = Picture(200, 100, SKColors.Red, SKColors.Blue);
        var sprite = world.Add(new Sprite { Picture = picture, Position = new(1, 1) });
        (sprite.Pivot, sprite.Scale, sprite.Rotation) = (new(pivotX, pivotY), new(scaleX, 1), rotation);
        Assert.Equal((Colors.Red, Colors.Blue), (Pixel(redX, redY), Pixel(blueX, blueY)));
    }

    [AvaloniaFact]
    public void Layer_beats_order_and_tint_and_alpha_show()
    {
        var white = Picture(100, 100, SKColors.White, SKColors.White);
        var front = world.Add(new Sprite { Picture = white, Tint = Colors.Red, Layer = 1 });
        var middle = world.Add(new Sprite { Picture = white, Tint = Colors.Lime, Order = 9 });
        world.Add(new Sprite { Picture = white, Tint = Colors.Blue });
        Assert.Equal(Colors.Red, Pixel(200, 100));
        world.Remove(front);
        Assert.Equal(Colors.Lime, Pixel(200, 100));
        middle.Alpha = 0.2f;
        // A fifth of lime over blue: 0.2 x 255 = 51 of green and 0.8 x 255 = 204 of blue.
        Assert.Equal(Color.FromRgb(0, 51, 204), Pixel(200, 100));
        white.Dispose();
        Assert.Equal(Colors.Black, Pixel(200, 100));
    }

    [AvaloniaFact]
    public void Big_pictures_follow_the_camera_to_the_edge_of_the_world()
    {
        world.Add(new Sprite { Picture = Picture(2000, 1000, SKColors.Red, SKColors.Blue) });
        Assert.Equal((Colors.Red, Colors.Blue), (Pixel(199, 100), Pixel(200, 100)));

        (world.Camera.Size, world.Camera.Position, world.Camera.Reach) = (2.5f, new(2, 99), new(10, 5));
        // Size is half the height in view, so 2.5 makes a unit 40 pixels. Reach holds the camera's
        // y at 5 - 2.5 = 2.5 instead of 99, while x stays at 2. The middle of the picture thus
        // comes to pixel 200 - 2 x 40 = 120.
        Assert.Equal((Colors.Red, Colors.Blue), (Pixel(118, 0), Pixel(121, 0)));
        Assert.True(Vector2.Distance(new(-3, 5), world.ScreenToWorld(default)) < 0.001f);
    }

    [AvaloniaTheory, InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void Soft_edges_blur_no_picture_at_rest(int level)
    {
        world.SetValue(WorldView.AntiAliasingProperty, level);
        world.Add(new Sprite { Picture = Picture(2000, 1000, SKColors.Red, SKColors.Blue) });
        clock.Pass(1);
        Assert.Equal((Colors.Red, Colors.Blue), (Pixel(199, 100), Pixel(200, 100)));
    }

    [AvaloniaFact]
    public void A_still_world_is_not_drawn_again()
    {
        // Drawing on the picture behind the view's back shows only if the view draws anew.
        using var pixels = new SKBitmap(100, 100);
        pixels.Erase(SKColors.Red);
        var sprite = world.Add(new Sprite { Picture = SKImage.FromPixels(pixels.PeekPixels()) });
        Assert.Equal(Colors.Red, Pixel(200, 100));
        pixels.Erase(SKColors.Blue);
        // An equal value must not count as a change. Clock, jobs and drawing timer are then run by
        // hand, so that a view which did ask to be drawn would show blue.
        sprite.Position = sprite.Position;
        clock.Turn();
        Dispatcher.UIThread.RunJobs();
        AvaloniaHeadlessPlatform.ForceRenderTimerTick();
        Assert.Equal(Colors.Red, Pixel(200, 100));
        sprite.Position = new(0.1f, 0);
        Assert.Equal(Colors.Blue, Pixel(200, 100));
    }

    [AvaloniaFact]
    public void Particles_stay_in_their_area_and_go_with_their_lifetime()
    {
        using var life = new CancellationTokenSource();
        new Particles(50, Reach: new(0.1f, 0.1f), Wind: new(3, -2)) { Sway = 1, Spin = 90 }
            .Start(world, [Picture(100, 100, SKColors.White, SKColors.White)], new Random(1), life.Token);
        // In ten seconds the wind alone would carry a particle 30 units to the right. The reach
        // keeps it within 0.1 of the middle, where a picture one unit wide still covers the pixel.
        clock.Pass(10);
        Assert.Equal(Colors.White, Pixel(200, 100));
        life.Cancel();
        Assert.Equal(Colors.Black, Pixel(200, 100));
    }

    static SKImage Picture(int width, int height, SKColor left, SKColor right)
    {
        using var pixels = new SKBitmap(width, height);
        pixels.Erase(left);
        pixels.Erase(right, new SKRectI(width / 2, 0, width, height));
        return SKImage.FromBitmap(pixels);
    }

    Color Pixel(int x, int y)
    {
        clock.Turn();
        using var frame = window.CaptureRenderedFrame()!;
        using var pixels = frame.Lock();
        // A row may take more bytes than its pixels, hence RowBytes. FromUInt32 wants alpha in the
        // top byte and blue in the lowest, which on a little-endian machine means blue, green,
        // red, alpha in memory.
        return Color.FromUInt32((uint)Marshal.ReadInt32(pixels.Address + y * pixels.RowBytes + 4 * x));
    }
}
