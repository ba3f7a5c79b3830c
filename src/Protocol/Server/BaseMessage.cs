namespace Hollowmere.Protocol.Server;

/// <summary>
/// What the server says. To add a message, name its id in <see cref="Server.MessageType"/> and derive a class from this one.
/// </summary>
public abstract class BaseMessage(MessageType messageType)
{
    public MessageType MessageType { get; set; } = messageType;

    /// <summary>The frame as it was received, without its closing zero.</summary>
    public byte[] RawData { get; private set; } = [];

    /// <summary>The seats that it names by <see cref="Wire.Seat"/>. A match checks them before anybody hears the message.</summary>
    public IReadOnlyList<int> Seats { get; private set; } = [];

    /// <summary>The local time of arrival; the server sends none.</summary>
    public DateTime Timestamp { get; set; }

    /// <summary>Whether its bytes must never reach the log.</summary>
    public virtual bool HoldsSecrets => false;

    /// <summary>The payload was malformed, but the message is delivered all the same.</summary>
    public virtual bool IsFlawed => false;

    /// <summary>The class of each id.</summary>
    public static IReadOnlyList<Type?> Classes => Table.Classes;

    /// <summary>Reads a frame without its closing zero. Gives null for an id that has no class.</summary>
    /// <exception cref="NetworkMessageParseException"/>
    public static BaseMessage? Parse(byte[] frame)
    {
        if (Table.Classes[frame[0]] is not { } type) return null;
        var message = MessageClasses.New<BaseMessage>(type);
        (message.MessageType, message.RawData) = ((MessageType)frame[0], frame);
        try
        {
            var wire = new Wire(frame.AsSpan(1));
            message.Fields(ref wire);
            message.Seats = wire.Seats ?? [];
            return message;
        }
        catch (Exception failure) when (failure is FormatException or ArgumentException)
        {
            throw new NetworkMessageParseException(NetworkMessageParseException.Report(frame, message.HoldsSecrets), failure);
        }
    }

    /// <summary>The whole frame, with its closing zero.</summary>
    public byte[] Serialize()
    {
        List<byte> frame = [(byte)MessageType];
        var wire = new Wire(frame);
        Fields(ref wire);
        if (frame.IndexOf(0) is var zero and >= 0)
            throw new InvalidOperationException($"Byte {zero} of this {GetType().Name} would be zero and end the frame: is a field unset?");
        return [.. frame, 0];
    }

    public override string ToString() => HoldsSecrets ? GetType().Name : Convert.ToHexString(RawData);

    /// <summary>Names the fields in the order in which they travel.</summary>
    protected virtual void Fields(ref Wire wire) { }

    static class Table
    {
        public static readonly Type?[] Classes = Find();

        static Type?[] Find()
        {
            var classes = new Type?[256];
            foreach (var type in MessageClasses.Of<BaseMessage>()) classes[(int)MessageClasses.New<BaseMessage>(type).MessageType] = type;
            classes[(int)MessageType.EarnedAchievement] = typeof(EarnedAchievementsMessage);
            return classes;
        }
    }
}

/// <summary>A message that only names a seat.</summary>
public abstract class SeatMessage(MessageType messageType) : BaseMessage(messageType)
{
    public int Position;

    protected override void Fields(ref Wire wire) => wire.Seat(ref Position);
}
