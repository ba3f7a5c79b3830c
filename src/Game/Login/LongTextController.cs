namespace Hollowmere.Game;

/// <summary>A text of several entries of the string table, one numbered row each, that scrolls and is always begun at its top.</summary>
public sealed class LongTextController : UIController
{
    readonly StackPanel rows = new();
    readonly ScrollViewer view;

    public LongTextController() => Content = view = new() { Content = rows };

    /// <summary>The keys, with blanks between them.</summary>
    public string TextPartEntryNames { get; set; } = "";

    protected override void Start()
    {
        view.ScrollToHome();
        if (rows.Children.Count > 0) return;
        Logger.Log("Populating Long Text Controller.");
        rows.Children.AddRange(TextPartEntryNames.Split(' ').Select((key, index) => new TermsOfUseListItem(key, index)));
    }
}
