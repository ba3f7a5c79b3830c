using Avalonia.Media.Imaging;

namespace Hollowmere.Game;

public sealed class GameWindow : Window
{
    /// <summary>At least as high as the title bar of any system. The real one cannot be measured before the window is open.</summary>
    const double TitleBar = 40;

    WindowState beforeMinimized;

    public GameWindow()
    {
        Title = "Hollowmere";
        // The window opens in the middle of this screen.
        var screen = Screens.ScreenFromPoint(Position) ?? Screens.Primary;
        (Width, Height) = screen is null ? Theatre.StageSize : FirstSize(screen.WorkingArea.Size.ToSize(screen.Scaling));
        (MinWidth, MinHeight) = Theatre.StageSize / 2;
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

    /// <summary>
    /// The stage's own size, or the largest in its proportions that fits. Some systems put the inside of the window in the middle,
    /// and the title bar above that: so there is room for two.
    /// </summary>
    public static Size FirstSize(Size workArea)
    {
        var stage = Theatre.StageSize;
        return stage * Math.Min(1, Math.Min(workArea.Width / stage.Width, (workArea.Height - 2 * TitleBar) / stage.Height));
    }

    /// <summary>
    /// Opens the window in full screen if the player left it so, and remembers every change, by whatever means it is made.
    /// </summary>
    public void RememberFullScreen(StoredSettings settings)
    {
        const string Key = "FullScreen";
        if (settings.GetInt(Key) != 0) WindowState = WindowState.FullScreen;
        PropertyChanged += (_, change) =>
        {
            if (change.Property != WindowStateProperty || WindowState == WindowState.Minimized) return;
            settings.SetInt(Key, WindowState == WindowState.FullScreen ? 1 : 0);
            settings.Save();
        };
    }

    /// <summary>
    /// The scenes go first and save what is open in them: the toolkit throws when they are taken from a closed window. A player who closes
    /// the window leaves the match on purpose; when the system ends the program, the seat is kept as after a lost line.
    /// </summary>
    protected override void OnClosing(WindowClosingEventArgs e)
    {
        base.OnClosing(e);
        var isPlayersWish = e.CloseReason == WindowCloseReason.WindowClosing;
        if (isPlayersWish && !e.IsProgrammatic && QuitQuestion.ComesFirst(Theatre))
        {
            e.Cancel = true;
            // The taskbar can close a window that nobody sees.
            if (WindowState == WindowState.Minimized) WindowState = beforeMinimized;
        }
        if (e.Cancel) return;
        Theatre.Scenes.Children.Clear();
        if (isPlayersWish && Leaving.IsInMatch) Frames.Clock.Guard(GlobalServiceLocator.Instance!.GameService.LeaveGame);
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property != WindowStateProperty) return;
        if (change.OldValue is WindowState.Minimized) ApplicationController.HandleResume();
        else beforeMinimized = (WindowState)change.OldValue!;
    }
}
