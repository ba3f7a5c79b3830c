using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>Finds phrases in a line, whatever its capitals, apostrophes and stops.</summary>
static partial class Phrases
{
    public static bool Says(string line, IEnumerable<string> phrases)
    {
        var said = Plain(line);
        return phrases.Any(phrase => said.Contains(Plain(phrase)));
    }

    /// <summary>Lower case without umlauts, with one blank before, between and after the words. Many write "u" for "you".</summary>
    public static string Plain(string text)
    {
        var plain = string.Concat(Fold(text).Select(letter => char.IsLetterOrDigit(letter) ? letter : ' '));
        return $" {string.Join(' ', plain.Split(' ', StringSplitOptions.RemoveEmptyEntries))} ".Replace(" u ", " you ");
    }

    /// <summary>
    /// Lower case, and no umlauts or apostrophes: many write without them. "Böööse" is one word with "böse".
    /// </summary>
    public static string Fold(string text) => DrawnOut().Replace(text.ToLowerInvariant(), "$1$2").Replace("'", "").Replace("’", "")
        .Replace("ä", "ae").Replace("ö", "oe").Replace("ü", "ue").Replace("ß", "ss");

    [GeneratedRegex(@"([äöü])\1+|(\p{L})\2{2,}")]
    private static partial Regex DrawnOut();
}
