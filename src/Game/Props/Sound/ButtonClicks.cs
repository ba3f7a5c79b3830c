using Avalonia.Automation;
using Avalonia.LogicalTree;

namespace Hollowmere.Game;

/// <summary>
/// Every button, check and switch clicks, once for each press, and the log tells which it was, and in whose row. One with a sound of its
/// own has the class "silent".
/// </summary>
public static class ButtonClicks
{
    public const string Sound = "Sound/Common/ClickSound";

    /// <summary>
    /// Says whom or what a row is about: a player, a friend, a role, a ware. Screen readers are told the same. A press that was meant for
    /// another, who stood there a moment ago, does not reach this one.
    /// </summary>
    public static void StandsFor(this Control row, string? name)
    {
        if (AutomationProperties.GetName(row) is { Length: > 0 } before && before != name) PressRule.NoteArrival(row);
        AutomationProperties.SetName(row, name);
    }

    internal static void Install() => Button.ClickEvent.AddClassHandler<Button>((button, click) =>
    {
        // The repeating buttons are the grooves of sliders and scroll bars.
        if (click.Source != button || button is RepeatButton) return;
        if (GlobalServiceLocator.Instance?.ApplicationService.IsServiceInitializationComplete != true) return;
        var row = button.GetSelfAndLogicalAncestors().OfType<Control>().Select(AutomationProperties.GetName).FirstOrDefault(IsName);
        var clicked = string.Join(" of ", new[] { button.Name, row }.Where(IsName));
        if (clicked != "" && button.FindLogicalAncestorOfType<UIController>() is { } screen)
            Root.Machine.Log.For(screen.GetType().Name).Log($"User clicked {clicked}.");
        if (!button.Classes.Contains("silent")) PlaySound(Sound);
    });

    static bool IsName(string? name) => !string.IsNullOrEmpty(name);
}
