/*
 * Takes the player from a login or registration request to a completed login. Each public method
 * builds its message and hands it to ConnectAndSend, which keeps it in pendingRequest and
 * connects; SendPendingRequest sends it once the connection stands. ListenForLogin must have
 * registered the handlers before that, or the request is never sent. The server's
 * LoginResultMessage only reports progress or refusal, and it is LoadHomePageMessage that leads to
 * CompleteLogin.
 */
using System.Security.Cryptography;
using static Hollowmere.Protocol.Client.RegisterAccountMessage;

namespace Hollowmere.Core;

// Logging in and registering: connect first, send when the line stands.
public partial class UserService
{
    // One at most, and none after a failure: credentials must never leave on a connection that was opened for something else.
    Client.BaseMessage? pendingRequest;

    public override void Login(string username, string password, Client.LoginType loginType, int buildId, string steamId, string loginKey)
    {
        // A Steam build under local testing presents itself as IOS. Only this login does so; the
        // other ones send the configured platform unchanged.
        var platform = config is { Platform: Client.Platform.STEAM, IsLocalTesting: true } ? Client.Platform.IOS : config.Platform;
        logger.Log($"Logging in. username: {username}, loginType: {loginType}, platform: {platform}, build: {buildId}, steamID {steamId}");
        ConnectAndSend(new Client.LoginMessage(username, password, loginType, platform, buildId, steamId, loginKey));
    }

    public override void LoginMessageMobileWithFBToken(string username, string password, Client.LoginType loginType, int buildId,
        string fbToken, string loginKey)
    {
        // Password, Facebook token and login key are left out of the log line; keep it so when
        // adding to it.
        logger.Log($"Logging in. username: {username}, {Describe(loginType, buildId)}");
        ConnectAndSend(
            new Client.LoginMessageMobileWithFBTokenMessage(username, password, loginType, config.Platform, buildId, fbToken, loginKey));
    }

    public override void LoginViaFacebook(string facebookId, string facebookToken, Client.LoginType loginType, int buildId, string loginKey)
    {
        logger.Log($"Logging in via Facebook. facebookId: {facebookId}, {Describe(loginType, buildId)}");
        ConnectAndSend(new Client.LoginFacebookMessage(facebookId, facebookToken, loginType, config.Platform, buildId, loginKey));
    }

    public override void LoginViaSteamUsername(ulong steamId, string username, string password, Client.LoginType loginType, int buildId)
    {
        logger.Log($"Logging in. username: {username}, password: ******, steamID {steamId}, {Describe(loginType, buildId)}");
        ConnectAndSend(new Client.LoginSteamWithUsernameMessage(steamId, username, password, loginType, config.Platform, buildId));
    }

    public override void LoginViaSteamIdAndAuthTicket(ulong steamId, string ticket, Client.LoginType loginType, int buildId)
    {
        logger.Log($"Logging in. steamID {steamId}, {Describe(loginType, buildId)}");
        ConnectAndSend(new Client.LoginSteamWithIDAndAuthTicket(steamId, ticket, loginType, config.Platform, buildId));
    }

    public override void RegisterStandardUser(string username, string password, string email, string referer) =>
        ConnectAndSend(new Client.RegisterStandardAccountMessage(username, password, email, referer));

    /// <summary>
    /// Steam and Facebook registrations share one message type; the PlatformType at its end tells
    /// whose id and token it carries.
    /// </summary>
    public override void RegisterSteamUser(string username, string password, string email, string referer,
        string steamId, string steamAuthTicket) =>
        ConnectAndSend(new Client.RegisterAccountMessage(username, password, email, referer, steamId, steamAuthTicket, PlatformType.Steam));

    public override void RegisterFacebookUser(string username, string password, string email, string referer,
        string facebookId, string facebookAuthToken) =>
        ConnectAndSend(
            new Client.RegisterAccountMessage(username, password, email, referer, facebookId, facebookAuthToken, PlatformType.Facebook));

