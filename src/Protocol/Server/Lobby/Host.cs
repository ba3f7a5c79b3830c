/*
 * Carries what happens around the host of a lobby: who holds the role, votes for a new one, and
 * the host's clicks while setting up the roles and rules. The clicks are passed on so that other
 * players' screens can follow. Payloads are one or two single bytes, and messages without one are
 * complete with their id.
 */
namespace Hollowmere.Protocol.Server;

public sealed class SetHostMessage() : BaseMessage(MessageType.SetHost);

public sealed class NoLongerHostMessage() : BaseMessage(MessageType.NoLongerHost);

public sealed class AssignNewHostMessage() : BaseMessage(MessageType.AssignNewHost)
{
    public int NewHostPosition;

    /// <summary>
    /// Seat 0 travels as 1. The seat goes through PlusOne and not Seat, so it doesn't appear in
    /// Seats and misses the check made there.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.PlusOne(ref NewHostPosition);
}

public sealed class VotedRepickHostMessage() : BaseMessage(MessageType.VotedRepickHost)
{
    public int VotesNeeded;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref VotesNeeded);
}

public sealed class HostClickedCatalogMessage() : BaseMessage(MessageType.HostClickedCatalog)
{
    public int selected;

    /// <summary>
    /// Unshifted, unlike RoleId and Index below: a selected of 0 would be a zero byte, and
    /// Serialize refuses it.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.Raw(ref selected);
}

public sealed class HostClickedPossibleRolesMessage() : BaseMessage(MessageType.HostClickedPossibleRoles)
{
    public int selected;

    protected override void Fields(ref Wire wire) => wire.Raw(ref selected);
}

public sealed class HostClickedAddMessage() : BaseMessage(MessageType.HostClickedAdd)
{
    public int RoleId;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref RoleId);
}

public sealed class HostClickedRemoveMessage() : BaseMessage(MessageType.HostClickedRemove)
{
    public int Index;

    /// <summary>
    /// The first entry, 0, travels as 1.
    /// </summary>
    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Index);
}

public sealed class HostClickedStartMessage() : BaseMessage(MessageType.HostClickedStart);

public sealed class CancelStartMessage() : BaseMessage(MessageType.CancelStart);

/// <summary>The flag is 0 for off.</summary>
public sealed class AlternateRulesMessage() : BaseMessage(MessageType.AlternateGameRules)
{
    public GameOptionEnum Setting;
    public int Flag;

    protected override void Fields(ref Wire wire)
    {
        wire.PlusOne(ref Setting);
        // Shifted as well, so off travels as 1 and on, if it is 1, as 2.
        wire.PlusOne(ref Flag);
    }
}
