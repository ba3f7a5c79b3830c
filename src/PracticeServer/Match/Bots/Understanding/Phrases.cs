namespace Hollowmere.PracticeServer;

/// <summary>Finds phrases in a line, whatever its capitals, apostrophes and stops.</summary>
static class Phrases
{
    public static bool Says(string line, IEnumerable<string> phrases) => phrases.Any(phrase => Plain(line).Contains(Plain(phrase)));

    /// <summary>Lower case, with one blank before, between and after the words.</summary>
    public static string Plain(string text)
    {
        var plain = string.Concat(text.ToLowerInvariant().Select(letter => char.IsLetterOrDigit(letter) ? letter : ' '));
        return $" {string.Join(' ', plain.Split(' ', StringSplitOptions.RemoveEmptyEntries))} ";
    }
}
