using System.Diagnostics;
using Avalonia.Threading;

namespace Hollowmere.Stage;

/// <summary>The clock of everything on screen. Markup creates controls without arguments, so they find it here.</summary>
public static class Frames
{
    static readonly TimeSpan AtLeisure = TimeSpan.FromMilliseconds(40);

    public static Clock Clock { get; set; } = new();

    /// <summary>
    /// Steps the clock with the window's frames while something moves. A timer steps it in between, when all is still or the window
    /// is minimised: that wakes no drawing thread.
    /// </summary>
    public static void Drive(Window window)
    {
        var (clock, sinceLastStep, isFrameAskedFor) = (Clock, Stopwatch.StartNew(), false);
        var timer = new DispatcherTimer { Interval = AtLeisure };
        timer.Tick += (_, _) =>
        {
            if (!isFrameAskedFor || sinceLastStep.Elapsed > AtLeisure) Step();
        };
        window.Closed += (_, _) => timer.Stop();
        // The toolkit would lay out only after the frame, and what has never been laid out cannot take the keyboard.
        clock.OnLayout.Listen(window.UpdateLayout);
        timer.Start();
        AskForFrame();

        void Step()
        {
            var seconds = sinceLastStep.Elapsed.TotalSeconds;
            sinceLastStep.Restart();
            clock.Step(seconds);
            if (clock.IsBusy && !isFrameAskedFor) AskForFrame();
        }

        void AskForFrame()
        {
            isFrameAskedFor = true;
            window.RequestAnimationFrame(_ =>
            {
                isFrameAskedFor = false;
                if (timer.IsEnabled) Step();
            });
        }
    }
}
