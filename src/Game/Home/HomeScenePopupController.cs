using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Every way to open a popup of the home scene that more than one of its pieces asks for. It outlives the views.</summary>
public sealed partial class HomeScenePopupController : Listener
{
    readonly HomeSceneController scene;
    readonly ServerPopups serverPopups;
    NameChangePopupController? nameChangePopup;

    public HomeScenePopupController(HomeSceneController scene)
    {
        (this.scene, serverPopups, redeemResultPopup) = (scene, new(scene), new(scene));
        purchaseResultPopup = new(scene, ShowPaidCurrencyPopup, () => ShowNameChangePopup(isJustPurchased: true));
    }

    /// <summary>A message with an OK button, in place of the last one.</summary>
    public DialogController ShowGeneralDialog(string titleKey, string message, IconType icon) =>
        serverPopups.ShowGeneralDialog(Presets[Preset.OK] with { title = l10n(titleKey), message = message, iconType = icon });

    public void ShowProfilePopup()
    {
        Services.NetworkService.VerifySocketConnection();
        scene.ShowPopup(CreateProfilePopup());
    }

    public CustomizationProfilePopupController CreateProfilePopup() => new(() => ShowNameChangePopup(), ware => ShowPurchasePanel(ware));

    /// <summary>Opens the sheet for a new name, and closes one that is open already: both would tell of the new name.</summary>
    public NameChangePopupController ShowNameChangePopup(bool isJustPurchased = false, bool isNameChangeRequired = false)
    {
        nameChangePopup?.Close();
        isNameChangeRequired |= Services.UserService.IsNameChangeRequired;
        return nameChangePopup = scene.ShowPopup(new NameChangePopupController(isJustPurchased, isNameChangeRequired));
    }

    public void ShowPartyInvitePopup()
    {
        Logger.Log("Show Party Invite Popup");
        scene.ShowPopup(new PartyInvitePopupController());
    }

    public PartyGameModeSelectPopupController ShowPartyGameModeSelectPopup(GameMode gameMode)
    {
        Logger.Log("Show Party Game Mode Select Popup");
        return scene.ShowPopup(new PartyGameModeSelectPopupController(gameMode));
    }

    public void ShowRateUsPopup() => scene.ShowDialog(Presets[Preset.YES_NO] with
    {
        title = l10n("GUI_RATE_US_TITLE"), message = l10n("GUI_RATE_US"), iconImage = "star",
        button1Details = new(DialogDetails.Button.YES, "GUI_RATE_US_NOW"),
        button2Details = new(DialogDetails.Button.NO, "GUI_HOME_NOT_NOW"),
    }).AutoClose().OnButtonActivated.Listen(answer =>
    {
        // No desktop has a program for such an address.
        if (answer == DialogDetails.Button.YES) Logger.Log("The store's page would open: market://details?id=hollowmere");
    });

    public void ShowCauldronHelpPopup() => ShowHelp("Cauldron Help", "CAULDRON_HELP");

    public void ShowGameRulesPopup() => ShowHelp("Game Rules", "GUI_GAME_RULES");

    void ShowHelp(string name, string key)
    {
        Logger.Log($"Show {name} Popup");
        scene.Tell("", l10n(key));
    }
}
