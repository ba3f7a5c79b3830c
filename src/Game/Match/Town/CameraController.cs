using System.Numerics;

namespace Hollowmere.Game;

/// <summary>Moves the town's camera, one motion at a time, and lets the player drag it. A size is half the height that is seen.</summary>
public sealed class CameraController
{
    public const float DefaultSize = 6;

    static readonly Vector2 TownReach = new(15, 8), DragReach = new(6.75f, 3);

    readonly WorldView world;
    readonly CancellationToken lifetime;
    Routine? motion;
    Point? pointerWas;

    public CameraController(WorldView world, CancellationToken lifetime)
    {
        (this.world, this.lifetime) = (world, lifetime);
        (Camera.Size, Camera.Reach) = (DefaultSize, TownReach);
        world.PointerPressed += (_, e) => pointerWas = e.Properties.IsLeftButtonPressed ? e.GetPosition(world) : null;
        world.PointerMoved += (_, e) => Drag(e.GetPosition(world));
        world.PointerReleased += (_, _) => pointerWas = null;
        world.PointerCaptureLost += (_, _) => pointerWas = null;
    }

    public bool ManualControlEnabled { get; set; } = true;

    WorldCamera Camera => world.Camera;

    /// <summary>Not always the camera's position: the view stops at the edge of the town's picture.</summary>
    Vector2 Seen => world.Bounds.Height > 0 ? world.ScreenToWorld(new Rect(world.Bounds.Size).Center) : Camera.Position;

    public void FocusCameraOn(Vector2 target, float duration, float zoom) =>
        Move(target, zoom, duration, share => share * share * (3 - 2 * share));

    public void ResetCameraFocus(float duration) => Move(Vector2.Zero, DefaultSize, duration, share => share);

    void Move(Vector2 target, float size, float duration, Func<float, float> curve)
    {
        motion?.Stop();
        if ((Camera.Position, Camera.Size) == (target, size)) return;
        var (start, startSize) = (Seen, Camera.Size);
        motion = Frames.Clock.Run(Frames.Clock.Over(duration, share =>
        {
            var progress = curve((float)share);
            (Camera.Position, Camera.Size) = (Vector2.Lerp(start, target, progress), float.Lerp(startSize, size, progress));
        }), lifetime);
    }

    void Drag(Point pointer)
    {
        if (pointerWas is not { } before) return;
        pointerWas = pointer;
        if (!ManualControlEnabled) return;
        Camera.Position = Vector2.Clamp(Seen + world.ScreenToWorld(before) - world.ScreenToWorld(pointer), -DragReach, DragReach);
    }
}
