namespace Hollowmere.Game;

/// <summary>Reads a paper out in the chat, in lines that the server takes.</summary>
public static class PasteTextController
{
    const int LongestLine = 130, MostLines = 4;

    /// <returns>Whether anything was said: who may not speak may not read aloud either.</returns>
    public static bool FormatAndPasteToChat(string text, TypedChat chat)
    {
        var lines = Lines(text);
        if (lines.Count == 0 || !chat.LetPass(text.Trim(), isPaper: true)) return false;
        lines.ForEach(Services.ChatService.SendMessage);
        return true;
    }

    /// <summary>Puts plain ASCII in the place of the selection, as far as the field has room.</summary>
    public static void UpdateWithPastedText(TextBox field, string? pasteValue)
    {
        if (string.IsNullOrEmpty(pasteValue)) return;
        var (text, pasted) = (field.Text ?? "", string.Concat(pasteValue.Trim().ReplaceLineEndings("\n").Where(char.IsAscii)));
        var (from, to) = (Math.Min(field.SelectionStart, field.SelectionEnd), Math.Max(field.SelectionStart, field.SelectionEnd));
        field.Text = string.Concat((text[..from] + pasted + text[to..]).Take(field.MaxLength));
        field.CaretIndex = Math.Min(from + pasted.Length, field.Text.Length);
    }

    /// <summary>A line that happens to begin with a slash gets a blank before it, or it would be taken for a command.</summary>
    public static List<string> Lines(string text)
    {
        var whole = string.Concat(text.Trim().RemoveNewLines().Take(LongestLine * MostLines)).TrimEnd();
        return [.. whole.Chunk(LongestLine).Select(letters => (letters[0] == '/' ? " " : "") + new string(letters))];
    }
}
