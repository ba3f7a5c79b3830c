using SkiaSharp;

namespace Hollowmere.Gallery;

/// <summary>Quick ways past what a rehearsal is not about.</summary>
public static class Shortcuts
{
    static readonly byte[] Speck = PaintSpeck();

    /// <summary>Makes every picture one pixel, for tests at which nobody looks: decoding the real ones takes most of their time.</summary>
    public static Rehearsal WithoutScenery(this Rehearsal r)
    {
        r.Town.Shelf!.StandIn = name => name.EndsWith(".webp", StringComparison.Ordinal) ? Speck : null;
        return r;
    }

    public static Rehearsal WithScenery(this Rehearsal r)
    {
        r.Town.Shelf!.StandIn = null;
        return r;
    }

    /// <summary>Passes scenes without laying them out, so that they ask for no pictures, and leaves the stage empty for the next.</summary>
    public static Rehearsal Unseen(this Rehearsal r, Action passScenes)
    {
        var stage = r.Window.Theatre.Scenes;
        stage.IsVisible = false;
        passScenes();
        stage.Children.Clear();
        stage.IsVisible = true;
        return r;
    }

    public static Rehearsal OpenUnseen(this Rehearsal r) => GlobalServiceLocator.IsReady ? r : r.Unseen(() => r.Open());

    public static Rehearsal LogInUnseen(this Rehearsal r) => r.Unseen(() => r.LogIn());

    static byte[] PaintSpeck()
    {
        using var speck = new SKBitmap(1, 1);
        speck.Erase(SKColors.Gray);
        using var file = speck.Encode(SKEncodedImageFormat.Webp, quality: 100);
        return file.ToArray();
    }
}
