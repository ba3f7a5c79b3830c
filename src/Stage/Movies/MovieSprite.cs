using System.Numerics;

namespace Hollowmere.Stage;

/// <summary>A playing movie that stands in a <see cref="WorldView"/> by its origin, until its lifetime ends.</summary>
public sealed class MovieSprite
{
    const float PixelsPerUnit = 100;

    readonly WorldView world;
    readonly Projector projector = new();
    readonly Sprite sprite;
    Vector2 lastScale;

    public MovieSprite(WorldView world, int layer, CancellationToken lifetime)
    {
        this.world = world;
        sprite = world.Add(new Sprite { Layer = layer, Pivot = Sprite.TopLeft }, lifetime);
        // Two listeners, because one who hears of a frame may end the lifetime.
        Frames.Clock.OnUpdate.Listen(() => LWF.KeepTime(Frames.Clock, LWF.Visible), lifetime);
        Frames.Clock.OnUpdate.Listen(Update, lifetime);
        lifetime.Register(projector.Release);
    }

    public QuorvLWF LWF { get; set; } = new();

    /// <summary>In world units.</summary>
    public Vector2 Position { get; set; }

    /// <summary>At 1, a hundred of the movie's pixels make a world unit. A negative number mirrors.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    public int Order { set => sprite.Order = value; }

    void Update()
    {
        var wanted = Scale * world.PixelsPerUnit / PixelsPerUnit;
        sprite.IsVisible = LWF is { Visible: true, Movie: not null } && wanted is { X: not 0, Y: not 0 };
        if (sprite.IsVisible) Show(LWF.Movie!, LWF.CurrentFrame, wanted);
        else projector.Release();
        lastScale = wanted;
    }

    void Show(Movie movie, int frame, Vector2 wanted)
    {
        // While the camera zooms, the pictures at hand are stretched: new ones would each be seen only once.
        var scale = wanted != lastScale && projector.Holds(movie) ? projector.Scale : wanted;
        var cel = projector.Show(movie, frame, scale);
        var offset = (cel.Corner / scale - movie.Origin) * Scale / PixelsPerUnit;
        sprite.Picture = cel.Picture;
        sprite.Scale = Scale / scale;
        sprite.Position = Position + offset with { Y = -offset.Y };
    }
}
