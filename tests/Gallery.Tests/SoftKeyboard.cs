using Avalonia;
using Avalonia.Controls;
using Avalonia.LogicalTree;

namespace Hollowmere.Gallery.Tests;

/// <summary>Taps each field while the system's keyboard takes two thirds of the phone's screen: what is typed must be in sight.</summary>
static class SoftKeyboard
{
    const double TopOfTheKeys = 245;

    public static IEnumerable<string> Faults(Rehearsal r)
    {
        if (!r.IsPhone) yield break;
        foreach (var field in r.All<TextBox>().Where(each => IsTypedIn(r, each)).ToList())
        {
            r.Click(field).SoftKeyboard(true);
            var foot = field.TranslatePoint(new(0, field.AcceptsReturn ? field.FontSize : field.Bounds.Height), r.Window)!.Value.Y;
            // Of several papers on a desk, the tap reaches the one on top.
            if (field.IsFocused && (foot is < 0 or > TopOfTheKeys))
                yield return $"The soft keyboard covers {field.Name}, which ends at {foot:0}.";
            r.SoftKeyboard(false);
        }
    }

    static bool IsTypedIn(Rehearsal r, TextBox field) =>
        !field.IsReadOnly && field.IsEffectivelyEnabled && r.Window.Theatre.Scenes.Front!.IsLogicalAncestorOf(field);
}
