/*
 * Carries the secrets for linking a Steam account and for changing a password. The constructor
 * fills the fields, and Members hands them by ref to JsonMembers under their names on the wire.
 * Through the ref a field can be read or replaced, so one list of names serves both ways.
 */
namespace Hollowmere.Protocol.Client;

public sealed class SteamLinkAccount(string username, string password, string steamAuthTicket) : SealedMessage
{
    public string Username = username, Password = password, SteamAuthTicket = steamAuthTicket;

    public override MessageType MessageId => MessageType.SteamLinkAccount;

    protected override void Members(JsonMembers json)
    {
        json.Text("username", ref Username);
        json.Text("password", ref Password);
        json.Text("steam_auth_ticket", ref SteamAuthTicket);
    }
}

/// <summary>
/// Unlike SteamLinkAccount it names no account: the ticket is all it holds, so whose account is
/// meant must come from the connection.
/// </summary>
public sealed class SteamHomeLinkAccountMessage(string steamAuthTicket) : SealedMessage
{
    public string SteamAuthTicket = steamAuthTicket;

    public override MessageType MessageId => MessageType.SteamHomeLinkAccount;

    protected override void Members(JsonMembers json) => json.Text("steam_auth_ticket", ref SteamAuthTicket);
}

public sealed class UpdatePasswordMessage(string username, string oldPassword, string newPassword) : SealedMessage
{
    public string Username = username, OldPassword = oldPassword, NewPassword = newPassword;

    public override MessageType MessageId => MessageType.UpdatePassword;

    protected override void Members(JsonMembers json)
    {
        json.Text("username", ref Username);
        json.Text("old_password", ref OldPassword);
        json.Text("new_password", ref NewPassword);
    }
}
