using System.Text.RegularExpressions;
using Avalonia.Data;
using Avalonia.Diagnostics;
using Avalonia.Styling;

namespace Hollowmere.Gallery;

/// <summary>
/// Finds rules of dress that never take effect. To the toolkit, a rule that asks for a class weighs more than one that asks for none,
/// however near that one stands and whatever control it names. A rule without a class weighs less even than what a template says of its own
/// parts.
/// </summary>
static partial class VainRules
{
    public static IEnumerable<string> On(Control control)
    {
        var rules = control.GetValueStoreDiagnostic().AppliedFrames.Where(rule => rule.IsActive).ToList();
        foreach (var rule in rules)
        {
            if (rule is not { Priority: BindingPriority.Style, Source: Style own } || IsOfTheme(own)) continue;
            foreach (var property in rule.Values.Select(value => value.Property))
            {
                var all = rules.Where(each => each.Values.Any(value => value.Property == property)).ToList();
                if (!all.Exists(each => each.Priority == BindingPriority.LocalValue) && IsVain(own, all[^1]))
                    yield return $"{control.GetType().Name} {control.Name}: \"{own.Selector}\" sets {property.Name} in vain, since "
                        + $"\"{(all[^1].Source as Style)?.Selector?.ToString() ?? "the template"}\" weighs more.";
            }
        }
    }

    static bool IsVain(Style own, IValueFrameDiagnostic winner) => winner switch
    {
        { Priority: BindingPriority.Template } => $"{own.Selector}".Contains("/template/"),
        { Priority: BindingPriority.StyleTrigger, Source: Style other } => !Around(other).Contains(own)
            && !PassingState().IsMatch($"{other.Selector}") && (IsOfTheme(other) || (NamesAControl(own) && !NamesAControl(other))),
        _ => false,
    };

    static IEnumerable<object?> Around(Style inner)
    {
        for (var around = inner.Parent; around is not null; around = (around as Style)?.Parent) yield return around;
    }

    static bool IsOfTheme(Style rule) => Around(rule).Any(around => around is ControlTheme);

    static bool NamesAControl(Style rule) => $"{rule.Selector}".Contains('#');

    [GeneratedRegex(@":(?!is\(|not\()")]
    private static partial Regex PassingState();
}
