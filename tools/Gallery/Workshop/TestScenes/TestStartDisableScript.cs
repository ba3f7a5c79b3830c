/*
 * Start logs the visibility and sets a line to be logged ten seconds later, while the button
 * toggles IsVisible. Hide the picture within those ten seconds to see whether the line still
 * comes.
 */
namespace Hollowmere.Gallery;

/// <summary>Shows that a controller's routines go on while it is hidden.</summary>
public sealed class TestStartDisableScript : TestScene
{
    public TestStartDisableScript()
    {
        Content = new Picture { File = "pictures/loading/lamp-lit.webp", Width = 216, Height = 280 };
        Offer("SwitchButton", "Hide or show", () => IsVisible = !IsVisible);
    }

    protected override void Start()
    {
        LogVisibility();
        Logger.Log("Start, yielding");
        After(10, () => Logger.Log("Resuming"));
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        // Changes to other properties arrive here too, and must not be logged.
        if (change.Property == IsVisibleProperty) LogVisibility();
    }

    void LogVisibility() => Logger.Log(IsVisible ? "Enabled" : "Disable");
}
