using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Every way to open a popup of the home scene that more than one of its pieces asks for. It outlives the views.</summary>
public sealed partial class HomeScenePopupController : UIController
{
    readonly ServerPopups serverPopups = new();

    public HomeScenePopupController() => (Content, IsVisible) = (serverPopups, false);

    /// <summary>A message with an OK button, in place of the last one.</summary>
    public DialogController ShowGeneralDialog(string titleKey, string message, IconType icon) =>
        serverPopups.ShowGeneralDialog(Presets[Preset.OK] with { title = l10n(titleKey), message = message, iconType = icon });

    public void CloseGeneralDialog() => serverPopups.CloseGeneralDialog();

    public void ShowProfilePopup()
    {
        Services.NetworkService.VerifySocketConnection();
    }

    public NameChangePopupController ShowNameChangePopup() => ShowPopup(new NameChangePopupController());

    public void ShowCauldronHelpPopup() => ShowHelp("Cauldron Help", "CAULDRON_HELP");

    public void ShowGameRulesPopup() => ShowHelp("Game Rules", "GUI_GAME_RULES");

    void ShowHelp(string name, string key)
    {
        Logger.Log($"Show {name} Popup");
        ShowDialog("", l10n(key), Preset.OK).AutoClose();
    }
}
