namespace Hollowmere.Game;

/// <summary>What a dialog says and offers.</summary>
public sealed record DialogDetails
{
    public enum IconType { DEFAULT, ERROR, WARNING, INFORMATION, QUESTION, CUSTOM, TICK, NONE }

    public enum Preset { NO_BUTTONS, OK, YES_NO, YES_NO_CANCEL, OK_CANCEL, HAS_LINK }

    public static class Button
    {
        public const int OK = 1, CANCEL = 2, YES = 3, NO = 4, QUIT = 5, ACCEPT = 7, DECLINE = 8;
    }

    /// <summary>The label is shown only where there is no key.</summary>
    public sealed record ButtonDetails(int id, string localizationKey = "", string label = "");

    static readonly ButtonDetails Okay = new(Button.OK, "GUI_OKAY"), Cancel = new(Button.CANCEL, "GUI_CANCEL");
    static readonly ButtonDetails Yes = new(Button.YES, "GUI_YES"), No = new(Button.NO, "GUI_NO");

    public static IReadOnlyDictionary<Preset, DialogDetails> Presets { get; } = new Dictionary<Preset, DialogDetails>
    {
        [Preset.NO_BUTTONS] = new() { iconType = IconType.INFORMATION },
        [Preset.OK] = new() { iconType = IconType.INFORMATION, button1Details = Okay },
        [Preset.HAS_LINK] = new() { iconType = IconType.INFORMATION, button1Details = Okay },
        [Preset.OK_CANCEL] = new() { iconType = IconType.INFORMATION, button1Details = Okay, button2Details = Cancel },
        [Preset.YES_NO] = new() { iconType = IconType.QUESTION, button1Details = Yes, button2Details = No },
        [Preset.YES_NO_CANCEL] = new() { iconType = IconType.QUESTION, button1Details = Yes, button2Details = No, button3Details = Cancel },
    };

    public string title { get; init; } = "";
    public string message { get; init; } = "";

    /// <summary>The name of an icon to show in place of the type's.</summary>
    public string? iconImage { get; init; }

    public IconType iconType { get; init; }

    /// <summary>Whether a hasty answer would do harm. An Enter too many then presses the second button, and not the first.</summary>
    public bool isGrave { get; init; }

    public ButtonDetails? button1Details { get; init; }
    public ButtonDetails? button2Details { get; init; }
    public ButtonDetails? button3Details { get; init; }
}
