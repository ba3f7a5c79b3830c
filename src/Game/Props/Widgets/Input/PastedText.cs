using Avalonia.Input.Platform;

namespace Hollowmere.Game;

/// <summary>
/// What is pasted goes the way of what is typed, past the field's validator. Into a field of one line, several lines arrive as one: the
/// toolkit alone would keep only the first. A break at their end would become a blank that nobody sees.
/// </summary>
static class PastedText
{
    internal static void Install() => TextBox.PastingFromClipboardEvent.AddClassHandler<TextBox>((field, paste) =>
    {
        if (TopLevel.GetTopLevel(field)?.Clipboard is not { } clipboard) return;
        paste.Handled = true;
        _ = Paste(field, clipboard);
    });

    static async Task Paste(TextBox field, IClipboard clipboard)
    {
        if (await clipboard.TryGetTextAsync() is not { Length: > 0 } text || !field.IsFocused) return;
        if (!field.AcceptsReturn) text = text.TrimEnd('\r', '\n').RemoveNewLines();
        field.RaiseEvent(new TextInputEventArgs { RoutedEvent = InputElement.TextInputEvent, Text = text });
    }
}
