/*
 * Describes the messages that prepare a game: choosing names, dealing roles and showing the looks
 * that players picked. Fields both writes and reads, and what is optional or repeated is found
 * from the bytes left or from separators. The looks share one form, a dictionary by seat. Role
 * lots are sent as text, while most other numbers go through PlusOne.
 */
namespace Hollowmere.Protocol.Server;

public sealed class PickNamesMessage() : BaseMessage(MessageType.PickNames)
{
    public int PlayerCount;
    public int GameMode;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref PlayerCount);
        wire.PlusOne(ref GameMode);
    }
}

public sealed class NamesAndPositionsMessage() : BaseMessage(MessageType.NamesAndPositions)
{
    public int Position;
    public string PlayerName = "";

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Position);
        // The name has no end mark, so it must stay the last field; anything placed after it would
        // be taken for part of it.
        wire.Text(ref PlayerName);
    }
}

public sealed class UserChosenNameMessage() : BaseMessage(MessageType.UserChosenName)
{
    public int StringTableId;
    public int Position;
    public string PlayerName = "";

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref StringTableId);
        wire.Seat(ref Position);
        wire.Text(ref PlayerName);
    }
}

public sealed class InvalidNameMessage() : BaseMessage(MessageType.InvalidName)
{
    public int Reason;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Reason);
}

public sealed class UserLeftDuringSelectionMessage() : SeatMessage(MessageType.UserLeftDuringSelection);

public sealed class RoleLotsInfoMessage() : BaseMessage(MessageType.RoleLotsInfo)
{
    public List<RoleLotInfo> RoleLots = [];

    /// <summary>
    /// Asterisks separate the lots and commas the three numbers within one. The text
    /// "5,10,2*7,20,1" gives two lots: role 5 with 10 in total and 2 held, then role 7 with 20 and
    /// 1.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Split('*').Each(RoleLots, (ref entries, ref lot) =>
    {
        // Splitting the entries takes one lot's piece, so the three calls below must use the
        // pieces and not the entries.
        var pieces = entries.Split(',');
        pieces.Number(ref lot.RoleId);
        pieces.Number(ref lot.TotalLots);
        pieces.Number(ref lot.Lots);
    });
}

public sealed class RoleAndPositionMessage() : BaseMessage(MessageType.RoleAndPosition)
{
    public int RoleId;
    public int Position;

    /// <summary>The seat that the role's goal names.</summary>
    public int? TargetPosition;

    /// <summary>
    /// When reading, the length decides about the goal. A body of three bytes gives role, seat and
    /// target; one of two or four bytes leaves TargetPosition null. A new field at the end would
    /// therefore hide the target from readers that keep this rule.
    /// </summary>
    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref RoleId);
        wire.PlusOne(ref Position);
        // Only a single byte more is a seat; a longer rest means something that this client does not know.
        if (!wire.IsReading || wire.Left == 1) wire.PlusOne(ref TargetPosition);
    }
}

public sealed class RoleListMessage() : BaseMessage(MessageType.RoleList)
{
    public List<int> Roles = [];

    /// <summary>
    /// The list goes through the Ascii view and not straight to the wire, and both directions have
    /// to do the same.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Ascii().EachPlusOne(Roles);
}

public sealed class HowManyAbilitiesLeftMessage() : BaseMessage(MessageType.HowManyAbilitiesLeft)
{
    public int AbilityCount;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref AbilityCount);
}

public sealed class HousesChosenMessage() : BaseMessage(MessageType.HousesChosen)
{
    /// <summary>
    /// The key is the seat and the value the house chosen there, so the order of the entries
    /// carries no meaning.
    /// </summary>
    public Dictionary<int, int> Houses = [];

    protected override void Fields(ref Wire wire) => wire.BySeat(Houses);
}

public sealed class CharactersChosenMessage() : BaseMessage(MessageType.CharactersChosen)
{
    public Dictionary<int, int> Characters = [];

    protected override void Fields(ref Wire wire) => wire.BySeat(Characters);
}

public sealed class PetsChosenMessage() : BaseMessage(MessageType.PetsChosen)
{
    public Dictionary<int, int> Pets = [];

    protected override void Fields(ref Wire wire) => wire.BySeat(Pets);
}

public sealed class DeathAnimationsChosenMessage() : BaseMessage(MessageType.DeathAnimationsChosen)
{
    public Dictionary<int, int> DeathAnimations = [];

    /// <summary>
    /// Unlike houses, characters and pets, this map goes through the Ascii view, so its line cannot
    /// be merged with theirs.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Ascii().BySeat(DeathAnimations);
}
