/*
 * Describes the messages about deaths and what is found on the dead: killers, wills and death
 * notes. Fields runs in both directions, so a condition inside it must come out the same for the
 * writer, who knows the values, and the reader, who knows only the bytes so far. Optional text is
 * handled in two ways here: a leading byte announces a will, while a death note is simply there or
 * not at the end of the message.
 */
namespace Hollowmere.Protocol.Server;

/// <summary>"How" holds ids of the rules' killers.</summary>
public sealed class WhoDiedAndHowMessage() : BaseMessage(MessageType.WhoDiedAndHow)
{
    public int Position;
    public int Role;
    public bool WasLynched;
    public List<int> How = [];

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        wire.PlusOne(ref Role);
        wire.Flag(ref WasLynched);
        // The killers are passed with neither a count nor an end mark, so the list has to stay
        // last.
        wire.EachRaw(How);
    }
}

/// <summary>The local player has died.</summary>
public sealed class UserDiedMessage() : BaseMessage(MessageType.UserDied);

public sealed class TellLastWillMessage() : BaseMessage(MessageType.TellLastWill)
{
    /// <summary>How many seconds the screen shows whether a will was found. The server allows for them.</summary>
    public const int HeadlineSeconds = 3;

    /// <summary>
    /// One byte carries both HasLastWill and CoveredInBlood, so the two are never both true after
    /// Fields has run.
    /// </summary>
    const int NoWill = 1, Will = 2, Bloody = 3;

    public int Position;
    public bool HasLastWill;
    public string? WillText;
    public bool CoveredInBlood;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        // Blood takes precedence: with both flags set the byte is 3, and the next line then clears
        // HasLastWill even on the writing side, so no text follows. When reading, 1 and 3 mean
        // that there is no will to show, and any other value counts as a will.
        var found = wire.Byte(CoveredInBlood ? Bloody : HasLastWill ? Will : NoWill);
        (HasLastWill, CoveredInBlood) = (found is not (NoWill or Bloody), found == Bloody);
        // This relies on HasLastWill as just derived from the byte. Without a will, WillText is
        // left as it was, which is null in a new message.
        if (HasLastWill) wire.Lines(ref WillText);
    }
}

public sealed class DeathNoteMessage() : BaseMessage(MessageType.DeathNote)
{
    public int Position;
    public bool HasLastWill;
    public string? DeathNote;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        wire.Flag(ref HasLastWill);
        // No flag announces the note. The writer decides by whether it is null, the reader by
        // whether anything is left, so nothing may be added after it. HasLastWill is a separate
        // fact and does not say whether a note follows.
        if (wire.Has(DeathNote is not null)) wire.Lines(ref DeathNote);
    }
}

public sealed class JailorDeathNoteMessage() : BaseMessage(MessageType.JailorDeathNote)
{
    public int Position;
    public bool HasLastWill;
    public int Choice;

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        wire.Flag(ref HasLastWill);
        wire.PlusOne(ref Choice);
    }
}

public sealed class GhoulRottedMessage() : SeatMessage(MessageType.GhoulRotted);

public sealed class TellJanitorTargetsRoleMessage() : BaseMessage(MessageType.TellJanitorTargetsRole)
{
    public int Role;

    protected override void Fields(ref Wire wire) => wire.PlusOne(ref Role);
}

public sealed class TellJanitorTargetsWillMessage() : BaseMessage(MessageType.TellJanitorTargetsWill)
{
    public int Position;
    public string Will = "";

    protected override void Fields(ref Wire wire)
    {
        wire.Seat(ref Position);
        wire.Text(ref Will);
    }
}
