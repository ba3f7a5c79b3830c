namespace Hollowmere.Game;

/// <summary>Reads a paper out in the chat, in lines that the server takes.</summary>
public static class PasteTextController
{
    const int LongestLine = 130, MostLines = 4;

    /// <returns>Whether anything was said: who may not speak may not read aloud either.</returns>
    public static bool FormatAndPasteToChat(string text, TypedChat chat)
    {
        var lines = Lines(text);
        if (lines.Count == 0 || !chat.MaySay(text.Trim(), isPaper: true)) return false;
        lines.ForEach(GlobalServiceLocator.Instance!.ChatService.SendMessage);
        return true;
    }

    /// <summary>A later line that happens to begin with a slash gets a blank before it, or it would be taken for a command.</summary>
    public static List<string> Lines(string text)
    {
        var whole = string.Concat(text.Trim().RemoveNewLines().Take(LongestLine * MostLines)).TrimEnd();
        return [.. whole.Chunk(LongestLine).Select((letters, index) => (index > 0 && letters[0] == '/' ? " " : "") + new string(letters))];
    }
}
