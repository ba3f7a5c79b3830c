namespace Hollowmere.Stage;

/// <summary>A label that is cut off has its whole text as its tip, without being told to.</summary>
static class TooltipTextTrigger
{
    public static string? TooltipText(Control control) =>
        control is TextBlock { Text: { } text } label && label.TextLayout.TextLines.Any(line => line.HasCollapsed)
            ? Markup.Defuse(text)
            : null;
}
