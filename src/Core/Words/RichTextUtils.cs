using System.Text.RegularExpressions;

namespace Hollowmere.Core;

public static partial class RichTextUtils
{
    /// <summary>
    /// Turns each "%startlink%address%endlink%" into a link element. It shows the address, or what stands between its "%linktext%" and
    /// "%endlinktext%", which "%startcolor=#RRGGBB%…%endcolor%" and "%u%…%uend%" may dress. Unfinished markers stay as they are.
    /// </summary>
    public static string Linkify(string text)
    {
        if (!Address().IsMatch(text)) return text;
        var shown = new Queue<string>();
        if (text.Contains("%linktext%"))
        {
            var dressed = StartColour().Replace(text, "<color=$1>").Replace("%endcolor%", "</color>")
                .Replace("%u%", "<u>").Replace("%uend%", "</u>");
            shown = new(LinkText().Matches(dressed).Select(linkText => linkText.Groups[1].Value));
            if (shown.Count == 0) return text;
            text = LinkText().Replace(dressed, "");
        }
        return Address().Replace(text, link =>
        {
            var address = link.Groups[1].Value;
            return $"<link=\"{address}\">{(shown.TryDequeue(out var words) ? words : $"<color=blue><u>{address}</u></color>")}</link>";
        });
    }

    /// <summary>Links come out of downloaded text, so only web and mail addresses are opened: a path could start a program.</summary>
    public static bool IsSafeLink(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto";

    // Each search ends at the next opening marker, or many unclosed ones would cost the square of their number.
    [GeneratedRegex("%startlink%((?>(?:(?!%endlink%|%startlink%).)+))%endlink%")]
    private static partial Regex Address();

    [GeneratedRegex("%linktext%((?:(?!%linktext%).)*?)%endlinktext%", RegexOptions.Singleline)]
    private static partial Regex LinkText();

    [GeneratedRegex("%startcolor=(.{7})%")]
    private static partial Regex StartColour();
}
