using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Stage;

/// <summary>Things adrift in a world, such as leaves or snow. What leaves the area at one side comes back at the other.</summary>
/// <param name="Count">How many there are in the whole area.</param>
/// <param name="Reach">Half the area's width and height, in world units.</param>
/// <param name="Wind">World units a second. Small particles seem farther away, and drift more slowly.</param>
public sealed record Particles(int Count, Vector2 Reach, Vector2 Wind)
{
    public Vector2 Middle { get; init; }
    public float SmallestScale { get; init; } = 0.5f;

    /// <summary>How far they swing sideways, in world units.</summary>
    public float Sway { get; init; }

    /// <summary>The most degrees a second that one turns.</summary>
    public float Spin { get; init; }

    public int Layer { get; init; }

    /// <summary>Fills the area at once, with the pictures in turns, and keeps them moving until the lifetime ends.</summary>
    public void Start(WorldView world, IReadOnlyList<SKImage> pictures, Random random, CancellationToken lifetime)
    {
        var clock = Frames.Clock;
        float Chance() => random.NextSingle() * 2 - 1;
        var swarm = Enumerable.Range(0, Count).Select(i =>
        {
            var scale = new Vector2(float.Lerp(SmallestScale, 1, random.NextSingle()));
            var sprite = world.Add(new Sprite { Picture = pictures[i % pictures.Count], Scale = scale, Layer = Layer }, lifetime);
            return (Sprite: sprite, Start: Reach * new Vector2(Chance(), Chance()), Whim: Chance());
        }).ToList();

        Move();
        clock.OnUpdate.Listen(Move, lifetime);

        void Move()
        {
            clock.StepWithin(0);
            foreach (var (sprite, start, whim) in swarm)
            {
                var way = clock.Time * sprite.Scale.X;
                var x = start.X + Wind.X * way + Sway * Math.Sin(way + whim * Math.PI);
                sprite.Position = Middle + new Vector2(Wrap(x, Reach.X), Wrap(start.Y + Wind.Y * way, Reach.Y));
                sprite.Rotation = (float)(Spin * whim * clock.Time % 360);
            }
        }
    }

    static float Wrap(double place, float reach) => (float)Math.IEEERemainder(place, 2 * reach);
}
