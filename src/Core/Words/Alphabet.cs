using System.Text;

namespace Hollowmere.Core;

/// <summary>
/// Sorts names as readers of German and English expect: "Ärztin" beside "Arzt" and not behind "Zofe", and capitals count for nothing. The
/// program asks the system for no language rules, so that it needs no library for them.
/// </summary>
public sealed class Alphabet : IComparer<string>
{
    public static readonly Alphabet Order = new();

    const string Accented = "äöüàáâãåçèéêëìíîïñòóôõøùúûýÿ", Plain = "aouaaaaaceeeeiiiinooooouuuyy";

    public int Compare(string? one, string? other) =>
        string.CompareOrdinal(Letters(one), Letters(other)) is not 0 and var order ? order
        : string.Compare(one, other, StringComparison.OrdinalIgnoreCase);

    /// <summary>Whether a name has in it what was typed. Keyboards have only the straight apostrophe, names only the other.</summary>
    public static bool Finds(string wanted, string name) =>
        name.Contains(wanted.Replace('\'', '’'), StringComparison.OrdinalIgnoreCase);

    static string Letters(string? name)
    {
        var small = (name ?? "").ToLowerInvariant();
        // Most names have plain letters only, and need no second look: sorting a long list compares thousands.
        if (Ascii.IsValid(small)) return small;
        return string.Concat(small.Select(letter => Accented.IndexOf(letter) is >= 0 and var place ? Plain[place] : letter))
            .Replace("ß", "ss");
    }
}