    string Describe(Client.LoginType loginType, int buildId) => $"loginType: {loginType}, platform: {config.Platform}, build: {buildId}";

    void ConnectAndSend(Client.BaseMessage request)
    {
        // Stored before connecting, so that the request is in place whenever OnConnected is
        // raised. A second call before then replaces the first request, and only the later one is
        // sent.
        pendingRequest = request;
        network.Connect();
    }

    void ListenForLogin()
    {
        network.OnConnected.Listen(SendPendingRequest);
        // Dropping the request here means that the player has to ask again after a failed
        // connection; a later connection finds nothing to send.
        network.OnConnectionFailed.Listen(reason =>
        {
            pendingRequest = null;
            OnSendMessageToServerFailed.Raise(reason);
        });
        network.RegisterCallback<Server.ConnectionStatusMessage>(OnConnectionStatusReceived.Raise);
        network.RegisterCallback<Server.LoginResultMessage>(message => ReportLoginStatus(message.Status));
        network.RegisterCallback<Server.LoadHomePageMessage>(_ => CompleteLogin());
        network.RegisterCallback<Server.RegistrationResultMessage>(message => OnRegistrationStatus.Raise(message.Status));
        network.RegisterCallback<Server.SteamLoginAccountNotLinkedMessage>(_ => OnSteamLoginAccountNotLinked.Raise());
    }

    void SendPendingRequest()
    {
        // A connection can also be opened with nothing waiting, and then nothing is sent.
        if (pendingRequest is not { } request) return;
        // Cleared before sending, so the request goes out once at most, even if sending throws or
        // the connection is raised again later.
        pendingRequest = null;
        if (request is Client.LoginRequest) logger.Log($"UserService: Connected notification received. Sending {NameOf(request)}.");
        // Only failures that point to an unusable key are handled here; any other exception
        // reaches the caller. The connection is closed without its usual notification, and
        // listeners hear OnPublicKeyUnusable instead.
        try { network.SendMessage(request); }
        catch (Exception failure) when (failure is CryptographicException or FormatException)
        {
            network.Disconnect(muteNotification: true);
            logger.LogWarning($"The PublicKey in the server profile {network.Profile.Name} is unusable: {failure.Message}");
            OnPublicKeyUnusable.Raise();
        }
    }

    /// <summary>
    /// Names for the log line only. Types without a case of their own appear under their class
    /// name, for example LoginFacebookMessage.
    /// </summary>
    static string NameOf(Client.BaseMessage login) => login switch
    {
        Client.LoginMessageMobileWithFBTokenMessage => "LoginMessage",
        Client.LoginSteamWithIDAndAuthTicket => "LoginSteamWithIDAndAuthTicket message",
        _ => login.GetType().Name,
    };

    /// <summary>
    /// Each status raises exactly one event. An unregistered Facebook id is reported as
    /// OnFacebookLogin with false, so that it is not shown among the other refusals, and Success
    /// still means under way, because the home page message has yet to come.
    /// </summary>
    void ReportLoginStatus(LoginStatus status)
    {
        if (status == LoginStatus.FacebookIdNotRegistered) OnFacebookLogin.Raise(false);
        else if (status is LoginStatus.Success or LoginStatus.Authenticating) OnLoginUnderWay.Raise();
        else OnLoginStatusReceived.Raise(status);
    }

    void CompleteLogin()
    {
        SetCaptchaQuestion("");
        // Must precede SettleSettings, whose SaveSettings sends changes to the server only when
        // logged in.
        IsLoggedIn = true;
        SettleSettings();
        OnAccountFlagsChanged.Raise();
        OnLoginCompleted.Raise();
        // Asked for last, after the listeners of OnLoginCompleted have run; the answer arrives
        // later as OnPlayerStatisticsReceived.
        RequestPlayerStatistics();
    }
}
