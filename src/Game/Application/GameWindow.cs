/*
 * Sets up the main window around one Theatre, which fills it and gives it its first size, and
 * tells the ApplicationController when the window returns from being minimised.
 */
namespace Hollowmere.Game;

public sealed class GameWindow : Window
{
    public GameWindow()
    {
        Title = "Hollowmere";
        (Width, Height) = (Theatre.StageSize.Width, Theatre.StageSize.Height);
        (MinWidth, MinHeight) = (Width / 2, Height / 2);
        WindowStartupLocation = WindowStartupLocation.CenterScreen;
        TextOptions.SetTextRenderingMode(this, TextRenderingMode.Antialias);
        TextOptions.SetTextHintingMode(this, TextHintingMode.Light);
        Content = Theatre;
    }

    public Theatre Theatre { get; } = new();

    /// <summary>
    /// Avalonia looks up a control's theme by its type; without this the derived window would not
    /// get the one for Window.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Window);

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == WindowStateProperty && change.OldValue is WindowState.Minimized) ApplicationController.HandleResume();
    }
}
