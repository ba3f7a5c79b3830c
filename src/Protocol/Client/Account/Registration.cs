namespace Hollowmere.Protocol.Client;

public abstract class RegistrationRequest(string username, string password, string email, string referFriendName) : SealedMessage
{
    public string Username = username, Password = password, Email = email, Referer = referFriendName;

    public override MessageType MessageId => MessageType.RegisterAccount;

    protected override void Members(JsonMembers json)
    {
        json.Text("username", ref Username);
        json.Text("password", ref Password);
        json.Text("email", ref Email);
        json.Text("referer", ref Referer);
    }
}

public sealed class RegisterStandardAccountMessage(string username, string password, string email, string referFriendName)
    : RegistrationRequest(username, password, email, referFriendName);

/// <summary>Registers an account that is linked to a platform's from the start.</summary>
public sealed class RegisterAccountMessage : RegistrationRequest
{
    public enum PlatformType { Facebook = 1, Steam = 2 }

    public string FacebookId = "", FacebookToken = "", SteamId = "", SteamAuthTicket = "";

    public RegisterAccountMessage(
        string username, string password, string email, string referFriendName, string platformId, string token, PlatformType platformType)
        : base(username, password, email, referFriendName)
    {
        if (platformType == PlatformType.Facebook) (FacebookId, FacebookToken) = (platformId, token);
        if (platformType == PlatformType.Steam) (SteamId, SteamAuthTicket) = (platformId, token);
    }

    protected override void Members(JsonMembers json)
    {
        base.Members(json);
        json.Text("facebook_id", ref FacebookId);
        json.Text("facebook_token", ref FacebookToken);
        json.Text("steam_id", ref SteamId);
        json.Text("steam_auth_ticket", ref SteamAuthTicket);
    }
}
