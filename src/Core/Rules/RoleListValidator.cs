namespace Hollowmere.Core;

/// <summary>Judges a custom role list by a mode's rule sets. <paramref name="localize"/> gives the text of a string-table key.</summary>
public sealed class RoleListValidator(List<RuleSet> ruleSets, Func<string, string> localize, GameRules gameRules, ServiceLogger logger)
{
    /// <summary>What to tell the host after <see cref="Validate"/> has said no.</summary>
    public List<string> BrokenRules { get; } = [];

    public bool Validate(IReadOnlyList<Role> roles)
    {
        BrokenRules.Clear();
        var isValid = true;
        foreach (var ruleSet in ruleSets)
        {
            // Every rule is tested, even after a broken one, because the tests also gather what to tell the host.
            var brokenRules = ruleSet.Rules.Count(rule => !rule.Holds((owner, condition) => Test(roles, owner, condition)));
            if (brokenRules == 0) continue;
            isValid = false;
            if (ruleSet.Name != "") BrokenRules.Add(ruleSet.Name);
        }
        return isValid;
    }

    bool Test(IReadOnlyList<Role> roles, Rule rule, Rule.Condition condition)
    {
        if (condition.Kind == "limit") return IsWithinLimit(roles, condition);
        if (condition.Kind is not ("role" or "faction"))
            logger.LogWarning($"No RuleSet validator set for tag {condition.Kind} - {rule.Name}");
        else if (Number(condition, "id") is not { } id) logger.LogError($"A {condition.Kind} condition of the rule {rule.Name} has no id.");
        else return roles.Any(role => (condition.Kind == "role" ? role.Id : (int)role.Faction) == id);
        return false;
    }

    bool IsWithinLimit(IReadOnlyList<Role> roles, Rule.Condition limit)
    {
        var (roleId, faction, min, max) = (Number(limit, "role"), Number(limit, "faction"), Number(limit, "min"), Number(limit, "max"));
        var count = roles.Count(role => roleId is null ? (int)role.Faction == faction : role.Id == roleId);
        // A limit that names nobody, or no number, is never kept.
        var isComplete = (roleId ?? faction) is not null && (min ?? max) is not null;
        if (isComplete && count >= (min ?? 0) && count <= (max ?? int.MaxValue)) return true;
        if (!limit.Attributes.TryGetValue("description", out var key)) return false;

        var text = localize(key).Replace("%role%", gameRules.Roles.GetValueOrDefault(roleId ?? RoleIds.NoRole)?.Name);
        if (max is not null) text = text.Replace("%max%", $"{max}");
        if (min is not null) text = text.Replace("%min%", $"{min}");
        BrokenRules.Add(text);
        return false;
    }

    static int? Number(Rule.Condition condition, string name) =>
        int.TryParse(condition.Attributes.GetValueOrDefault(name), out var number) ? number : null;
}
