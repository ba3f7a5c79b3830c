using SkiaSharp;

namespace Hollowmere.Game;

/// <summary>A phone's landscape comes cut up, to fit two square textures of 2048 and 1024 pixels.</summary>
static class StitchedBackground
{
    static readonly SKImageInfo Whole = new(3000, 1600, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);

    /// <summary>Where each tile lies in its texture, and where its corner belongs in the landscape; y downwards.</summary>
    static readonly (bool IsInMain, SKRectI Cut, SKPointI Place)[] Tiles =
    [
        (true, SKRectI.Create(0, 0, 2048, 1600), new(0, 0)),
        (true, SKRectI.Create(0, 1600, 952, 448), new(2048, 0)),
        (true, SKRectI.Create(952, 1600, 952, 448), new(2048, 448)),
        (false, SKRectI.Create(0, 0, 952, 704), new(2048, 896)),
    ];

    /// <summary>Makes one picture of the two files, so that no seam opens while the camera moves. Safe on any thread.</summary>
    public static SKImage Stitch(byte[] mainFile, byte[] secondaryFile)
    {
        using SKImage main = PictureFile.DecodeSprite(mainFile), secondary = PictureFile.DecodeSprite(secondaryFile);
        using var surface = SKSurface.Create(Whole);
        foreach (var (isInMain, cut, place) in Tiles)
            surface.Canvas.DrawImage(isInMain ? main : secondary, cut, SKRectI.Create(place, cut.Size), SKSamplingOptions.Default);
        return surface.Snapshot();
    }
}
