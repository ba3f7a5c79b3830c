using System.Diagnostics;
using Avalonia.Threading;

namespace Hollowmere.Stage;

/// <summary>
/// Steps the clock with the window's frames while something moves. A timer steps it in between, when all is still or the window is
/// minimised: that wakes no drawing thread.
/// </summary>
public sealed class Frames
{
    /// <summary>Between two steps of a window that rests.</summary>
    const double LeisureSeconds = 0.04;

    /// <summary>A timer may be a little early, and a movie's beat would then take two steps.</summary>
    const double TimerSlack = 0.002;

    /// <summary>What a press brings has come in within so many.</summary>
    const int FramesOfAnAnswer = 20;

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

    /// <summary>Without it the timer alone steps the clock: movement is coarser, and costs less than half.</summary>
    public static bool IsInStepWithDisplay { get; set; } = true;

    /// <summary>
    /// Without one, the processor paints every frame, most of all those of a camera or a wheel. So only what answers a press is in step.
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
        if (clock.IsBusy && IsInStepWithDisplay && (HasGraphicsCard || framesSincePress++ < FramesOfAnAnswer)) AskForFrame();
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
