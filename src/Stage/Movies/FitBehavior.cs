using System.Numerics;

namespace Hollowmere.Stage;

/// <summary>How a movie is fitted into a rectangle. None puts its origin on the rectangle's middle; all others its own middle.</summary>
public enum FitBehavior { None, Fit, FitX, FitY, Fill, Stretch, Center }

public static class Fitting
{
    public static Vector2 Scale(this FitBehavior fit, Vector2 movie, Vector2 room)
    {
        var scale = room / movie;
        return fit switch
        {
            FitBehavior.None or FitBehavior.Center => Vector2.One,
            FitBehavior.Fit => new(Math.Min(scale.X, scale.Y)),
            FitBehavior.FitX => new(scale.X),
            FitBehavior.FitY => new(scale.Y),
            FitBehavior.Fill => new(Math.Max(scale.X, scale.Y)),
            _ => scale,
        };
    }
}
