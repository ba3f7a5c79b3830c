using System.Numerics;

namespace Hollowmere.Core;

public static class SceneUtilities
{
    /// <summary>The size of the town in the pixels that catalogues place things in.</summary>
    public static readonly Vector2 DesignResolution = new(3000, 1600);

    public const int PixelsPerUnit = 100;

    /// <summary>From design pixels (origin top left, y down) to world units (origin in the middle, y up).</summary>
    public static Vector2 WorldVectorFromDesignCoordinates(float x, float y, Vector2 designResolution, int pixelsPerInch) =>
        new Vector2(x - designResolution.X / 2, designResolution.Y / 2 - y) / pixelsPerInch;

    public static Vector2 WorldVectorFromDesignCoordinates(float x, float y) =>
        WorldVectorFromDesignCoordinates(x, y, DesignResolution, PixelsPerUnit);
}
