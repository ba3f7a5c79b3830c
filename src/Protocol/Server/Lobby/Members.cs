/*
 * Describes the messages that open a lobby and report who enters, who leaves and how busy the
 * server is. A message's Fields method serves for writing and for reading alike: it hands its
 * fields by reference to the wire, which either sends or fills them. The order of the calls is
 * therefore the order on the wire, and changing it changes the protocol. A message without Fields
 * of its own says all it has to say by its type.
 */
namespace Hollowmere.Protocol.Server;

public sealed class CreateLobbyMessage() : BaseMessage(MessageType.CreateLobby)
{
    public bool IsHost;
    public int GameModeId;

    protected override void Fields(ref Wire wire)
    {
        var bytes = wire.Ascii();
        bytes.Flag(ref IsHost);
        bytes.Raw(ref GameModeId);
    }
}

public sealed class UserJoinedGameMessage() : BaseMessage(MessageType.UserJoinedGame)
{
    public bool IsHost;
    public bool IsMe;
    public string Username = "";
    public int LobbyPosition;
    public int LobbyIconId;

    protected override void Fields(ref Wire wire)
    {
        wire.Flag(ref IsHost);
        // IsMe goes through the negated form, unlike IsHost above; a plain Flag here would turn
        // its meaning round.
        wire.NegatedFlag(ref IsMe);
        // The name carries no length and ends at the asterisk, so it must not contain one: the two
        // numbers are found only by that mark.
        wire.TextUntil('*', ref Username);
        var bytes = wire.Ascii();
        bytes.PlusOne(ref LobbyPosition);
        bytes.PlusOne(ref LobbyIconId);
    }
}

public sealed class UserLeftGameMessage() : BaseMessage(MessageType.UserLeftGame)
{
    public bool ShouldRemoveFromLobby;
    public bool ShouldUseAccountName;
    public int Position;

    protected override void Fields(ref Wire wire)
    {
        wire.Flag(ref ShouldRemoveFromLobby);
        wire.Flag(ref ShouldUseAccountName);
        wire.PlusOne(ref Position);
    }
}

public sealed class HowManyPlayersAndGamesMessage() : BaseMessage(MessageType.HowManyPlayersAndGames)
{
    public int PlayerCount;
    public int GameCount;

    protected override void Fields(ref Wire wire)
    {
        var pieces = wire.Split('*');
        pieces.Number(ref PlayerCount);
        pieces.Number(ref GameCount);
    }
}

public sealed class UserJoinTooFastMessage() : BaseMessage(MessageType.UserRejoinedLobbyTooQuickly);
