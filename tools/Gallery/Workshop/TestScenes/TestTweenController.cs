/*
 * Plays fades, and in one case a move, on a single picture. Each button builds a sequence of waits
 * and hands it to Play, which keeps the one routine in running; Start plays the parallel one
 * unasked.
 */
namespace Hollowmere.Gallery;

/// <summary>Fades and moves a picture, at an even pace.</summary>
public sealed class TestTweenController : TestScene
{
    const double FadeSeconds = 2;

    readonly TranslateTransform place = new();
    readonly Picture image;
    Routine? running;

    public TestTweenController()
    {
        Content = image = new() { Name = "Image", File = "pictures/home/cauldron.webp", Width = 260, Height = 260 };
        image.RenderTransform = place;
        Offer("ParallelButton", "In parallel", () => Play(TestTweenSequenceParallel()));
        Offer("SequenceButton", "As a sequence", () => Play(TestTweenSequence()));
        Offer("TweensButton", "One by one", () => Play(TestTweens()));
        Offer("TweenInButton", "In", () => Play(TweenIn()));
        Offer("TweenOutButton", "Out", () => Play(TweenOut()));
    }

    protected override void Start() => Play(TestTweenSequenceParallel());

    void Play(IEnumerable<Wait> tween)
    {
        // The earlier sequence is stopped first, or two fades would both be setting the opacity.
        running?.Stop();
        running = Run(tween);
    }

    IEnumerable<Wait> TestTweenSequenceParallel()
    {
        // The picture comes from 300 to the right and 300 up.
        var move = Run(Clock.Over(1, share => (place.X, place.Y) = (300 * (1 - share), -300 * (1 - share))));
        // The move is already running when the fade in begins. It takes one second and the fade
        // two, so the wait for the move after it adds nothing unless the move is made longer than
        // the fade.
        yield return Wait.For(TweenIn());
        yield return Wait.For(move);
        yield return Wait.Seconds(1);
        yield return Wait.For(TweenOut());
    }

    /// <summary>
    /// All three waits are made before the first is run, whereas TestTweens makes each one only
    /// when the sequence reaches it.
    /// </summary>
    IEnumerable<Wait> TestTweenSequence() => [Wait.For(TweenIn()), Wait.Seconds(2), Wait.For(TweenOut())];

    IEnumerable<Wait> TestTweens()
    {
        yield return Wait.For(TweenIn());
        yield return Wait.Seconds(2);
        yield return Wait.For(TweenOut());
    }

    IEnumerable<Wait> TweenIn() => Clock.Over(FadeSeconds, share => image.Opacity = share);

    /// <summary>
    /// Mirrors TweenIn: a share of 0.25 leaves an opacity of 0.75.
    /// </summary>
    IEnumerable<Wait> TweenOut() => Clock.Over(FadeSeconds, share => image.Opacity = 1 - share);
}
