/*
 * Describes what the members of a team learn of each other, and who holds the Necronomicon.
 * TeamMessage gives two messages their common layout of seat and role pairs. The others have
 * optional parts, which the reader recognises either by a leading state byte or by whether bytes
 * are left.
 */
namespace Hollowmere.Protocol.Server;

/// <summary>The seat and the role of each member of the local player's team, index by index.</summary>
public abstract class TeamMessage(MessageType messageType) : BaseMessage(messageType)
{
    public int[] Positions = [];
    public int[] Roles = [];

    protected override void Fields(ref Wire wire)
    {
        // A pair takes two bytes, so six bytes make three members; with seven, the odd last byte
        // is left unread. When writing, the arrays are kept, and Roles must be at least as long as
        // Positions or the loop runs past its end.
        if (wire.IsReading) (Positions, Roles) = (new int[wire.Left / 2], new int[wire.Left / 2]);
        for (var i = 0; i < Positions.Length; i++)
        {
            // Seats and roles alternate on the wire, although they are kept in separate arrays.
            wire.PlusOne(ref Positions[i]);
            wire.PlusOne(ref Roles[i]);
        }
    }
}

public sealed class OtherMafiaMessage() : TeamMessage(MessageType.OtherMafia);

public sealed class OtherWitchesMessage() : TeamMessage(MessageType.OtherWitches);

public sealed class MafiaTargetingMessage() : BaseMessage(MessageType.MafiaTargeting)
{
    public FactionTargetInfo TargetInfo = new();

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref TargetInfo.Position);
        wire.PlusOne(ref TargetInfo.Role);
        wire.PlusOne(ref TargetInfo.Target);
        wire.Raw(ref TargetInfo.TargetBehavior);
        // The reader tells the two optional values apart only by their order, so Info must be sent
        // whenever AdditionalInfo is. With Info 0 and AdditionalInfo 4 both are written; leaving
        // out the 0 would make the 4 be read as Info. With 0 and -1 neither is.
        if (wire.Has(TargetInfo.Info != 0 || TargetInfo.AdditionalInfo >= 0)) wire.Raw(ref TargetInfo.Info);
        if (wire.Has(TargetInfo.AdditionalInfo >= 0)) wire.Raw(ref TargetInfo.AdditionalInfo);
    }
}

public sealed class MafiaWasJailedMessage() : SeatMessage(MessageType.MafiaWasJailed);

public sealed class HasNecronomiconMessage() : BaseMessage(MessageType.HasNecronomicon)
{
    const int Has = 1, Waits = 2, Neither = 3;

    public bool HasNecronomicon;
    public int NightsUntilNecronomicon;

    protected override void Fields(ref Wire wire)
    {
        // Holding the book takes precedence over any nights set. Without it, 2 nights give the
        // state Waits, and 0 or fewer give Neither.
        var state = wire.Byte(HasNecronomicon ? Has : NightsUntilNecronomicon > 0 ? Waits : Neither);
        HasNecronomicon = state == Has;
        // The nights are sent only while waiting; in the other states the field keeps its value, 0
        // in a new message.
        if (state == Waits) wire.Raw(ref NightsUntilNecronomicon);
    }
}

public sealed class VethraGotNecronomiconMessage() : BaseMessage(MessageType.VethraGotNecronomicon)
{
    public bool IsFirstPossession;
    public int LostPosition;
    public int GainedPosition;

    protected override void Fields(ref Wire wire)
    {
        // 1 means the first possession, and when reading any other byte counts as a later one.
        IsFirstPossession = wire.Byte(IsFirstPossession ? 1 : 2) == 1;
        // At first possession nobody has lost the book, so that seat is left out and LostPosition
        // says nothing.
        if (!IsFirstPossession) wire.Seat(ref LostPosition);
        wire.Seat(ref GainedPosition);
    }
}
