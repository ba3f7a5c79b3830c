/*
 * Puts the question in one of two dresses, chosen by the brand, and turns each button into a
 * signal. Clicks and Escape meet in Report, which adds the state of the checkbox; whoever listens
 * to OnButtonActivated must act on it and close the popup.
 */
namespace Hollowmere.Game;

/// <summary>Asks whether to link the account to Steam. It reports what was pressed, and closes only when told to.</summary>
public sealed partial class SteamLinkPopupController : UIController
{
    public enum ButtonSelection { YES = 1, NO, HELP, CLOSE }

    public SteamLinkPopupController(PermissionLevel brand, bool showDontShowAgainCheckbox)
    {
        InitializeComponent();
        ShowBrand(brand);
        DontShowThisAgainToggle.IsVisible = showDontShowAgainCheckbox;
        YesButton.Click += (_, _) => Report(ButtonSelection.YES);
        NoButton.Click += (_, _) => Report(ButtonSelection.NO);
        HelpButton.Click += (_, _) => Report(ButtonSelection.HELP);
        CloseButton.Click += (_, _) => Report(ButtonSelection.CLOSE);
    }

    /// <summary>With the button, and whether the player wants never to be asked again.</summary>
    public Signal<ButtonSelection, bool> OnButtonActivated { get; } = new();

    protected override bool HandleEscape()
    {
        // A disabled popup is busy with an earlier answer, so Escape reports nothing then, but the
        // key still counts as handled.
        if (IsEnabled) Report(ButtonSelection.CLOSE);
        return true;
    }

    void ShowBrand(PermissionLevel brand)
    {
        // An unspecified brand is only logged, and goes on to get the look of every brand but
        // Vethra.
        if (brand == PermissionLevel.Unspecified) Logger.LogWarning("Invalid brand passed to SteamLinkPopupController.ShowPopup()");
        var isVethra = brand == PermissionLevel.Vethra;
        BackgroundImage.File = isVethra ? "pictures/steam/landing-vethra.webp" : "pictures/steam/landing.webp";
        Greeter.File = isVethra ? "lwf/characters/Herbalist/BottomIdle" : "lwf/characters/Ferryman/BottomIdle";
        HeaderText.Text = l10n(isVethra ? "GUI_STEAMVETHRALINK_WELCOME" : "GUI_STEAMLINK_WELCOME");
        BlurbText.Text = l10n(isVethra ? "GUI_STEAMVETHRALINK_BLURB" : "GUI_STEAMLINK_BLURB");
    }

    /// <summary>
    /// IsChecked can be null, which counts here as not ticked.
    /// </summary>
    void Report(ButtonSelection button) => OnButtonActivated.Raise(button, DontShowThisAgainToggle.IsChecked == true);
}
