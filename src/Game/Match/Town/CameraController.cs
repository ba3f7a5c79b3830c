using System.Numerics;

namespace Hollowmere.Game;

/// <summary>Moves the town's camera, one motion at a time, and lets the player drag it. A size is half the height that is seen.</summary>
public sealed class CameraController
{
    public const float DefaultSize = 5.7f;

    /// <summary>A little low, so that the names of the near row stay clear of the frame.</summary>
    public static readonly Vector2 DefaultPosition = new(0, -0.5f);

    static readonly Vector2 TownReach = new(15, 8), DragReach = new(6.75f, 3);

    readonly WorldView world;
    readonly CancellationToken lifetime;
    Routine? motion, following;
    Point? pointerWas;

    public CameraController(WorldView world, CancellationToken lifetime)
    {
        (this.world, this.lifetime) = (world, lifetime);
        (Camera.Position, Camera.Size, Camera.Reach) = (DefaultPosition, DefaultSize, TownReach);
        world.PointerPressed += (_, e) => pointerWas = e.Properties.IsLeftButtonPressed ? e.GetPosition(world) : null;
        world.PointerMoved += (_, e) => Drag(e.GetPosition(world));
        world.PointerReleased += (_, _) => pointerWas = null;
        world.PointerCaptureLost += (_, _) => pointerWas = null;
    }

    public bool ManualControlEnabled { get; set; } = true;

    /// <summary>The size that a reset returns to.</summary>
    public float ZoomedDefaultSize { get; private set; } = DefaultSize;

    /// <summary>While there is one, the camera stays on it and cannot be dragged.</summary>
    public GameCharacterController? FollowCharacter
    {
        get;
        set
        {
            field = value;
            following?.Stop();
            following = value is null ? null : Frames.Clock.Run(Follow(value), lifetime);
        }
    }

    WorldCamera Camera => world.Camera;

    /// <summary>Not always the camera's position: the view stops at the edge of the town's picture.</summary>
    Vector2 Seen => world.Bounds.Height > 0 ? world.ScreenToWorld(new Rect(world.Bounds.Size).Center) : Camera.Position;

    public void FocusCameraOn(Vector2 target, float duration, float zoom) => Move(target, zoom, duration, Ease.InOut);

    public void ResetCameraFocus(float duration) => Move(DefaultPosition, ZoomedDefaultSize, duration);

    public void Zoom(float duration, float zoom, bool setNewZoomedDefaultSize)
    {
        if (setNewZoomedDefaultSize) ZoomedDefaultSize = zoom;
        Move(null, zoom, duration);
    }

    /// <param name="target">Null leaves the position alone.</param>
    void Move(Vector2? target, float size, float duration, Func<double, double>? ease = null)
    {
        motion?.Stop();
        if ((Camera.Position, Camera.Size) == (target ?? Camera.Position, size)) return;
        var (start, startSize) = (Seen, Camera.Size);
        motion = Frames.Clock.Run(Frames.Clock.Over(duration, share =>
        {
            var progress = (float)(ease?.Invoke(share) ?? share);
            Camera.Size = float.Lerp(startSize, size, progress);
            if (target is { } end) Camera.Position = Vector2.Lerp(start, end, progress);
        }), lifetime);
    }

    IEnumerable<Wait> Follow(GameCharacterController character)
    {
        while (true)
        {
            Camera.Position = character.Position;
            yield return Wait.Frame;
        }
    }

    void Drag(Point pointer)
    {
        if (pointerWas is not { } before) return;
        pointerWas = pointer;
        if (!ManualControlEnabled || FollowCharacter is not null) return;
        var reach = DragReach * DefaultSize / ZoomedDefaultSize;
        Camera.Position = Vector2.Clamp(Seen + world.ScreenToWorld(before) - world.ScreenToWorld(pointer), -reach, reach);
    }
}
