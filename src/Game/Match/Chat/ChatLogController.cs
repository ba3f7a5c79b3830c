using Avalonia.Controls.Documents;

namespace Hollowmere.Game;

/// <summary>The record of the whole match. One seat's lines can be marked in it, or shown alone under the headings of the days.</summary>
public sealed partial class ChatLogController : MatchPanel
{
    /// <summary>The height of four lines, each with a coin, to that of their letters.</summary>
    const double RecentRows = 6.3;

    int linesAtOpening;

    public ChatLogController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Toggle();
        ScrollToBottomButton.Click += (_, _) =>
        {
            PlaySound("Sound/Common/ClickSound2");
            Lines.ScrollToBottom();
        };
        Lines.Lines.OnArranged.Listen(ShowThePresent);
        Recent.Lines.BeginsWithWholeLine = true;
        RemoveFilterButton.Click += (_, _) => PositionFilter = 0;
        FilterDropdown.SelectionChanged += (_, _) => ApplyFilter();
        FilterToggle.IsCheckedChanged += (_, _) => ApplyFilter();
    }

    /// <summary>The number of the chosen seat, from 1; 0 for none.</summary>
    public int PositionFilter { get => Math.Max(0, FilterDropdown.SelectedIndex); set => FilterDropdown.SelectedIndex = value; }

    public void Toggle()
    {
        IsVisible = !IsVisible;
        if (!IsVisible) return;
        PopulateFilterDropdown();
        ForgetRecent();
        ApplyFilter();
    }

    protected override void Start()
    {
        Listen(Services.ChatService.OnClearChat, Lines.Clear);
        Listen(Services.ChatService.OnClearChat, ForgetRecent);
        Listen(Services.UserService.Preferences.PlayerNumbersEnabled.OnChanged, areShown =>
        {
            if (!areShown) (PositionFilter, FilterToggle.IsChecked) = (0, false);
        });
    }

    protected override bool HandleEscape()
    {
        Toggle();
        return true;
    }

    protected override bool HandleShortcut(Key key)
    {
        if (IsMobilePlatform || key is not (Key.T or Key.B)) return false;
        Lines.Lines.ScrollTo(key == Key.T ? 0 : double.PositiveInfinity);
        return true;
    }

    void ForgetRecent()
    {
        linesAtOpening = Lines.Messages.Count;
        Recent.Clear();
    }

    void ShowThePresent()
    {
        Recent.Height = Math.Round(RecentRows * TextElement.GetFontSize(Recent.Lines));
        foreach (var line in Lines.Messages.Skip(linesAtOpening + Recent.Messages.Count)) Recent.AddMessage(line);
        (Present.IsVisible, Recent.IsVisible) = (Lines.Lines.Position < Lines.Lines.Count, Recent.Messages.Count > 0);
    }

    // The list is filled at every opening, because the names were not chosen yet when the scene was made.
    void PopulateFilterDropdown()
    {
        var chosen = PositionFilter;
        FilterDropdown.ItemsSource = Match.Players.Select(player => $"{player.Position + 1,2}    {player.Name}")
            .Prepend($" 0    {l10n("GUI_CHAT_LOG_FILTER_NONE")}").ToList();
        PositionFilter = chosen;
    }

    void ApplyFilter()
    {
        var (seat, hidesOthers) = (PositionFilter - 1, FilterToggle.IsChecked == true);
        RemoveFilterButton.IsVisible = FilterToggle.IsEnabled = seat >= 0;
        Lines.Highlight = seat >= 0 && !hidesOthers ? line => line.Position == seat : null;
        Lines.Filter = seat >= 0 && hidesOthers ? line => line.Position == seat || line.Style == ChatStyle.Vital : null;
    }
}
