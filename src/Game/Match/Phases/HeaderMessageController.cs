namespace Hollowmere.Game;

/// <summary>The slip of paper under the banner. It shows notices one after another, each for its own time.</summary>
public sealed partial class HeaderMessageController : UIController
{
    const double DropSeconds = 0.18, DropHeight = 16;

    readonly Queue<(string Text, double Duration)> messageQueue = [];
    readonly ScaleTransform drain = new();
    readonly TranslateTransform drop = new();
    Routine? showing;

    public HeaderMessageController()
    {
        InitializeComponent();
        (RenderTransform, TimeLeft.RenderTransform) = (drop, drain);
    }

    /// <param name="interrupt">Takes the place of what is shown and of all that waits.</param>
    public void ShowMessage(string message, double duration, bool interrupt = false)
    {
        if (interrupt) Clear();
        messageQueue.Enqueue((message, Math.Max(0, duration)));
        if (showing is not { IsRunning: true }) showing = Run(ShowInTurn());
    }

    public void Clear()
    {
        showing?.Stop();
        messageQueue.Clear();
        IsVisible = false;
    }

    IEnumerable<Wait> ShowInTurn()
    {
        while (messageQueue.TryDequeue(out var message))
        {
            (IsVisible, MessageText.Text) = (true, message.Text);
            yield return Wait.For(Clock.Over(message.Duration, share =>
            {
                drain.ScaleX = Math.Round(1 - share, 2);
                drop.Y = -DropHeight * Math.Pow(Math.Max(0, 1 - share * message.Duration / DropSeconds), 2);
                // The time may drain in jerks, but the slip drops smoothly.
                if (drop.Y < 0) Clock.StepWithin(0);
            }, atLeisure: true));
        }
        IsVisible = false;
    }
}
