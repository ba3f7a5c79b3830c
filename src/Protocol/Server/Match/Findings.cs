/*
 * Describes what the investigating roles learn at night. Several findings are a single seat and
 * take their layout from SeatMessage; the others put a type, a role or a list on the wire in their
 * own Fields.
 */
namespace Hollowmere.Protocol.Server;

public sealed class LookoutNightAbilityMessage() : SeatMessage(MessageType.LookoutNightAbilityMessage);

public sealed class TrackerNightAbilityMessage() : SeatMessage(MessageType.TrackerNightAbility);

public sealed class AmbusherNightAbilityMessage() : SeatMessage(MessageType.AmbusherNightAbility);

public sealed class SpyNightAbilityMessage() : BaseMessage(MessageType.SpyNightAbility)
{
    public int Type;
    public int Position;

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref Type);
        wire.Seat(ref Position);
    }
}

public sealed class SpyNightInfoMessage() : BaseMessage(MessageType.SpyNightInfo)
{
    public int[] SpyMessageIds = [];

    protected override void Fields(ref Wire wire)
    {
        // Each id takes one byte, so the bytes left give the length: five bytes make five ids, and
        // an empty body an empty array. When writing, the array is kept as it was set.
        if (wire.IsReading) SpyMessageIds = new int[wire.Left];
        // The loop variable is a reference into the array, so reading stores the ids in the
        // elements themselves.
        foreach (ref var id in SpyMessageIds.AsSpan()) wire.PlusOne(ref id);
    }
}

public sealed class PsychicNightAbilityMessage() : BaseMessage(MessageType.PsychicNightAbility)
{
    public int Type;
    public List<int> Positions = [];

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref Type);
        // The seats follow the type without a count, so they must remain the last field.
        wire.EachSeat(Positions);
    }
}

public sealed class TrapperNightAbilityMessage() : BaseMessage(MessageType.TrapperNightAbility)
{
    public int RoleId;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref RoleId);
}
