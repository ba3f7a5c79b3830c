using System.Numerics;

namespace Hollowmere.Stage;

/// <summary>The frames of one movie at one size that have been needed so far. It lasts as long as a projector holds it.</summary>
sealed class Reel(int frames)
{
    public Cel?[] Cels { get; } = new Cel?[frames];
    public long Bytes { get; set; }
    public int Projectors { get; set; }
}

/// <summary>Gets the pictures for one place where movies are shown, from a reel that it shares with all who show the same.</summary>
sealed class Projector
{
    /// <summary>How much a reel may hold. The further frames of a long, large movie are painted each time they are needed.</summary>
    const long MostBytesOfAReel = 48_000_000;

    Movie? movie;
    Reel? reel;
    (int Frame, Cel? Cel) own;

    /// <summary>How many of the screen's pixels one of the movie's takes up, in the pictures that are handed out now.</summary>
    public Vector2 Scale { get; private set; }

    public bool Holds(Movie wanted) => movie == wanted;

    /// <summary>The cel is good until the next call.</summary>
    public Cel Show(Movie wanted, int frame, Vector2 scale)
    {
        if (wanted != movie || scale != Scale) Mount(wanted, scale);
        if (reel!.Cels[frame - 1] is { } shared) return shared;
        if (own.Frame == frame) return own.Cel!;

        var cel = Cel.Paint(wanted, frame, scale);
        if (reel.Bytes + cel.Bytes <= MostBytesOfAReel)
        {
            reel.Bytes += cel.Bytes;
            return reel.Cels[frame - 1] = cel;
        }
        own.Cel?.Dispose();
        own = (frame, cel);
        return cel;
    }

    public void Release()
    {
        if (reel is not null && --reel.Projectors == 0)
        {
            foreach (var cel in reel.Cels) cel?.Dispose();
            movie!.Reels.Remove(Scale);
        }
        own.Cel?.Dispose();
        movie = null;
        reel = null;
        own = default;
    }

    void Mount(Movie wanted, Vector2 scale)
    {
        Release();
        (movie, Scale) = (wanted, scale);
        if (!movie.Reels.TryGetValue(scale, out reel)) movie.Reels[scale] = reel = new(movie.Frames);
        reel.Projectors++;
    }
}
