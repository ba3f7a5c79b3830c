namespace Hollowmere.Protocol.Server;

/// <summary>A line of a seat, of a seat under its account's name, or (position -1) of one of the named sources 30, 45, 60 and 75.</summary>
public sealed class ChatBoxMessage() : BaseMessage(MessageType.ChatBoxMessage)
{
    /// <summary>The sources of a speaker who is not to be known.</summary>
    public const int AsJailor = 30, AsMedium = 45, AsSomebody = 60, AsVampire = 75;

    const int ByAccountName = 255;

    public int Position;
    public string Text = "";
    public int Source = -1;
    public bool UseAccountName;

    protected override void Fields(ref Wire wire)
    {
        var speaker = wire.Byte(UseAccountName ? ByAccountName : IsNamed(Source) ? Source : Position + 1);
        UseAccountName = speaker == ByAccountName;
        if (UseAccountName) wire.PlusOne(ref Position);
        else if (wire.IsReading) (Position, Source) = IsNamed(speaker) ? (-1, speaker) : (speaker - 1, speaker - 1);
        wire.Text(ref Text);
    }

    static bool IsNamed(int source) => source is AsJailor or AsMedium or AsSomebody or AsVampire;
}

public sealed class DoNotSpamMessage() : BaseMessage(MessageType.DoNotSpam)
{
    public int SpamType;

    protected override void Fields(ref Wire wire) => wire.Raw(ref SpamType);
}

public sealed class SystemMessage() : BaseMessage(MessageType.SystemMessage)
{
    public string Message = "";

    protected override void Fields(ref Wire wire) => wire.Text(ref Message);
}

public sealed class GeneralNotificationMessage() : BaseMessage(MessageType.GeneralNotification)
{
    /// <summary>The code of a notice that brings its own text.</summary>
    public const int InOwnWords = 1;

    public int PopupType;
    public int MessageCode;
    public string DirectMessage = "";

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref PopupType);
        wire.Raw(ref MessageCode);
        if (MessageCode == InOwnWords) wire.Text(ref DirectMessage);
    }
}
