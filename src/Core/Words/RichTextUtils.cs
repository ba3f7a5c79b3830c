using System.Text.RegularExpressions;

namespace Hollowmere.Core;

public static partial class RichTextUtils
{
    /// <summary>
    /// Turns "%startlink%address%endlink%" into a link element. It shows the address, or what stands between "%linktext%" and
    /// "%endlinktext%", which "%startcolor=#RRGGBB%…%endcolor%" and "%u%…%uend%" may dress. Unfinished markers stay as they are.
    /// </summary>
    public static string Linkify(string text)
    {
        if (Address().Match(text) is not { Success: true } link) return text;
        var address = link.Groups[1].Value;
        var shown = $"<color=blue><u>{address}</u></color>";
        if (text.Contains("%linktext%"))
        {
            var dressed = StartColour().Replace(text, "<color=$1>").Replace("%endcolor%", "</color>")
                .Replace("%u%", "<u>").Replace("%uend%", "</u>");
            if (LinkText().Match(dressed) is not { Success: true } linkText) return text;
            (shown, text) = (linkText.Groups[1].Value, dressed.Remove(linkText.Index, linkText.Length));
        }
        return Address().Replace(text, _ => $"<link=\"{address}\">{shown}</link>", count: 1);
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
