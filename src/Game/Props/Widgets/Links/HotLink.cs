namespace Hollowmere.Game;

/// <summary>
/// A label that makes links of the markers in its text, and that the keyboard can reach. A click on "tooltip:KEY" shows that key's text;
/// a web address opens in the browser.
/// </summary>
public sealed class HotLink : RichText
{
    const string TipPrefix = "tooltip:";

    public static void Follow(Control label, string? link, Point at)
    {
        if (TipOf(link) is { } tip) TooltipView.Of(label)?.Show(tip, label, at);
        else if (link is not null) URLUtils.OnLinkClick(link);
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property != TextProperty) return;
        var text = Text ?? "";
        var linked = RichTextUtils.Linkify(text);
        if (linked != text) SetCurrentValue(TextProperty, linked);
        Focusable = Links.Any();
    }

    /// <summary>For the keyboard the label is one stop: it explains all its words, and Enter opens its first address.</summary>
    protected override void OnKeyUp(KeyEventArgs e)
    {
        var tips = string.Join("\n\n", Links.Select(TipOf).OfType<string>());
        if (e.Key == Key.Tab && tips.Length > 0) TooltipView.Of(this)?.Show(tips, this);
    }

    protected override void OnKeyDown(KeyEventArgs e) => e.Handled = e.Key == Key.Enter && Links.Any(URLUtils.OnLinkClick);

    static string? TipOf(string? link) => link?.StartsWith(TipPrefix, StringComparison.Ordinal) == true && link.Length > TipPrefix.Length
        ? l10n(link[TipPrefix.Length..])
        : null;
}
