using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>A picture that stands in a <see cref="WorldView"/>. Set what you like; the view notices at the end of the frame.</summary>
public sealed class Sprite
{
    public static readonly Vector2 Middle = new(0.5f, 0.5f), TopLeft = new(0, 1);

    /// <summary>Pixels, not a file that is yet to be decoded. It stays its owner's, who may dispose of it at any time.</summary>
    public SKImage? Picture { get; set; }

    /// <summary>Where the pivot is, in world units, y upwards.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The point that the picture is held by: 0, 0 is its lower left corner and 1, 1 its upper right.</summary>
    public Vector2 Pivot { get; set; } = Middle;

    /// <summary>A negative number mirrors about the pivot.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>Degrees about the pivot, against the clock.</summary>
    public float Rotation { get; set; }

    public float PixelsPerUnit { get; set; } = 100;
    public float Alpha { get; set; } = 1;

    /// <summary>Multiplies the picture's colours. Each tint costs a copy of the picture, so fade with <see cref="Alpha"/>.</summary>
    public Color Tint { get; set; } = Colors.White;

    public bool IsVisible { get; set; } = true;

    /// <summary>Higher layers lie in front; within a layer higher orders; among equals, what was added later.</summary>
    public int Layer { get; set; }

    public int Order { get; set; }

    internal bool Shows => IsVisible && Alpha > 0 && Picture is { Handle: not 0 };

    /// <summary>From the picture's pixels to the world.</summary>
    internal Matrix3x2 Placement =>
        Matrix3x2.CreateTranslation(-Pivot.X * Picture!.Width, (Pivot.Y - 1) * Picture.Height)
        * Matrix3x2.CreateScale(Scale.X / PixelsPerUnit, -Scale.Y / PixelsPerUnit)
        * Matrix3x2.CreateRotation(float.DegreesToRadians(Rotation))
        * Matrix3x2.CreateTranslation(Position);
}
