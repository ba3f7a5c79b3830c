using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>A demand on custom role lists: all its rules must hold, or players are shown its name.</summary>
public sealed record RuleSet(string Id, string Name, List<Rule> Rules)
{
    internal static RuleSet FromXML(XElement xml) =>
        new(xml.Text("id"), xml.Element("Name")?.Value ?? "",
            [.. xml.Required("Rules").Elements().Where(Rule.IsRuleNode).Select(Rule.FromXML)]);
}

/// <summary>Says how many of its nested rules and conditions must hold.</summary>
public sealed record Rule(string? Name, Rule.MatchType Type, int Count, List<Rule> Rules, List<Rule.Condition> Conditions)
{
    public enum MatchType { Any, All, Some, None }

    /// <summary>Of the kind "role", "faction" or "limit".</summary>
    public sealed record Condition(string Kind, Dictionary<string, string> Attributes);

    /// <summary>Every condition is tested, even when the outcome is settled, because the tests also gather what to tell the host.</summary>
    public bool Holds(Func<Rule, Condition, bool> test)
    {
        var passed = Rules.Count(rule => rule.Holds(test)) + Conditions.Count(condition => test(this, condition));
        return Type switch
        {
            MatchType.Any => passed > 0,
            MatchType.Some => passed > 0 && passed >= Count,
            MatchType.None => passed == 0,
            _ => passed == Rules.Count + Conditions.Count,
        };
    }

    internal static bool IsRuleNode(XElement xml) => Enum.TryParse<MatchType>(xml.Name.LocalName, ignoreCase: true, out _);

    internal static Rule FromXML(XElement xml) => new(
        xml.OptionalText("name"),
        Enum.Parse<MatchType>(xml.Name.LocalName, ignoreCase: true),
        int.TryParse(xml.OptionalText("count"), out var count) ? count : 0,
        [.. xml.Elements().Where(IsRuleNode).Select(FromXML)],
        [.. xml.Elements().Where(child => !IsRuleNode(child)).Select(ConditionOf)]);

    static Condition ConditionOf(XElement xml) => new(
        xml.Name.LocalName.ToLowerInvariant() switch { "rulerole" => "role", "rulefaction" => "faction", var other => other },
        xml.Attributes().Where(it => !string.IsNullOrWhiteSpace(it.Value)).ToDictionary(it => it.Name.LocalName, it => it.Value));
}
