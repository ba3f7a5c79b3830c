namespace Hollowmere.Protocol.Server;

/// <summary>The answer to a moderator's command. Its id says which other fields it fills.</summary>
public sealed class ModeratorMessage() : BaseMessage(MessageType.ModeratorMessage)
{
    public ModeratorMessageInfo MessageInfo = new();

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref MessageInfo.MessageId);
        switch (MessageInfo.MessageId)
        {
            case 6 or 7: wire.Text(ref MessageInfo.Username); break;
            case 5 or 8 or 9 or 36: wire.Text(ref MessageInfo.Message); break;
            case 10: Account(wire.Split(',')); break;
            case 13: wire.Flag(ref MessageInfo.IsDeveloperModeOnly); break;
            case 24: wire.Flag(ref MessageInfo.IsSuccess); break;
            case 28 or 29 or 30: wire.Flag(ref MessageInfo.IsOn); break;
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
