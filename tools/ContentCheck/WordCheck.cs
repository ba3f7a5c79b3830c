/*
 * Compares the word tables of all languages with each other and with the keys in use. Run gathers
 * the chat's styles, has Read build one table for each language folder, and reports keys that a
 * language lacks or that differ from English. Last it looks up the collected mentions in the keys
 * of all languages together. Read reports on its own what is wrong within a single entry.
 */
using System.Text.RegularExpressions;

namespace Hollowmere.ContentCheck;

/// <summary>Every key that is used has one text in every language, with the same placeholders and a style that the chat knows.</summary>
static partial class WordCheck
{
    static readonly System.Xml.Linq.XName Key = "{http://schemas.microsoft.com/winfx/2006/xaml}Key";

    /// <summary>The code asks whether these exist, and has a text of its own where they do not.</summary>
    static readonly string[] Optional = ["GUI_GENERAL_NOTIFICATION_*", "GUI_ROLE_*_COLORED", "GUI_CONNECTION_STATUS_*_REASON_*"];

    public static void Run(Checkout checkout, List<Mention> mentions)
    {
        // The empty style is put in by hand, so that entries without one pass.
        HashSet<string> styles = ["", .. checkout.Files("src/Game/Props/Chat", "*.axaml").SelectMany(checkout.Elements)
            .Where(one => one.Element.Name.LocalName == "ChatStyle").Select(one => one.Element.AttributeText(Key))];
        var languages = checkout.Folders("content/words").ToDictionary(folder => folder, folder => Read(checkout, folder, styles));
        // Each entry is looked up in each language, its own included, where it finds itself. A key
        // that two languages have and a third lacks is thus reported twice, once at each place
        // where it stands.
        foreach (var (key, entry) in languages.Values.SelectMany(table => table))
            foreach (var (folder, table) in languages)
            {
                // Comparing with English alone is enough: languages that agree with it agree with
                // each other.
                if (!table.TryGetValue(key, out var other)) checkout.Report(entry.File, entry.Line, $"{key} is missing from {folder}.");
                else if (folder.EndsWith("/en") && (entry.Placeholders, entry.Style) != (other.Placeholders, other.Style))
                    checkout.Report(entry.File, entry.Line, $"{key} has {entry}, but in English {other}.");
            }

        // The union of all languages, so a mention is reported only if none has the key. Gaps in
        // single languages have been reported above.
        HashSet<string> keys = [.. languages.Values.SelectMany(table => table.Keys)];
        // Optional is compared with the mention as spelt, stars included: "GUI_ROLE_*_COLORED" is
        // excused, "GUI_ROLE_5_COLORED" is not.
        foreach (var mention in mentions.Where(mention => mention.Kind == Named.Key && !mention.IsAmong(keys)))
            if (!Optional.Contains(mention.Name)) checkout.Report(mention.File, mention.Line, $"There is no text for {mention.Name}.");
    }

    static Dictionary<string, Entry> Read(Checkout checkout, string folder, HashSet<string> styles)
    {
        Dictionary<string, Entry> table = [];
        foreach (var file in checkout.Files(folder, "*.xml"))
            foreach (var (element, line) in checkout.Elements(file).Where(one => one.Element.Name == "Entry"))
            {
                var (key, style) = (element.AttributeText("key"), element.AttributeText("style"));
                // Sorted and without repeats, because a translation may change their order or
                // number: "{count} for %name% and %name%" gives "%name% {count}".
                var placeholders =
                    Placeholder().Matches(element.Value).Select(found => found.Value).Distinct().Order(StringComparer.Ordinal);
                // The first entry with a key stays in the table and later ones are only reported.
                // The checks below still run for them.
                if (key == "") checkout.Report(file, line, "This entry has no key.");
                else if (!table.TryAdd(key, new(file, line, string.Join(' ', placeholders), style)))
                    checkout.Report(file, line, $"{key} stands in {table[key].File}:{table[key].Line} already.");
                if (!styles.Contains(style)) checkout.Report(file, line, $"The chat knows no style \"{style}\".");
                if (element.Value.Contains('\'')) checkout.Report(file, line, $"{key} has a typewriter's apostrophe: write ’.");
                // A no-break space is another character than the plain one sought here, so the
                // advised spelling passes.
                if (element.Value.Contains(" …")) checkout.Report(file, line, $"A line can break before the … of {key}: write &#160;.");
                // Value keeps the text of child elements but not their tags, while escaped tags
                // arrive as ordinary text.
                if (element.HasElements) checkout.Report(file, line, $"The tags in {key} get lost: write them as &lt;b&gt;.");
            }
        return table;
    }

    [GeneratedRegex(@"%\w+%|\{\w+\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// ToString supplies both halves of the message in Run that begins with the key and ends with
    /// the English entry.
    /// </summary>
    sealed record Entry(string File, int Line, string Placeholders, string Style)
    {
        public override string ToString() => $"the placeholders [{Placeholders}] and the style \"{Style}\"";
    }
}
