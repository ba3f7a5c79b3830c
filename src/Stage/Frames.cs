using Avalonia.Threading;

namespace Hollowmere.Stage;

/// <summary>The clock of everything on screen. Markup creates controls without arguments, so they find it here.</summary>
public static class Frames
{
    static readonly TimeSpan WhileMinimised = TimeSpan.FromMilliseconds(100);

    public static Clock Clock { get; set; } = new();

    /// <summary>Steps the clock once for every frame of the window, and slowly on while it is minimised and gets none.</summary>
    public static void Drive(Window window)
    {
        var watch = System.Diagnostics.Stopwatch.StartNew();
        var minimised = new DispatcherTimer { Interval = WhileMinimised };
        minimised.Tick += (_, _) => Step();
        window.PropertyChanged += (_, change) =>
        {
            if (change.Property == Window.WindowStateProperty) minimised.IsEnabled = window.WindowState == WindowState.Minimized;
        };
        // The toolkit would lay out only after the frame, and what has never been laid out cannot take the keyboard.
        Clock.OnLayout.Listen(window.UpdateLayout);
        Action<TimeSpan> onFrame = null!;
        onFrame = _ =>
        {
            window.RequestAnimationFrame(onFrame);
            Step();
        };
        window.RequestAnimationFrame(onFrame);

        void Step()
        {
            var seconds = watch.Elapsed.TotalSeconds;
            watch.Restart();
            Clock.Step(seconds);
        }
    }
}
