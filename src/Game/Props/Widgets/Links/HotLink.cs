namespace Hollowmere.Game;

/// <summary>A label whose links work: "tooltip:KEY" explains itself with that key's text, a web address opens in the browser.</summary>
public sealed class HotLink : RichText
{
    const string TipPrefix = "tooltip:";

    Point pointer;

    public HotLink()
    {
        OnLinkPointed.Listen(link => Explain(this, link, pointer));
        OnLinkClicked.Listen(link => Follow(this, link, pointer));
    }

    /// <summary>Shows the tip of a link that the pointer has come to, or hides it when the pointer has left.</summary>
    public static void Explain(Control label, string? link, Point at)
    {
        if (TipOf(link) is { } tip) TooltipView.Of(label)?.Show(tip, label, at);
        else TooltipView.Of(label)?.Hide();
    }

    public static void Follow(Control label, string? link, Point at)
    {
        if (link is not null && !RichTextUtils.OnLinkClick(link)) Explain(label, link, at);
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property != TextProperty) return;
        if (RichTextUtils.Linkify(Text ?? "") is var linked && linked != (Text ?? "")) SetCurrentValue(TextProperty, linked);
        Focusable = Links.Any();
    }

    protected override void OnPointerMoved(PointerEventArgs e)
    {
        pointer = e.GetPosition(this);
        base.OnPointerMoved(e);
    }

    /// <summary>For the keyboard the label is one stop: it explains all its words, and Enter opens its first address.</summary>
    protected override void OnKeyUp(KeyEventArgs e)
    {
        var tips = string.Join("\n\n", Links.Select(TipOf).OfType<string>());
        if (e.Key == Key.Tab && tips.Length > 0) TooltipView.Of(this)?.Show(tips, this);
    }

    protected override void OnKeyDown(KeyEventArgs e) => e.Handled = e.Key == Key.Enter && Links.Any(RichTextUtils.OnLinkClick);

    static string? TipOf(string? link) => link?.StartsWith(TipPrefix, StringComparison.Ordinal) == true && link.Length > TipPrefix.Length
        ? UIController.l10n(link[TipPrefix.Length..])
        : null;
}
