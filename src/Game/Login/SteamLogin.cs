/*
 * Gets a Steam ticket, waits until it is usable and logs in with it. If the server answers that
 * the identity has no account, the player chooses between registering and linking, each on a paper
 * shown by the gate. When either has succeeded, the papers are closed and the login starts again.
 * WithTicket is the common way to a ticket, both for the login and for the choice.
 */
using static Hollowmere.Core.ISteamService;

namespace Hollowmere.Game;

/// <summary>Logs in by a Steam ticket. An identity that the server does not know gets a new account or a link with an old one.</summary>
sealed class SteamLogin(LoginSceneController gate, LoginDialogs dialogs) : Listener
{
    static ISteamService Steam => Services.SteamService;

    static IUserService User => Services.UserService;

    public void HandleClickSteamLogin() => WithTicket(ProcessSteamLogin);

    /// <summary>
    /// The ticket is requested at once but handed on only after SecondsUntilTicketIsGood. It is not
    /// examined here, so the receiver must be ready for a text that is no ticket: ProcessSteamLogin
    /// asks IsTicket, and LinkingController does so before it sends.
    /// </summary>
    public void WithTicket(Action<string> use)
    {
        var ticket = Steam.GetAuthTicket();
        dialogs.Wait(l10n("GUI_ASKING_STEAM"));
        After(SecondsUntilTicketIsGood, () => use(ticket));
    }

    protected override void Start()
    {
        Listen(User.OnSteamLoginAccountNotLinked, HandleServerOnSteamLoginAccountNotLinked);
        Listen(User.OnAccountCreationOrLinkingSucceeded, HandleServerOnAccountCreationOrLinkingSucceeded);
    }

    void ProcessSteamLogin(string ticket)
    {
        if (IsTicket(ticket))
        {
            dialogs.Wait(l10n("GUI_CONNECTING_TO_SERVER"));
            User.LoginViaSteamIdAndAuthTicket(
                Steam.GetUserSteamID(), ticket, Client.LoginType.SteamIdAndAuthTicket, LoginSceneController.Build);
            return;
        }
        // The text "error", in any case, means that Steam is running but gave no ticket. For
        // anything else the reason is looked up in the state of Steam's start, and advice on
        // troubleshooting is added.
        var isRunning = ticket.Equals("error", StringComparison.OrdinalIgnoreCase);
        var (reason, logLine) = isRunning ? (l10n("GUI_LOGIN_ERROR_ON_STEAM"), " although Steam is available.") : WhySteamIsMissing();
        Logger.LogError($"HandleClickSteamLogin: Unable to retrieve valid Auth Ticket{logLine}");
        dialogs.RefuseForGood(l10n("GUI_TARNATION"),
            isRunning ? reason : $"<size=90%>{reason}<size=70%>\n{l10n("GUI_LOGIN_ERROR_STEAM_TROUBLESHOOTING")}");
    }

    /// <summary>
    /// Gives one text for the player and one for the log. The exception is defused only in the
    /// first, because that one is read as markup.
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
        // This disconnection is intended, so its notice is muted and cannot get in the way of the
        // choice that follows.
        Services.NetworkService.Disconnect(muteNotification: true);
        WithTicket(ShowNotLinkedPopup);
    }

    /// <summary>
    /// Only linking receives this ticket. Registration is given the Steam ID and requests a ticket
    /// of its own when the form is submitted.
    /// </summary>
    void ShowNotLinkedPopup(string ticket)
    {
        var choice = new NotLinkedController();
        choice.RegisterButton.Click += (_, _) => gate.ShowRegistrationPopup(steamId: Steam.GetUserSteamID());
        choice.LinkButton.Click += (_, _) => ShowLinkingPopup(ticket);
        choice.CloseButton.Click += (_, _) => gate.ClosePaper();
        gate.ShowPaper(choice);
    }

    void ShowLinkingPopup(string ticket)
    {
        var form = new LinkingController(dialogs, ticket);
        form.CloseButton.Click += (_, _) => gate.ClosePaper();
        gate.ShowPaper(form);
    }

    void HandleServerOnAccountCreationOrLinkingSucceeded()
    {
        if (Root.PlatformConfig.Platform is not (Client.Platform.STEAM or Client.Platform.WEB)) return;
        dialogs.Close();
        gate.ClosePaper();
        // The Steam login begins again with a new ticket, now that the identity has an account; on
        // the web the gate's ordinary login is used instead.
        if (Root.PlatformConfig.IsSteamPlatform()) HandleClickSteamLogin();
        else gate.HandleClickLogin();
    }
}
