using Avalonia.Media.Imaging;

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
        FontFeatures = RichLayout.EvenFigures;
        Content = Theatre;
        using var emblem = PictureFile.OpenShipped("pictures/loading/emblem.webp");
        Icon = new(new Bitmap(emblem));
    }

    public Theatre Theatre { get; } = new();

    protected override Type StyleKeyOverride => typeof(Window);

    /// <summary>Opens as it was left, and notes every change, by whatever means it is made.</summary>
    public void RememberFullScreen(StoredSettings settings)
    {
        const string Key = "FullScreen";
        if (settings.GetInt(Key) != 0) WindowState = WindowState.FullScreen;
        PropertyChanged += (_, change) =>
        {
            if (change.Property == WindowStateProperty && WindowState != WindowState.Minimized)
                settings.SetInt(Key, WindowState == WindowState.FullScreen ? 1 : 0);
        };
    }

    /// <summary>The scenes go first and save what is open in them: the toolkit throws when they are taken from a closed window.</summary>
    protected override void OnClosing(WindowClosingEventArgs e)
    {
        base.OnClosing(e);
        Theatre.Scenes.Children.Clear();
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == WindowStateProperty && change.OldValue is WindowState.Minimized) ApplicationController.HandleResume();
    }
}
