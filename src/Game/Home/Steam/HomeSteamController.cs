/*
 * Decides when the offer to link Steam appears, and carries the answer through.
 * AskUserToLinkSteam, the Steam service's signal and the start of the scene all lead to
 * ShowSteamLinkPopup. The popup only reports its buttons: ProcessButton stores the wish not to be
 * asked, then opens the help, closes the popup or runs Link, which gets a ticket from Steam and
 * hands it to the user service.
 */
using static Hollowmere.Core.ISteamService;
using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Game.SteamLinkPopupController;

namespace Hollowmere.Game;

/// <summary>Offers a player at home to link the account to Steam, and does so.</summary>
public sealed class HomeSteamController(UIController scene) : Listener
{
    SteamLinkPopupController? popup;

    static ISteamService Steam => Services.SteamService;
    static IUserService User => Services.UserService;
    static StoredSettings Settings => Root.Machine.Settings;
    /// <summary>
    /// The account's id is in the key, so that one account's wish does not silence the offer for
    /// another on the same machine.
    /// </summary>
    static string SuppressKey => $"LocalSetting.{User.UserInfo.AccountId}.SuppressSteamLinkPopup";

    public void AskUserToLinkSteam()
    {
        Steam.CurrentSteamLinkStatus = SteamLinkStatus.MustLink;
        ShowSteamLinkPopup(ignoreSuppress: false);
    }

    public void ShowSteamLinkPopup(bool ignoreSuppress)
    {
        if (!ignoreSuppress && Settings.GetInt(SuppressKey) != 0) return;
        // An earlier popup goes first, since the field holds only one and ProcessButton acts on
        // that one.
        popup?.Close();
        popup = scene.ShowPopup(new SteamLinkPopupController(PermissionLevel.Vethra, showDontShowAgainCheckbox: !ignoreSuppress));
        popup.OnButtonActivated.Listen(ProcessButton);
    }

    public void ShowSteamLinkHelpPopup() => scene.ShowPopup(new SteamLinkHelpPopupController());

    protected override void Start()
    {
        Listen(User.OnAccountFlagsChanged, HandleOnAccountFlagsChanged);
        Listen(Steam.OnShowSteamLinkPopup, ShowSteamLinkPopup);
        Listen(User.OnAccountCreationOrLinkingSucceeded,
            () => scene.Tell(l10n("GUI_CONGRATULATIONS"), l10n("GUI_STEAMLINK_SUCCESS"), IconType.TICK));
        if (Steam.CurrentSteamLinkStatus == SteamLinkStatus.PleaseLink && User.Settings.DisplaySteamPromoPopup)
            After(Wait.Frame, () => ShowSteamLinkPopup(ignoreSuppress: false));
        // The flags may have come before the listener above was in place, and would otherwise go
        // unnoticed.
        if (User.IsAccountFlagsReceived) HandleOnAccountFlagsChanged();
    }

    static void HandleOnAccountFlagsChanged()
    {
        if (Root.PlatformConfig.IsSteamPlatform() && Steam is { IsSupported: true, IsInitialized: true })
            Steam.CurrentSteamLinkStatus = SteamLinkStatus.Linked;
    }

    void ProcessButton(ButtonSelection button, bool dontShowAgain)
    {
        // Stored whichever button was pressed, so an answer with the box unticked writes 0 and
        // lifts an earlier wish.
        Settings.SetInt(SuppressKey, dontShowAgain ? 1 : 0);
        Settings.Save();
        if (button == ButtonSelection.HELP) ShowSteamLinkHelpPopup();
        else if (button == ButtonSelection.YES) Run(Link(popup!));
        else popup!.Close();
    }

    IEnumerable<Wait> Link(Controller asking)
    {
        if (!Steam.IsInitialized) Fail("Steam is not initialized.", "GUI_ERROR_STEAMSERVICE_NOT_INITIALIZED");
        else
        {
            // While the ticket is awaited, a disabled popup takes no second YES, and its
            // HandleEscape reports nothing.
            asking.IsEnabled = false;
            var ticket = Steam.GetAuthTicket();
            yield return Wait.Seconds(SecondsUntilTicketIsGood);
            if (IsTicket(ticket)) User.LinkSteamUser(ticket);
            else Fail("Steam gave no ticket.", "GUI_ERROR_STEAMSERVICE_BAD_AUTH_TICKET");
        }
        asking.Close();
    }

    void Fail(string reason, string messageKey)
    {
        Logger.LogWarning($"Unable to link the account: {reason}");
        scene.Tell(l10n("GUI_ERROR_REG_7"), l10n(messageKey), IconType.ERROR);
    }
}
