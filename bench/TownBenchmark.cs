/*
 * Measures one rehearsed town twice over. Frame first compares rendering it with copying a like
 * number of plain patches by Skia. Then forty matches are gathered on the same Rehearsal, and the
 * process's memory after the last is set against that after the fourth.
 */
using Avalonia.Media.Imaging;
using SkiaSharp;

namespace Hollowmere.Bench;

/// <summary>The town without its HUD: what a frame costs, and what is left of it after many matches.</summary>
sealed class TownBenchmark : Benchmark
{
    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        yield return Frame(r);

        // ToList runs the matches one after another. Index 3 is the fourth, by when caches had
        // time to fill: 300 MB there would allow 330 MB at the end.
        var memory = Enumerable.Range(0, 40).Select(_ => MegabytesAfterAMatch(r)).ToList();
        yield return new("Memory after forty towns against that after the fourth", memory[^1] / memory[3], 1.1, $"[{memory[^1]:0} MB]");
    }

    static Figure Frame(Rehearsal r)
    {
        var town = TownStates.Gather(r);
        r.Pass(4);
        // The toolkit would draw each frame a second time, into the window.
        r.Window.IsVisible = false;
        using var target = new RenderTargetBitmap(new PixelSize(1280, 720));
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720));
        using SKImage backdrop = Patch(1280, 720, 255), gallows = Patch(180, 180, 200);
        // One set of house, puppet, pet and name for each household, made beforehand so that
        // Straight times the copying and not the making.
        var pictures = town.Households
            .Select(_ => (Patch(120, 126, 200), Patch(48, 76, 200), Patch(22, 28, 200), Patch(52, 17, 200))).ToList();
        var figure = Ratio("A frame of the town against as many pictures copied by straight Skia", Ours, Straight, atMost: 1.5);
        // The matches that follow use the same window.
        r.Window.IsVisible = true;
        return figure;

        void Ours()
        {
            // Each frame moves the town on by a fifteenth of a second, so that it is not the same
            // still picture that is drawn again.
            r.Clock.Step(1 / 15.0);
            target.Render(town);
        }

        void Straight()
        {
            var canvas = surface.Canvas;
            // Ours is drawn into a bitmap that the toolkit clears first.
            canvas.Clear();
            canvas.DrawImage(backdrop, 0, 0, SKSamplingOptions.Default);
            canvas.DrawImage(gallows, 560, 400, SKSamplingOptions.Default);
            foreach (var home in town.Households)
            {
                // The seat's position serves as index into the list, so positions must run from 0
                // to one below the number of households. It also spaces the patches 70 pixels
                // apart.
                var (house, puppet, pet, name) = pictures[home.Player.Position];
                var x = 70 * home.Player.Position;
                canvas.DrawImage(house, x, 150, SKSamplingOptions.Default);
                canvas.DrawImage(puppet, x, 400, SKSamplingOptions.Default);
                if (home.Pet is not null) canvas.DrawImage(pet, x, 500, SKSamplingOptions.Default);
                canvas.DrawImage(name, x, 380, SKSamplingOptions.Default);
            }
        }
    }

    static double MegabytesAfterAMatch(Rehearsal r)
    {
        TownStates.Gather(r);
        TownStates.Sleep(r).Show(new Panel());
        // Lines gathered during the match would otherwise stay reachable and count as the town's
        // memory.
        r.Lines.Clear();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The first collection finds objects with finalizers but can't free them yet. Once those
        // have run, the second one can. The working set also holds native memory, such as that of
        // pictures.
        GC.Collect();
        return Environment.WorkingSet / 1e6;
    }

    static SKImage Patch(int width, int height, byte alpha)
    {
        // The backdrop, with alpha 255, can be copied outright, while patches with alpha 200 must
        // be blended.
        var kind = alpha == 255 ? SKAlphaType.Opaque : SKAlphaType.Premul;
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, kind));
        surface.Canvas.Clear(SKColors.Firebrick.WithAlpha(alpha));
        return surface.Snapshot();
    }
}
