using System.Numerics;
using SkiaSharp;

namespace Hollowmere.Game;

/// <summary>What everything in the town is built with, and the lifetime that takes it all down again.</summary>
public sealed record TownSet(WorldView World, IAssetService Assets, AudioController Audio, ServiceLogger Logger, CancellationToken Lifetime)
{
    public static Vector2 Flat(Vector3 place) => new(place.X, place.Y);

    public Routine Run(IEnumerable<Wait> steps) => Frames.Clock.Run(steps, Lifetime);

    public Routine After(double seconds, Action action) => Frames.Clock.After(seconds, action, Lifetime);

    /// <summary>Takes over from the last fade, wherever that has got to.</summary>
    public void Fade(ref Routine? fade, float from, float to, double seconds, Action<float> show)
    {
        fade?.Stop();
        fade = Run(Frames.Clock.Over(seconds, share => show(float.Lerp(from, to, (float)share)), atLeisure: true));
    }

    /// <summary>Goes on at once if the file is there already. A failure is logged, and the town goes on without the file.</summary>
    public Routine When<T>(Task<T> loading, Action<T> use) =>
        Frames.Clock.After(Wait.For(loading), () => use(loading.GetAwaiter().GetResult()), Lifetime);

    public MovieSprite AddMovie() => new(World, Sorting.CharHousePet, Lifetime);

    /// <summary>A sprite that shows a file as soon as it has come.</summary>
    public Sprite Add(Sprite sprite, string file, bool mayBeCompressed = false)
    {
        if (file != "") When(LoadPicture(file, mayBeCompressed), picture => sprite.Picture = picture);
        return World.Add(sprite, Lifetime);
    }

    /// <summary>A sprite that shows a landscape as soon as both its halves have come.</summary>
    public Sprite AddStitched(Sprite sprite, string main, string secondary)
    {
        var lifetime = Lifetime;
        When(Task.WhenAll(Assets.GetNativeTexture2D(main, bytes => bytes), Assets.GetNativeTexture2D(secondary, bytes => bytes)), files =>
            When(Frames.Clock.InBackground(() => Owned(StitchedBackground.Stitch(files[0], files[1]), lifetime)),
                picture => sprite.Picture = picture));
        return World.Add(sprite, Lifetime);
    }

    /// <summary>
    /// Keeps a large picture that fades in and out only while it is seen: it is let go whenever its alpha is 0. It is fetched at once all
    /// the same, so that its first showing does not wait for the server.
    /// </summary>
    public Sprite KeepWhileSeen(Sprite sprite, Action<TownSet, Sprite> add)
    {
        Run(Steps());
        return sprite;

        IEnumerable<Wait> Steps()
        {
            while (true)
            {
                using var showing = CancellationTokenSource.CreateLinkedTokenSource(Lifetime);
                add(this with { Lifetime = showing.Token }, sprite);
                yield return Wait.Until(() => sprite is { Alpha: 0, Picture: not null });
                showing.Cancel();
                sprite.Picture = null;
                yield return Wait.Until(() => sprite.Alpha > 0);
            }
        }
    }

    /// <summary>The pixels are freed when the lifetime ends, also if they come later than that.</summary>
    static SKImage Owned(SKImage picture, CancellationToken lifetime)
    {
        lifetime.Register(picture.Dispose);
        return picture;
    }

    Task<SKImage> LoadPicture(string file, bool mayBeCompressed)
    {
        var lifetime = Lifetime;
        return mayBeCompressed ? Assets.GetNativeTexture2D(file, Decode) : Assets.GetTexture2D(file, Decode);

        SKImage Decode(byte[] bytes) => Owned(PictureFile.DecodeSprite(bytes), lifetime);
    }
}
