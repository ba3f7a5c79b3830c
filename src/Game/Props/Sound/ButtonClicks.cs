namespace Hollowmere.Game;

/// <summary>Every button, check and switch clicks, once for each press. One with a sound of its own has the class "silent".</summary>
public static class ButtonClicks
{
    public const string Sound = "Sound/Common/ClickSound";

    internal static void Install() => Button.ClickEvent.AddClassHandler<Button>((button, click) =>
    {
        // The repeating buttons are the grooves of sliders and scroll bars.
        if (click.Source != button || button is RepeatButton || button.Classes.Contains("silent")) return;
        if (GlobalServiceLocator.Instance?.ApplicationService.IsServiceInitializationComplete == true)
            PlaySound(Sound);
    });
}
