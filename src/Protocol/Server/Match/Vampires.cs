/*
 * Describes what vampires learn of each other: the members, who is the youngest, and visits,
 * conversions and deaths.
 */
namespace Hollowmere.Protocol.Server;

/// <summary>
/// A value type, so a copy taken from the list does not change the entry; the list's reader gets it
/// by reference for that reason.
/// </summary>
public record struct VampireInfo
{
    public int Position;
    public bool IsYoungest;
}

public sealed class OtherVampiresMessage() : BaseMessage(MessageType.OtherVampires)
{
    public List<VampireInfo> Vampires = [];

    /// <summary>
    /// The seat and the flag repeat for each vampire, with no count in the layout. The whole list
    /// goes through the Ascii view, unlike the single vampire of AddVampireMessage.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Ascii().Each(Vampires, (ref bytes, ref vampire) =>
    {
        bytes.PlusOne(ref vampire.Position);
        bytes.Flag(ref vampire.IsYoungest);
    });
}

public sealed class AddVampireMessage() : BaseMessage(MessageType.AddVampire)
{
    public int Position;
    public bool IsYoungest;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        wire.Flag(ref IsYoungest);
    }
}

public sealed class VampiresCanConvertMessage() : BaseMessage(MessageType.VampiresCanConvert)
{
    public bool CanConvert;

    protected override void Fields(ref Wire wire) => wire.Flag(ref CanConvert);
}

public sealed class VampireDiedMessage() : BaseMessage(MessageType.VampireDied)
{
    public int DeadPosition;
    public int? YoungestPosition;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref DeadPosition);
        // Nullable, because 0 is itself a possible position and could not stand for there being no
        // youngest.
        wire.PlusOne(ref YoungestPosition);
    }
}

public sealed class VampireVisitedMessage() : SeatMessage(MessageType.VampireVisitedMessage);
