/*
 * Gets a ticket from Steam, logs in with it, and leads an identity without an account to one.
 * WithSteamTicket supplies the ticket after a pause, and ProcessSteamLogin sends it or explains
 * why there is none. When the server reports an unlinked identity, the player chooses between a
 * new account and linking an old one; success closes the form and logs in afresh.
 */
using static Hollowmere.Core.ISteamService;

namespace Hollowmere.Game;

// Logs in by a Steam ticket. An identity that the server does not know gets a new account or a link with an old one.
public partial class LoginSceneController
{
    static ISteamService Steam => Services.SteamService;

    void ListenForSteam()
    {
        Listen(User.OnSteamLoginAccountNotLinked, HandleServerOnSteamLoginAccountNotLinked);
        Listen(User.OnAccountCreationOrLinkingSucceeded, HandleServerOnAccountCreationOrLinkingSucceeded);
    }

    /// <summary>
    /// Returns at once and calls use only after the pause. Until then a wait blocks the buttons,
    /// and use has to end or replace it, as ProcessSteamLogin does with its own dialogs and
    /// ShowPaper by closing them.
    /// </summary>
    void WithSteamTicket(Action<string> use)
    {
        var ticket = Steam.GetAuthTicket();
        dialogs.Wait(l10n("GUI_ASKING_STEAM"));
        After(SecondsUntilTicketIsGood, () => use(ticket));
    }

    void ProcessSteamLogin(string ticket)
    {
        if (IsTicket(ticket))
        {
            dialogs.Wait(l10n("GUI_CONNECTING_TO_SERVER"));
            User.LoginViaSteamIdAndAuthTicket(
                Steam.GetUserSteamID(), ticket, Client.LoginType.SteamIdAndAuthTicket, Build);
            return;
        }
        // The text "error", in upper or lower case, means that Steam runs but gave no ticket.
        // Otherwise the state of the Steam client supplies the reason, with troubleshooting advice
        // below it.
        var isRunning = ticket.Equals("error", StringComparison.OrdinalIgnoreCase);
        var (reason, logLine) = isRunning ? (l10n("GUI_LOGIN_ERROR_ON_STEAM"), " although Steam is available.") : WhySteamIsMissing();
        Logger.LogError($"HandleClickSteamLogin: Unable to retrieve valid Auth Ticket{logLine}");
        dialogs.RefuseForGood(l10n("GUI_TARNATION"),
            isRunning ? reason : $"<size=90%>{reason}<size=70%>\n{l10n("GUI_LOGIN_ERROR_STEAM_TROUBLESHOOTING")}");
    }

    /// <summary>
    /// The second part finishes the sentence in the log, hence its leading blank or full stop.
    /// </summary>
    static (string Reason, string LogLine) WhySteamIsMissing() => Steam.LastSteamInitStatus switch
    {
        SteamInitStatus.FailedClientInvalid => (l10n("GUI_LOGIN_ERROR_STEAM_INVALID"), ". Steam is available but client is invalid."),
        SteamInitStatus.FailedClientException => (
            $"{l10n("GUI_LOGIN_ERROR_STEAM_EXCEPTION")} <color=yellow>{Markup.Defuse(Steam.LastSteamInitException ?? "")}</color>",
            $" due to exception: {Steam.LastSteamInitException}"),
        SteamInitStatus.FailedClientNull => (l10n("GUI_LOGIN_ERROR_NOT_ON_STEAM"), " because Steam is not available."),
        _ => (l10n("GUI_LOGIN_ERROR_STEAM_EXCEPTION"), " (unknown reason). Showing default error message to user."),
    };

    void HandleServerOnSteamLoginAccountNotLinked()
    {
        Logger.Log("HandleServerOnSteamLoginAccountNotLinked");
        // Muted, so that hanging up brings no notice over the choice that follows.
        Services.NetworkService.Disconnect(muteNotification: true);
        WithSteamTicket(ShowNotLinkedPopup);
    }

    void ShowNotLinkedPopup(string ticket)
    {
        var choice = new NotLinkedController();
        choice.RegisterButton.Click += (_, _) => ShowRegistrationPopup(steamId: Steam.GetUserSteamID());
        choice.LinkButton.Click += (_, _) => ShowLinkingPopup(ticket);
        choice.CloseButton.Click += (_, _) => ClosePaper();
        ShowPaper(choice);
    }

    void ShowLinkingPopup(string ticket)
    {
        var form = new LinkingController(dialogs, ticket);
        form.CloseButton.Click += (_, _) => ClosePaper();
        ShowPaper(form);
    }

    void HandleServerOnAccountCreationOrLinkingSucceeded()
    {
        if (Root.PlatformConfig.Platform is not (Client.Platform.STEAM or Client.Platform.WEB)) return;
        // HandleClickLogin ignores calls during a wait, so an open wait has to go first.
        dialogs.Close();
        // Hangs up as well, so it must come before the new login and not after it.
        ClosePaper();
        if (Root.PlatformConfig.IsSteamPlatform()) WithSteamTicket(ProcessSteamLogin);
        else HandleClickLogin();
    }
}
