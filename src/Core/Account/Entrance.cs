/*
 * Carries one login or registration request to the server and turns the answers into the signals
 * of UserService. Follow wires the handlers and has to run before ConnectAndSend, which parks the
 * request in pendingRequest and opens the line; the connected signal then takes it out and sends
 * it. Settings may arrive before or after the home page message that completes the login, so
 * TakeSettings leaves a flag from which SettleSettings picks the way to settle them.
 */
using System.Security.Cryptography;

namespace Hollowmere.Core;

/// <summary>Logging in and registering: connect first, send when the line stands, and settle the settings once the account is in.</summary>
sealed class Entrance(UserService user, INetworkService network, SettingsLedger ledger, ServiceLogger logger)
{
    // Sent when the connection stands. A failure clears it: credentials must never leave on a connection opened for something else.
    Client.BaseMessage? pendingRequest;

    public void Follow()
    {
        network.OnConnected.Listen(SendPendingRequest);
        network.OnConnectionFailed.Listen(reason =>
        {
            // Cleared before the signal, so that a listener that calls ConnectAndSend from it does
            // not lose its new request.
            pendingRequest = null;
            user.OnSendMessageToServerFailed.Raise(reason);
        });
        network.RegisterCallback<Server.ConnectionStatusMessage>(user.OnConnectionStatusReceived.Raise);
        network.RegisterCallback<Server.LoginResultMessage>(message => ReportLoginStatus(message.Status));
        network.RegisterCallback<Server.SettingsInformationMessage>(message => TakeSettings(message.Settings));
        network.RegisterCallback<Server.LoadHomePageMessage>(_ => CompleteLogin());
        network.RegisterCallback<Server.RegistrationResultMessage>(message => user.OnRegistrationStatus.Raise(message.Status));
        network.RegisterCallback<Server.SteamLoginAccountNotLinkedMessage>(_ => user.OnSteamLoginAccountNotLinked.Raise());
        network.RegisterCallback<Server.LinkingFailureMessage>(message => user.OnLinkingFailed.Raise(message.Reason));
        network.RegisterCallback<Server.SuccessfulAccountCreationOrLinkingMessage>(
            _ => user.OnAccountCreationOrLinkingSucceeded.Raise());
    }

    public void ConnectAndSend(Client.BaseMessage request)
    {
        // Stored before Connect, so that a connected signal raised within that call finds it. A
        // second request made before the line stands replaces the first.
        pendingRequest = request;
        network.Connect();
    }

    void SendPendingRequest()
    {
        if (pendingRequest is not { } request) return;
        // Emptied before sending, so a request that throws is not sent again by a later
        // connection.
        pendingRequest = null;
        if (request is Client.LoginRequest) logger.Log($"UserService: Connected notification received. Sending {NameOf(request)}.");
        // These two exceptions alone are read as an unusable key; any other passes on to the
        // caller.
        try { network.SendMessage(request); }
        catch (Exception failure) when (failure is CryptographicException or FormatException)
        {
            network.Disconnect(muteNotification: true);
            logger.LogWarning($"The PublicKey in the server profile {network.Profile.Name} is unusable: {failure.Message}");
            user.OnPublicKeyUnusable.Raise();
        }
    }

    static string NameOf(Client.BaseMessage login) => login switch
    {
        Client.LoginMessageMobileWithFBTokenMessage => "LoginMessage",
        Client.LoginSteamWithIDAndAuthTicket => "LoginSteamWithIDAndAuthTicket message",
        _ => login.GetType().Name,
    };

    /// <summary>
    /// Success only raises OnLoginUnderWay here, as IsLoggedIn waits for the home page message.
    /// </summary>
    void ReportLoginStatus(LoginStatus status)
    {
        if (status == LoginStatus.FacebookIdNotRegistered) user.OnFacebookLogin.Raise(false);
        else if (status is LoginStatus.Success or LoginStatus.Authenticating) user.OnLoginUnderWay.Raise();
        else user.OnLoginStatusReceived.Raise(status);
    }

    void CompleteLogin()
    {
        (user.Account.CaptchaQuestion, user.Account.CaptchaFailures) = ("", 0);
        user.IsLoggedIn = true;
        SettleSettings();
        user.OnAccountFlagsChanged.Raise();
        user.OnLoginCompleted.Raise();
        user.RequestPlayerStatistics();
    }

    void TakeSettings(AccountSettings settings)
    {
        ledger.Current = new(settings);
        // If settings come first, this is true and CompleteLogin applies the local values. If the
        // home page comes first, CompleteLogin saves instead, and this then stays false.
        user.Account.DidSettingsPrecedeLogin = !user.IsLoggedIn;
        user.UpdateSettingsFromLocal();
        user.OnUserSettingsInformationReceived.Raise();
    }

    void SettleSettings()
    {
        // The server's record holds defaults for all that it does not keep; saved as it is, it would overwrite the device's values.
        if (user.Account.DidSettingsPrecedeLogin) user.UpdateSettingsFromLocal();
        else user.SaveSettings();
        user.Account.DidSettingsPrecedeLogin = false;
    }
}
