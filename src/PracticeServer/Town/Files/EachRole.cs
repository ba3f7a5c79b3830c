using System.Globalization;
using System.Security;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Hollowmere.PracticeServer;

/// <summary>
/// What every role has by one pattern (a scroll, a trophy, a record, some of its words) is written once, in an "EachRole" of a catalogue or
/// of roles.xml. Before such a file is handed out, a copy for each playable role takes its place, so no new role can be forgotten there.
/// "side" keeps to the roles of some factions, "except" leaves out some ids, and names in braces stand for a role's facts.
/// </summary>
public static partial class EachRole
{
    static readonly Lazy<List<Role>> Roles = new(() =>
        [.. GameRulesService.ReadShipped(new Log(new Clock()).For("Rules")).Roles.Values.Where(role => role.Type is not null)
            .OrderBy(role => role.Id)]);

    public static XElement WriteOut(XElement file)
    {
        var patterns = file.Descendants(nameof(EachRole)).ToList();
        if (patterns.Count == 0) return file;
        var texts = file.Elements("Entry").ToLookup(entry => entry.AttributeText("key"), entry => entry.Value);
        foreach (var pattern in patterns)
        {
            var rows = string.Concat(pattern.Elements().Select(row => row.ToString(SaveOptions.DisableFormatting)));
            var copies = Roles.Value.Where(role => IsMeant(pattern, role)).Select(role => Fact().Replace(
                rows, fact => SecurityElement.Escape(Tell(role, fact.Groups[1].Value, fact.Groups[2].Value, texts))));
            pattern.ReplaceWith(XElement.Parse($"<Rows>{string.Concat(copies)}</Rows>", LoadOptions.PreserveWhitespace).Elements());
        }
        return file;
    }

    static bool IsMeant(XElement pattern, Role role) =>
        (pattern.Attribute("side")?.Value.Split(' ').Contains($"{role.Faction}") ?? true)
        && pattern.Attribute("except")?.Value.Split(' ').Contains($"{role.Id}") != true;

    static string Tell(Role role, string fact, string digits, ILookup<string, string> texts) => fact switch
    {
        "id" => role.Id.ToString(digits, CultureInfo.InvariantCulture),
        "icon" => role.Icons["main"],
        "trophy" => $"{100 + role.Id}",
        "wins" => $"{PlayerStatistics.WinsWith(role.Id)}",
        "trueRole" => $"{(int)role.TrueRole}",
        "name" => texts[$"GUI_ROLE_{role.Id}"].FirstOrDefault(""),
        "ability" => texts[$"GUI_ROLE_CARD_ABILITY_{role.Id}"].FirstOrDefault(""),
        _ => throw new FormatException($"An EachRole asks for {{{fact}}}, which is no fact of a role."),
    };

    [GeneratedRegex(@"\{(\w+)(?::(0+))?\}")]
    private static partial Regex Fact();
}
