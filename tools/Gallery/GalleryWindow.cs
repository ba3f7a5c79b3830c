using Avalonia.Threading;

namespace Hollowmere.Gallery;

/// <summary>The list of all states. The chosen one opens in a game window of its own.</summary>
sealed class GalleryWindow : Window
{
    readonly CheckBox phone = new() { Content = "The phone's layout", Margin = new(0, 0, 0, 10) };
    readonly ListBox list = new() { ItemsSource = ScreenState.All.Select(state => state.Name).ToList() };
    readonly string[] settings;
    Rehearsal? open;

    public GalleryWindow(string[] settings)
    {
        this.settings = settings;
        Title = "Hollowmere gallery";
        Width = 380;
        Height = 720;
        list.SelectionChanged += (_, _) => OpenChosen();
        phone.IsCheckedChanged += (_, _) => OpenChosen();
        DockPanel.SetDock(phone, Dock.Top);
        Content = new Sheet { Margin = new(12), Child = new DockPanel { Children = { phone, list } } };
        Closed += (_, _) => Strike();

        void OpenChosen()
        {
            if (list.SelectedIndex is var chosen and >= 0) Dispatcher.UIThread.Post(() => Open(ScreenState.All[chosen]));
        }
    }

    protected override Type StyleKeyOverride => typeof(Window);

    void Open(ScreenState state)
    {
        // Bringing a state about runs the toolkit's queue, and with it further clicks on the list.
        if (!IsEnabled) return;
        IsEnabled = false;
        Strike();
        var rehearsal = open = new Rehearsal(layout: phone.IsChecked == true ? ScreenLayout.Phone : ScreenLayout.Desktop).With(settings);
        open.Window.Title = state.Name;
        try { state.Bring(open); }
        catch (Exception failure) { Console.Error.WriteLine(failure); }
        open.PlayOn();
        open.Window.Closed += (_, _) => Dispatcher.UIThread.Post(() =>
        {
            // Closed by hand: its sounds end, and it can be chosen again.
            if (open != rehearsal) return;
            Strike();
            list.SelectedIndex = -1;
        });
        IsEnabled = true;
    }

    void Strike()
    {
        open?.Dispose();
        open = null;
    }
}
