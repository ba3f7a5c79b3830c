/*
 * Carries the life of a party: creating it, chat, members leaving or being kicked, changes of
 * host, and the host's choice of brand and mode. Members are named by username, not by seat or
 * account id. Messages without a payload speak to the receiver directly, so they need no name: one
 * tells a player that they are host, while its counterpart tells the others who is.
 */
namespace Hollowmere.Protocol.Server;

public sealed class CreatePartyLobbyMessage() : BaseMessage(MessageType.CreatePartyLobby)
{
    public int lobbyType;

    /// <summary>
    /// Travels unshifted, so a lobbyType of 0 makes Serialize throw.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Raw(ref lobbyType);
}

public sealed class LeavePartyMessage() : BaseMessage(MessageType.LeaveParty);

public sealed class PartyChatMessage() : BaseMessage(MessageType.PartyChatMessage)
{
    public string From = "";
    public string Message = "";

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Text(ref From);
        // Must stay the last piece, since chat may contain the star that separates the pieces.
        pieces.LastText(ref Message);
    }
}

public sealed class PartyMemberLeftMessage() : BaseMessage(MessageType.PartyMemberLeft)
{
    public string Username = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class NewPartyHostNotificationMessage() : BaseMessage(MessageType.NewPartyHostNotification)
{
    public string Username = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class YouArePartyHostMessage() : BaseMessage(MessageType.YouArePartyHost);

public sealed class PartyMemberKickedMessage() : BaseMessage(MessageType.PartyMemberKicked)
{
    public string Username = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Username);
}

public sealed class KickedFromPartyMessage() : BaseMessage(MessageType.KickedMeFromParty);

public sealed class HostSetPartyConfigsMessage() : BaseMessage(MessageType.HostSetPartyConfigs)
{
    /// <summary>Values of <see cref="Result"/>.</summary>
    public const int Agreed = 0, BrandRefused = 1, ModeRefused = 2;

    public int Brand;
    public int GameMode;
    public int Result;

    protected override void Fields(ref Wire wire)
    {
        // These are single bytes in a fixed order, each one higher than its value: Agreed, which
        // is 0, travels as 1.
        wire.PlusOne(ref Brand);
        wire.PlusOne(ref GameMode);
        wire.PlusOne(ref Result);
    }
}
