using System.Numerics;

namespace Hollowmere.Stage;

/// <summary>Which part of the world a <see cref="WorldView"/> shows.</summary>
public sealed class WorldCamera
{
    /// <summary>The point in the middle of the view.</summary>
    public Vector2 Position { get; set; }

    /// <summary>Half the height that is seen, in world units.</summary>
    public float Size { get; set; } = 5;

    /// <summary>How far the world reaches from its origin. Wherever the camera is sent, nothing beyond comes into view.</summary>
    public Vector2 Reach { get; set; } = new(float.PositiveInfinity);

    /// <summary>From the world to a view of this size.</summary>
    internal Matrix3x2 Projection(Size view)
    {
        var middle = new Vector2((float)view.Width, (float)view.Height) / 2;
        var scale = middle.Y / Size;
        var room = Vector2.Max(Vector2.Zero, Reach - middle / scale);
        return Matrix3x2.CreateTranslation(-Vector2.Clamp(Position, -room, room))
            * Matrix3x2.CreateScale(scale, -scale)
            * Matrix3x2.CreateTranslation(middle);
    }
}
