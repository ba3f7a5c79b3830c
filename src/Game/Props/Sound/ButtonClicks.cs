using Avalonia.LogicalTree;

namespace Hollowmere.Game;

/// <summary>
/// Every button, check and switch clicks, once for each press, and the log tells which it was. One with a sound of its own has the
/// class "silent".
/// </summary>
public static class ButtonClicks
{
    public const string Sound = "Sound/Common/ClickSound";

    internal static void Install() => Button.ClickEvent.AddClassHandler<Button>((button, click) =>
    {
        // The repeating buttons are the grooves of sliders and scroll bars.
        if (click.Source != button || button is RepeatButton) return;
        if (GlobalServiceLocator.Instance?.ApplicationService.IsServiceInitializationComplete != true) return;
        if (button.Name is { } name && button.FindLogicalAncestorOfType<UIController>() is { } screen)
            Root.Machine.Log.For(screen.GetType().Name).Log($"User clicked {name}.");
        if (!button.Classes.Contains("silent")) PlaySound(Sound);
    });
}
