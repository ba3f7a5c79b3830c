using Avalonia.Media.Imaging;
using SkiaSharp;

namespace Hollowmere.Bench;

/// <summary>
/// A frame of the match by day: fifteen puppets and their pets in motion, the HUD, and a chat of 2,000 lines.
/// <para>
/// Ours is all that the program does for a frame in which the puppets have moved: the clock's step, layout, recording, and the
/// toolkit's compositor painting into pixels that the window keeps. Like the real window, it repaints only what has changed.
/// </para>
/// <para>
/// The yardstick is a loop of bare Skia calls that paints the whole frame: the town's own pictures, scaled beforehand and copied to
/// whole pixels, and each panel of the HUD as one ready picture. It shapes no text and draws no path or shadow.
/// </para>
/// </summary>
sealed class MatchFrameBenchmark : Benchmark
{
    static readonly PixelSize Size = new(1280, 720);

    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        var window = r.Canvas!;
        r.LogIn().Seat(RoleIds.Sheriff).FirstDay().Discussion();
        ChatStates.Chatter(r.Find<ChatController>(), 2000);
        r.Pass(8);

        var town = r.Find<GameSceneWorldController>();
        var (sprites, panels) = (Sprites(town.World), Panels(r));
        using var surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height));
        // The first rounds only paint the puppets' pictures and warm the code.
        Ratio("", Ours, Straight, 0);
        r.Discussion().Pass(5);
        yield return Ratio("A frame of town, HUD and 2,000 chat lines against the same pictures in straight Skia", Ours, Straight, 1.5);

        r.Discussion().Pass(5);
        yield return Ratio("A frame that repaints all, as under weather or a moving camera, against the same",
            OursRepaintingAll, Straight, 3);

        void OursRepaintingAll()
        {
            town.World.InvalidateVisual();
            Ours();
        }

        void Ours()
        {
            // A long step, so that every puppet shows another picture.
            r.Clock.Step(1 / 7.0);
            var before = window.Frames;
            if (!SpinWait.SpinUntil(() => window.Paint() > before, 2000)) throw new InvalidOperationException("Nothing has moved.");
        }

        void Straight()
        {
            foreach (var (picture, x, y) in sprites.Concat(panels)) surface.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
        }
    }

    static List<(SKImage, int, int)> Sprites(WorldView world) =>
    [
        .. world.Sprites.Where(sprite => sprite is { IsVisible: true, Alpha: > 0, Picture: not null })
            .OrderBy(sprite => (sprite.Layer, sprite.Order)).Select(sprite =>
            {
                var scale = System.Numerics.Vector2.Abs(sprite.Scale) * world.PixelsPerUnit / sprite.PixelsPerUnit;
                var (width, height) = (Math.Max(1, sprite.Picture!.Width * scale.X), Math.Max(1, sprite.Picture.Height * scale.Y));
                using var scaled = SKSurface.Create(sprite.Picture.Info.WithSize((int)Math.Round(width), (int)Math.Round(height)));
                scaled.Canvas.DrawImage(sprite.Picture, SKRect.Create(width, height), SKSamplingOptions.Default);
                var pivot = world.WorldToScreen(sprite.Position);
                return (scaled.Snapshot(), (int)(pivot.X - sprite.Pivot.X * width), (int)(pivot.Y - (1 - sprite.Pivot.Y) * height));
            }),
    ];

    /// <summary>The HUD is photographed without the town, and cut into its panels and the four sides of the frame.</summary>
    static List<(SKImage, int, int)> Panels(Rehearsal r)
    {
        var town = r.Find<GameSceneWorldController>();
        using var photograph = new RenderTargetBitmap(Size);
        using var pixels = new SKBitmap(Size.Width, Size.Height);
        town.IsVisible = false;
        photograph.Render(r.Find<GameSceneUIController>());
        town.IsVisible = true;
        photograph.CopyPixels(new(Size), pixels.GetPixels(), pixels.ByteCount, pixels.RowBytes);
        using var hud = SKImage.FromBitmap(pixels);

        Control[] panels =
        [
            r.Find<MatchChat>(), r.Find<TargetMenuListController>(), r.Find<Drawer>("RoleCardDrawer"),
            r.Find<Drawer>("GraveyardDrawer"), r.Find<Drawer>("RoleListDrawer"),
            r.Find<Banner>(), r.Find<RingTimer>("Dial"),
            r.Find<Coin>("CurrentPhaseIcon"), r.Find<PaperTools>(), r.Find<Panel>("TopBar"),
        ];
        SKRectI[] frame = [new(0, 0, 1280, 30), new(0, 30, 18, 704), new(1262, 30, 1280, 704), new(0, 704, 1280, 720)];
        return [.. frame.Concat(panels.Select(PlaceOf)).Select(place => (hud.Subset(place), place.Left, place.Top))];

        SKRectI PlaceOf(Control panel)
        {
            var corner = panel.TranslatePoint(default, r.Window)!.Value;
            return SKRectI.Create((int)corner.X, (int)corner.Y, (int)panel.Bounds.Width, (int)panel.Bounds.Height);
        }
    }
}
