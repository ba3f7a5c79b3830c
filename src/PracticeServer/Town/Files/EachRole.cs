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
        foreach (var pattern in file.Descendants(nameof(EachRole)).ToList())
            pattern.ReplaceWith(Roles.Value.Where(role => IsMeant(pattern, role))
                .SelectMany(_ => pattern.Elements(), (role, row) => Fill(row, role, file)).ToList());
        return file;
    }

    static bool IsMeant(XElement pattern, Role role) =>
        (pattern.Attribute("side")?.Value.Split(' ').Contains($"{role.Faction}") ?? true)
        && pattern.Attribute("except")?.Value.Split(' ').Contains($"{role.Id}") != true;

    static XElement Fill(XElement row, Role role, XElement file)
    {
        var filled = Fact().Replace(row.ToString(SaveOptions.DisableFormatting), fact => SecurityElement.Escape(fact.Groups[1].Value switch
        {
            "id" => role.Id.ToString(fact.Groups[2].Value, CultureInfo.InvariantCulture),
            "icon" => role.Icons["main"],
            "trophy" => $"{100 + role.Id}",
            "wins" => $"{PlayerStatistics.WinsWith(role.Id)}",
            "trueRole" => $"{(int)role.TrueRole}",
            "name" => TextOf($"GUI_ROLE_{role.Id}"),
            "ability" => TextOf($"GUI_ROLE_CARD_ABILITY_{role.Id}"),
            var unknown => throw new FormatException($"An EachRole asks for {{{unknown}}}, which is no fact of a role."),
        }));
        return XElement.Parse(filled, LoadOptions.PreserveWhitespace);

        string TextOf(string key) => file.Elements("Entry").FirstOrDefault(entry => (string?)entry.Attribute("key") == key)?.Value ?? "";
    }

    [GeneratedRegex(@"\{(\w+)(?::(0+))?\}")]
    private static partial Regex Fact();
}
