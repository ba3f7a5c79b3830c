namespace Hollowmere.Stage;

/// <summary>A label that is cut off has its whole text as its tip, without being told to.</summary>
static class TooltipTextTrigger
{
    public static string? TooltipText(Control control) => control switch
    {
        TextBlock { Text: { } text } label when label.TextLayout.TextLines.Any(line => line.HasCollapsed) => Markup.Defuse(text),
        RichText { IsCut: true } label => label.Text,
        _ => null,
    };
}
