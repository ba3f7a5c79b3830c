using Avalonia.Input.Platform;

namespace Hollowmere.Game;

/// <summary>
/// Several lines that are pasted into a field of one line arrive as one. The toolkit alone would keep only the first. A break at their end
/// would become a blank that nobody sees.
/// </summary>
static class PastedLines
{
    internal static void Install() => TextBox.PastingFromClipboardEvent.AddClassHandler<TextBox>((field, paste) =>
    {
        if (field.AcceptsReturn || TopLevel.GetTopLevel(field)?.Clipboard is not { } clipboard) return;
        paste.Handled = true;
        _ = Paste(field, clipboard);
    });

    static async Task Paste(TextBox field, IClipboard clipboard)
    {
        if (await clipboard.TryGetTextAsync() is { Length: > 0 } text) field.SelectedText = text.TrimEnd('\r', '\n').RemoveNewLines();
    }
}
