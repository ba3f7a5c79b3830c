/*
 * Times two ways of drawing the same picture into bitmaps of 1280 by 720: a world of sprites
 * rendered by the toolkit, and bare Skia calls on a raster surface. Run builds both scenes from
 * the same two images, then hands Ours and Straight to Ratio. Both take their positions from
 * Place, which reads the shared clock; Ours turns that clock and Straight leaves it alone.
 */
using System.Numerics;
using Avalonia.Media.Imaging;
using SkiaSharp;

namespace Hollowmere.Bench;

/// <summary>
/// A frame of the world, from the clock's step to the pixels, against bare Skia calls. Both draw into a bitmap:
/// a headless window spends more time on handing a frame over than either spends on drawing it.
/// </summary>
sealed class MovingSpritesBenchmark : Benchmark
{
    const int Count = 300, PixelsPerUnit = 60;

    public override IEnumerable<Figure> Run()
    {
        var clock = Frames.Clock = new();
        using var backdrop = Disc(1280, 720, SKColors.DarkOliveGreen);
        using var puppet = Disc(110, 130, SKColors.Transparent);
        var world = new WorldView { Camera = { Size = 6 } };
        world.Add(new Sprite { Picture = backdrop, PixelsPerUnit = PixelsPerUnit });
        // ToList makes the lazy query run here, once; without it, every later enumeration would
        // add sprites to the world again. Order runs from 1 to 15 and then starts over, so each
        // order holds 20 of the 300 sprites.
        var sprites = Enumerable.Range(0, Count).Select(i => world.Add(new Sprite { Picture = puppet, Order = 1 + i % 15 })).ToList();
        var window = new Window { Width = 1280, Height = 720, Content = world };
        window.Show();
        using var target = new RenderTargetBitmap(new PixelSize(1280, 720));
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));

        yield return Ratio($"A frame of {Count} moving sprites against straight Skia", Ours, Straight, atMost: 1.3);
        window.Close();

        Vector2 Place(int i) => new(9 * MathF.Sin(i + (float)clock.Time), 5 * MathF.Cos(i * 1.7f + (float)clock.Time));

        void Ours()
        {
            for (var i = 0; i < Count; i++) sprites[i].Position = Place(i);
            clock.Turn();
            target.Render(world);
        }

        void Straight()
        {
            surface.Canvas.DrawImage(backdrop, 0, 0, SKSamplingOptions.Default);
            for (var i = 0; i < Count; i++)
            {
                var place = Place(i) * PixelsPerUnit;
                // The world's origin is the frame's centre and its y points up, hence the minus.
                // The puppet's 110 by 130 pixels shrink by 0.6 to 66 by 78, so its corner lies at
                // 640 - 33 = 607 and 360 - 39 = 321. At the utmost x of 9 units the box spans 1147
                // to 1213, still inside the frame.
                var box = SKRect.Create(607 + place.X, 321 - place.Y, 66, 78);
                surface.Canvas.DrawImage(puppet, box, new SKSamplingOptions(SKFilterMode.Linear));
            }
        }
    }

    static SKImage Disc(int width, int height, SKColor ground)
    {
        // An opaque ground lets Skia copy the backdrop without blending, while the puppet's
        // transparent corners need an alpha channel.
        var alpha = ground.Alpha == 255 ? SKAlphaType.Opaque : SKAlphaType.Premul;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, alpha));
        using var paint = new SKPaint { Color = SKColors.Firebrick, IsAntialias = true };
        surface.Canvas.Clear(ground);
        surface.Canvas.DrawOval(SKRect.Create(width, height), paint);
        return surface.Snapshot();
    }
}
