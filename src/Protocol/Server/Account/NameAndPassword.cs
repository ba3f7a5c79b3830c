/*
 * Carries the outcomes of checking or changing a name and of changing a password. Each message is
 * one byte of payload, mapped by Fields for reading and writing alike.
 */
namespace Hollowmere.Protocol.Server;

public sealed class CheckUsernameResultMessage() : BaseMessage(MessageType.CheckUsernameResult)
{
    public const byte NAME_AVAILABLE = 1, NAME_UNAVAILABLE = 2;

    public bool IsAvailable;

    /// <summary>
    /// When writing, Byte hands back what it wrote, so the field keeps its value. When reading, any
    /// byte but 1 counts as unavailable.
    /// </summary>
    protected override void Fields(ref Wire wire) =>
        IsAvailable = wire.Byte(IsAvailable ? NAME_AVAILABLE : NAME_UNAVAILABLE) == NAME_AVAILABLE;
}

public sealed class NameChangeResultMessage() : BaseMessage(MessageType.NameChangeResult)
{
    public NameChangeResultCode Result;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Result);
}

public sealed class NameChangeRequiredMessage() : BaseMessage(MessageType.NameChangeRequired)
{
    public bool NameChangeRequired;

    /// <summary>
    /// Odd means required: 1 and 3 give true, 2 gives false. Writing uses 1 and 2, which avoids a
    /// zero byte.
    /// </summary>
    protected override void Fields(ref Wire wire) => NameChangeRequired = int.IsOddInteger(wire.Byte(NameChangeRequired ? 1 : 2));
}

public sealed class UpdatePasswordResultMessage() : BaseMessage(MessageType.UpdatePasswordResult)
{
    public UpdatePasswordResultCode Result;

    protected override void Fields(ref Wire wire) => wire.Raw(ref Result);
}
