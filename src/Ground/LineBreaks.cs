using System.Text.RegularExpressions;

namespace Hollowmere.Ground;

/// <summary>Knows every character at which laid-out text begins a new line.</summary>
public static partial class LineBreaks
{
    /// <summary>Every run of line breaks becomes one space.</summary>
    public static string RemoveNewLines(this string text) => Runs().Replace(text, " ");

    [GeneratedRegex(@"[\n\v\f\r\u0085\u2028\u2029]+")]
    private static partial Regex Runs();
}
