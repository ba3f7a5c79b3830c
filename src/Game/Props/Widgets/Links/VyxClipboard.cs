using Avalonia.Input.Platform;

namespace Hollowmere.Game;

public static class VyxClipboard
{
    /// <summary>Puts a text on the system's clipboard, and says so beside the control that it came from.</summary>
    public static void Copy(string text, Control source, Point? at = null)
    {
        _ = TopLevel.GetTopLevel(source)?.Clipboard?.SetTextAsync(text);
        PlaySound("Sound/Common/ClickSound3");
        TooltipView.Of(source)?.Show(l10n("GUI_CLIPBOARD_COPIED"), source, at);
    }
}
