namespace Hollowmere.Game;

/// <summary>Fills the display with the window, and follows the window, which can leave full screen by other means.</summary>
public sealed class FullScreenSwitch : ToggleSwitch
{
    Window? window;

    protected override Type StyleKeyOverride => typeof(ToggleSwitch);

    public static void Flip(Visual anythingIn)
    {
        if (TopLevel.GetTopLevel(anythingIn) is Window window)
            window.WindowState = window.WindowState == WindowState.FullScreen ? WindowState.Normal : WindowState.FullScreen;
    }

    protected override void OnIsCheckedChanged(Avalonia.Interactivity.RoutedEventArgs e)
    {
        base.OnIsCheckedChanged(e);
        if (window is not null && IsChecked != (window.WindowState == WindowState.FullScreen)) Flip(this);
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        window = (Window)TopLevel.GetTopLevel(this)!;
        window.PropertyChanged += Follow;
        IsChecked = window.WindowState == WindowState.FullScreen;
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        window!.PropertyChanged -= Follow;
        window = null;
        base.OnDetachedFromVisualTree(e);
    }

    void Follow(object? sender, AvaloniaPropertyChangedEventArgs change)
    {
        if (change.Property == Window.WindowStateProperty) IsChecked = window!.WindowState == WindowState.FullScreen;
    }
}
