/*
 * Describes private talk and taunts. A whisper has two messages, one with its text and one that
 * tells the others only who spoke to whom. Taunts have a result, an activation and a consumption.
 * Text comes last in its message, since nothing marks its end.
 */
namespace Hollowmere.Protocol.Server;

public sealed class IdentifyMessage() : BaseMessage(MessageType.IdentifyMessage)
{
    public string Message = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Message);
}

/// <summary>What the others see of a whisper.</summary>
public sealed class NotifyPrivateMessage() : BaseMessage(MessageType.NotifyPrivateMessage)
{
    public int FromPosition;
    public int ToPosition;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref FromPosition);
        wire.Seat(ref ToPosition);
    }
}

public sealed class PrivateMessage() : BaseMessage(MessageType.PrivateMessage)
{
    /// <summary>The source types: sent to the position, received from it, or overheard on the way from it to the second one.</summary>
    public const int Sent = 1, Received = 2, Overheard = 3;

    public int SourceType;
    public int Position;
    public int Position2;
    public string Message = "";

    protected override void Fields(ref Wire wire)
    {
        // The type must come first, because it decides whether a second seat follows.
        wire.Raw(ref SourceType);
        wire.Seat(ref Position);
        // An overheard whisper is type, sender, receiver, text; a sent or received one is type,
        // seat, text. Reading the second seat for those would take the start of the text for a
        // seat. Position2 therefore has a meaning only when the type is Overheard.
        if (SourceType == Overheard) wire.Seat(ref Position2);
        wire.Text(ref Message);
    }
}

public sealed class TauntResultMessage() : BaseMessage(MessageType.TauntResult)
{
    /// <summary>Values of <see cref="Result"/>.</summary>
    public const int Done = 1, NotNow = 2, NotOwned = 3;

    public int Position;
    public int SubTarget;
    public int TauntId;
    public int Result;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Position);
        wire.PlusOne(ref SubTarget);
        wire.PlusOne(ref TauntId);
        // The result goes one higher, so Done (1) travels as 2 and NotOwned (3) as 4.
        wire.PlusOne(ref Result);
    }
}

public sealed class TauntActivatedMessage() : BaseMessage(MessageType.TauntActivated)
{
    public int Position;
    public int SubTarget;
    public int TauntId;

    protected override void Fields(ref Wire wire)
    {
        // The position goes through Seat here but through PlusOne in TauntResultMessage, so the
        // two layouts should not be merged without checking that both calls agree.
        wire.Seat(ref Position);
        wire.PlusOne(ref SubTarget);
        wire.PlusOne(ref TauntId);
    }
}

public sealed class TauntConsumedMessage() : BaseMessage(MessageType.TauntConsumed)
{
    public int TauntId;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref TauntId);
}
