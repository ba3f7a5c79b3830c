using Avalonia.Controls.Platform;

namespace Hollowmere.Game;

/// <summary>Tells a scene when the system's on-screen keyboard comes and goes, so that its panels can make room.</summary>
public sealed class KeyboardController : UIController
{
    /// <summary>The keyboard is taken to cover this much of the stage, whatever its real size.</summary>
    const double Share = 0.66;

    bool isOpen;

    public KeyboardController() => IsHitTestVisible = false;

    static bool IsHeeded => IsMobilePlatform && Services.UserService.Settings.SoftKeyboardUIResizingEnabled;

    /// <summary>Only the height has a meaning.</summary>
    public Signal<Rect> OnKeyboardOpened { get; } = new();

    public Signal OnKeyboardClosed { get; } = new();

    /// <summary>Whether the window's system shows such a keyboard. Most desktops never do.</summary>
    public static bool IsShownOver(TopLevel window) => window.InputPane?.State == InputPaneState.Open;

    /// <summary>How far down the stage the keys begin; null while there are none for which anything should move.</summary>
    public static double? TopOfTheKeys(Visual anythingInTheWindow) =>
        IsHeeded && TopLevel.GetTopLevel(anythingInTheWindow) is { } window && Root.Machine.ShowsSoftKeyboard(window)
            ? Theatre.StageSize.Height * (1 - Share) : null;

    protected override void Start() => Listen(Clock.OnLayout, () =>
    {
        // While the player wants no notice taken of the keys, nothing is told: not even that they have gone.
        if (!IsHeeded) return;
        var wasOpen = isOpen;
        isOpen = TopOfTheKeys(this) is not null;
        if (isOpen == wasOpen) return;
        if (isOpen) OnKeyboardOpened.Raise(new(0, 0, 0, Theatre.StageSize.Height * Share));
        else OnKeyboardClosed.Raise();
    });
}
