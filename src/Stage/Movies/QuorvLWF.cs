namespace Hollowmere.Stage;

/// <summary>
/// One playing of a movie: a range of frames, once or in a loop. A <see cref="MovieView"/> or a <see cref="MovieSprite"/> advances
/// and shows it. It takes orders before its movie has come. Any frame below 1 means the first.
/// </summary>
public sealed class QuorvLWF
{
    /// <summary>Rounding: sixty frames of a sixtieth of a second do not quite add up to one second.</summary>
    const double Rounding = 1e-6;

    double framesDue;
    int? comingFrame;

    public Movie? Movie { get; private set; }
    public int StartFrame { get; set; }

    /// <summary>0 or less counts back from the end: 0 is the last frame, -1 the one before.</summary>
    public int EndFrame { get; set; }

    public int LoopTo { get; set; }
    public bool Looping { get; set; } = true;

    /// <summary>A hidden movie plays on, but holds no pictures.</summary>
    public bool Visible { get; set; } = true;

    /// <summary>0 until the movie has come.</summary>
    public int CurrentFrame { get; private set; }

    public int TotalFrames => Movie?.Frames ?? 0;
    public bool IsPlaying { get; private set; }

    public Signal<QuorvLWF> OnLwfMovieLoaded { get; } = new();

    /// <summary>Raised for every frame passed, also for those that a slow machine never shows; never from within an order.</summary>
    public Signal<QuorvLWF> OnMovieFrame { get; } = new();

    public void LoadLWF(Movie movie, bool autoPlay = true)
    {
        Movie = movie;
        GoTo(autoPlay && !IsPlaying ? 1 : StartFrame, play: IsPlaying || autoPlay);
        OnLwfMovieLoaded.Raise(this);
    }

    public void Play(int startFrame, int endFrame, int loopFrame, bool looping)
    {
        StartFrame = startFrame;
        EndFrame = endFrame;
        LoopTo = loopFrame;
        Looping = looping;
        Play();
    }

    public void Play() => GoTo(StartFrame, play: true);

    /// <summary>Goes back to the start frame and stays there.</summary>
    public void Stop() => GoTo(StartFrame, play: false);

    /// <summary>Goes on from a frame, and keeps the range and the loop.</summary>
    public void GoTo(int frame, bool play = true)
    {
        IsPlaying = play;
        if (Movie is null) return;
        comingFrame = CurrentFrame = Within(frame);
        framesDue = 1;
    }

    /// <summary>All movies of one speed turn their pictures on one beat, so that a crowd is drawn no more often than one.</summary>
    public void KeepTime(Clock clock, bool isSeen)
    {
        if (Movie is not { FramesPerSecond: var speed }) return;
        var beat = Math.Floor(clock.Time * speed + Rounding);
        Advance((beat - Math.Floor((clock.Time - clock.Delta) * speed + Rounding)) / speed);
        if (isSeen && IsPlaying) clock.StepWithin((beat + 1) / speed - clock.Time);
    }

    public void Advance(double seconds)
    {
        if (Movie is null || !IsPlaying) return;
        framesDue += seconds * Movie.FramesPerSecond;
        // Counted beforehand, so that a listener who jumps at every frame cannot keep the loop going.
        var count = (int)(framesDue + Rounding);
        for (framesDue -= count; count > 0 && IsPlaying; count--) EnterNextFrame();
    }

    void EnterNextFrame()
    {
        CurrentFrame = comingFrame ?? CurrentFrame % TotalFrames + 1;
        comingFrame = null;
        OnMovieFrame.Raise(this);
        if (comingFrame is not null || CurrentFrame != Within(EndFrame > 0 ? EndFrame : EndFrame + TotalFrames)) return;
        if (Looping) comingFrame = Within(LoopTo);
        else IsPlaying = false;
    }

    int Within(int frame) => Math.Clamp(frame, 1, TotalFrames);
}
