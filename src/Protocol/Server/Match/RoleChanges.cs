/*
 * Describes the messages that tell players of a changed role: an amnesiac's choice, conversions
 * and promotions. Promotions come in two forms, one with no fields and one that names a seat.
 * Where a role is sent it goes through PlusOne, and in one message its value also decides whether
 * another field follows.
 */
namespace Hollowmere.Protocol.Server;

public sealed class AmnesiacChangedRoleMessage() : BaseMessage(MessageType.AmnesiacChangedRole)
{
    public int RoleId;

    /// <summary>The seat that the new role's goal names. Only an executioner and a guardian angel have one.</summary>
    public int TargetId;

    protected override void Fields(ref Wire wire)
    {
        // The role must come first, because the next line tests it; when reading, it has no value
        // until this call.
        wire.PlusOne(ref RoleId);
        // The writer and the reader test the same role, so no flag is needed. For any other role
        // nothing is sent and TargetId stays 0 in a new message, which looks like a seat, so check
        // the role before using it. A further role with a target must be added on both sides at
        // once.
        if (RoleId is RoleIds.Executioner or RoleIds.GuardianAngel) wire.PlusOne(ref TargetId);
    }
}

public sealed class TellTownAmnesiacChangedRoleMessage() : BaseMessage(MessageType.TellTownAmnesiacChangedRole)
{
    public int Role;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Role);
}

public sealed class AmnesiacConvertedToMafiaOrWitchMessage() : BaseMessage(MessageType.AmnesiacConvertedToMafiaOrWitch)
{
    public int Position;
    public int RoleId;

    protected override void Fields(ref Wire wire)
    {
        // The seat goes through Seat but the role through PlusOne; the two calls are not
        // interchangeable merely because both fields are integers.
        wire.Seat(ref Position);
        wire.PlusOne(ref RoleId);
    }
}

public sealed class MafiosoPromotedMessage() : BaseMessage(MessageType.MafiosoPromoted);

public sealed class MafiosoPromotedTellMafiaMessage() : SeatMessage(MessageType.MafiosoPromotedTellMafia);

public sealed class MafiaPromotedMessage() : BaseMessage(MessageType.MafiaPromoted);

public sealed class MafiaPromotedTellMafiaMessage() : SeatMessage(MessageType.MafiaPromotedTellMafia);

public sealed class ExecutionerConvertedMessage() : BaseMessage(MessageType.ExecutionerConverted);

public sealed class VampirePromotedMessage() : BaseMessage(MessageType.VampirePromoted);

public sealed class VampireHunterPromotedMessage() : BaseMessage(MessageType.VampireHunterPromoted);

public sealed class PestilenceConversionMessage() : BaseMessage(MessageType.PestilenceConversion);

public sealed class GuardianAngelPromotedMessage() : BaseMessage(MessageType.GuardianAngelPromoted);
