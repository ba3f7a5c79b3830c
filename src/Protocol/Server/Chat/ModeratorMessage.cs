namespace Hollowmere.Protocol.Server;

/// <summary>
/// The answer to a moderator's command, or a moderator's words. Its id is one of those below, and says which other fields it fills; its
/// text is MOD_{id} in content/words.
/// </summary>
public sealed class ModeratorMessage() : BaseMessage(MessageType.ModeratorMessage)
{
    /// <summary>Ids whose message carries a text.</summary>
    public const int ToAll = 5, ToGame = 8, Whisper = 9, Notice = 36;

    /// <summary>Ids whose message carries an account's name.</summary>
    public const int Banned = 6, Unbanned = 7;

    /// <summary>The id whose message describes an account. Only moderators get it, so whoever does may also use their AFK switch.</summary>
    public const int Summary = 10;

    public const int LoginMode = 13, Outcome = 24, NotAllowed = 99;

    /// <summary>Ids whose message says that something is now on or off.</summary>
    public const int TestPurchases = 28, Monitoring = 29, Doubling = 30;

    public ModeratorMessageInfo MessageInfo = new();

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref MessageInfo.MessageId);
        switch (MessageInfo.MessageId)
        {
            case Banned or Unbanned: wire.Text(ref MessageInfo.Username); break;
            case ToAll or ToGame or Whisper or Notice: wire.Text(ref MessageInfo.Message); break;
            case Summary: Account(wire.Split(',')); break;
            case LoginMode: wire.Flag(ref MessageInfo.IsDeveloperModeOnly); break;
            case Outcome: wire.Flag(ref MessageInfo.IsSuccess); break;
            case TestPurchases or Monitoring or Doubling: wire.Flag(ref MessageInfo.IsOn); break;
        }
    }

    void Account(Wire pieces)
    {
        pieces.Text(ref MessageInfo.Username);
        pieces.Number(ref MessageInfo.AccountId);
        pieces.Number(ref MessageInfo.TownPoints);
        pieces.Number(ref MessageInfo.ELO);
        pieces.Number(ref MessageInfo.Suspensions);
        pieces.Number(ref MessageInfo.UserLevel);
        pieces.Number(ref MessageInfo.SteamId);
    }
}
