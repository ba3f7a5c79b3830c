using System.Diagnostics;
using Avalonia.Threading;

namespace Hollowmere.Stage;

/// <summary>
/// Steps the clock with the window's frames while something moves. A timer steps it in between, when all is still or the window is
/// minimised: that wakes no drawing thread.
/// </summary>
public sealed class Frames
{
    /// <summary>The longest time between two steps of the clock, as while the window rests.</summary>
    const double LeisureSeconds = 0.04;

    /// <summary>A timer may be a little early, and a movie's beat would then take two steps.</summary>
    const double TimerSlack = 0.002;

    /// <summary>How many frames after a press are in step with the display at least: what it brings has come in by then.</summary>
    const int FramesInStepAfterPress = 20;

    readonly DispatcherTimer atLeisure = new() { Interval = TimeSpan.FromSeconds(LeisureSeconds) };
    readonly Stopwatch sinceLastStep = Stopwatch.StartNew(), sinceFrameBegan = new();
    readonly Clock clock = Clock;
    readonly Window window;
    bool isFrameAskedFor;
    int framesSincePress;

    Frames(Window window)
    {
        this.window = window;
        atLeisure.Tick += (_, _) =>
        {
            if (!isFrameAskedFor || sinceLastStep.Elapsed > atLeisure.Interval) Step();
        };
        window.Closed += (_, _) => atLeisure.Stop();
        window.AddHandler(InputElement.KeyDownEvent, HandlePress, RoutingStrategies.Tunnel);
        window.AddHandler(InputElement.PointerReleasedEvent, HandlePress, RoutingStrategies.Tunnel);
        // The toolkit would lay out only after the frame, and what has never been laid out cannot take the keyboard.
        clock.OnLayout.Listen(window.UpdateLayout);
        atLeisure.Start();
        AskForFrame();
    }

    /// <summary>The clock of everything on screen. Markup creates controls without arguments, so they find it here.</summary>
    public static Clock Clock { get; set; } = new();

    /// <summary>The longest that the window has stood still against its will since the player last pressed something.</summary>
    public static TimeSpan LongestSinceLastPress { get; private set; }

    /// <summary>Whether the display's frames step the clock. The timer alone does it more coarsely, at less than half the cost.</summary>
    public static bool IsInStepWithDisplay { get; set; } = true;

    /// <summary>
    /// Whether a graphics card paints the frames. If not, the processor does, and is slowest when a camera or a wheel moves: then only what
    /// answers a press is in step with the display.
    /// </summary>
    public static bool HasGraphicsCard { get; set; } = true;

    public static void Drive(Window window) => _ = new Frames(window);

    void HandlePress(object? sender, RoutedEventArgs press)
    {
        (LongestSinceLastPress, framesSincePress) = (TimeSpan.Zero, 0);
        sinceFrameBegan.Restart();
        AskForFrame();
    }

    void Step()
    {
        if (!isFrameAskedFor) sinceFrameBegan.Restart();
        var seconds = sinceLastStep.Elapsed.TotalSeconds;
        sinceLastStep.Restart();
        clock.Step(seconds);
        NoteLength();
        if (clock.IsBusy && IsInStepWithDisplay && (HasGraphicsCard || framesSincePress++ < FramesInStepAfterPress)) AskForFrame();
        var toBeat = clock.IsBusy ? LeisureSeconds : clock.NextStepWithin + TimerSlack - sinceLastStep.Elapsed.TotalSeconds;
        atLeisure.Interval = TimeSpan.FromSeconds(Math.Clamp(toBeat, TimerSlack, LeisureSeconds));
    }

    void AskForFrame()
    {
        if (isFrameAskedFor) return;
        isFrameAskedFor = true;
        window.RequestAnimationFrame(_ =>
        {
            isFrameAskedFor = false;
            NoteLength();
            if (atLeisure.IsEnabled) Step();
        });
    }

    void NoteLength()
    {
        if (sinceFrameBegan.Elapsed > LongestSinceLastPress) LongestSinceLastPress = sinceFrameBegan.Elapsed;
    }
}
