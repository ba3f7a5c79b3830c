/*
 * Describes the login requests, which differ in the proof of identity they carry. LoginRequest
 * keeps what they share: the way of logging in, the platform and the build. A subclass lists its
 * own fields in Members and calls ClientMembers among them, at the place where the shared ones
 * belong. Leaving that call out would drop all three from the message.
 */
namespace Hollowmere.Protocol.Client;

/// <summary>
/// The numbers themselves go into the JSON, SteamIdAndAuthTicket as 4 for example, so renumbering
/// changes the protocol. 5 is not assigned.
/// </summary>
public enum LoginType { FBWeb = 1, Web = 2, SteamUsernamePassword = 3, SteamIdAndAuthTicket = 4, Mobile = 6, FBMobile = 7 }

/// <summary>What the five ways to log in have in common.</summary>
public abstract class LoginRequest(LoginType loginType, Platform platformId, int buildId) : SealedMessage
{
    public LoginType Type = loginType;
    public Platform Platform = platformId;
    public int BuildId = buildId;

    /// <summary>
    /// The subclasses share this id, so it cannot tell them apart; the "type" member says which way
    /// of logging in is meant.
    /// </summary>
    public override MessageType MessageId => MessageType.Login;

    /// <summary>
    /// Number is given the present value and returns the one to keep, hence the assignments. The
    /// enums pass through int and back, and such a cast accepts any number: Type can hold one that
    /// LoginType does not name.
    /// </summary>
    protected void ClientMembers(JsonMembers json)
    {
        Type = (LoginType)json.Number("type", (int)Type);
        Platform = (Platform)json.Number("platform", (int)Platform);
        BuildId = json.Number("build_id", BuildId);
    }
}

public sealed class LoginMessage(
    string username, string password, LoginType loginType, Platform platformId, int buildId, string steamId, string loginKey)
    : LoginRequest(loginType, platformId, buildId)
{
    public string Username = username, Password = password, SteamId = steamId, LoginKey = loginKey;

    protected override void Members(JsonMembers json)
    {
        json.Text("username", ref Username);
        json.Text("password", ref Password);
        ClientMembers(json);
        json.Text("steam_id", ref SteamId);
        json.Text("login_key", ref LoginKey);
    }
}

public sealed class LoginMessageMobileWithFBTokenMessage(
    string username, string password, LoginType loginType, Platform platformId, int buildId, string fbToken, string loginKey)
    : LoginRequest(loginType, platformId, buildId)
{
    public string Username = username, Password = password, FacebookToken = fbToken, LoginKey = loginKey;

    protected override void Members(JsonMembers json)
    {
        json.Text("username", ref Username);
        json.Text("password", ref Password);
        ClientMembers(json);
        json.Text("facebook_token", ref FacebookToken);
        json.Text("login_key", ref LoginKey);
    }
}

public sealed class LoginSteamWithUsernameMessage(
    ulong steamId, string username, string password, LoginType loginType, Platform platformId, int buildId)
    : LoginRequest(loginType, platformId, buildId)
{
    /// <summary>
    /// The ulong becomes decimal text, so an id above 2^53 stays exact even for JSON readers that
    /// hold numbers as doubles.
    /// </summary>
    public string SteamId = $"{steamId}", Username = username, Password = password;

    protected override void Members(JsonMembers json)
    {
        json.Text("steam_id", ref SteamId);
        json.Text("username", ref Username);
        json.Text("password", ref Password);
        ClientMembers(json);
    }
}

public sealed class LoginSteamWithIDAndAuthTicket(ulong steamId, string ticket, LoginType loginType, Platform platformId, int buildId)
    : LoginRequest(loginType, platformId, buildId)
{
    /// <summary>
    /// Text here too, under the same "steam_id" name, but the ticket takes the place of username
    /// and password.
    /// </summary>
    public string SteamId = $"{steamId}", SteamAuthTicket = ticket;

    protected override void Members(JsonMembers json)
    {
        json.Text("steam_id", ref SteamId);
        ClientMembers(json);
        json.Text("steam_auth_ticket", ref SteamAuthTicket);
    }
}

public sealed class LoginFacebookMessage(
    string facebookId, string facebookToken, LoginType type, Platform platformId, int buildId, string loginKey)
    : LoginRequest(type, platformId, buildId)
{
    public string FacebookId = facebookId, FacebookToken = facebookToken, LoginKey = loginKey;

    protected override void Members(JsonMembers json)
    {
        json.Text("facebook_id", ref FacebookId);
        json.Text("facebook_token", ref FacebookToken);
        ClientMembers(json);
        json.Text("login_key", ref LoginKey);
    }
}
