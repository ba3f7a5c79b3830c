using System.Text;

namespace Hollowmere.Protocol.Client;

/// <summary>A moderator's command: one of <see cref="SystemCommandId"/>, with its arguments.</summary>
public sealed class SystemCommandMessage(int command, byte[] args) : BaseMessage
{
    public int Command = command;
    public byte[] Arguments = args;

    public SystemCommandMessage(int command, string args) : this(command, Encoding.UTF8.GetBytes(args.Replace("\0", ""))) { }

    public override MessageType MessageId => MessageType.SystemCommand;
    public override bool HoldsSecrets => Command == SystemCommandId.DevLogin;

    protected override void Fields(ref Wire wire)
    {
        wire.Raw(ref Command);
        if (wire.IsReading) Arguments = new byte[wire.Left];
        foreach (ref var argument in Arguments.AsSpan()) argument = (byte)wire.Byte(argument);
    }
}

public static class SystemCommandId
{
    public const int AllMessage = 1, GameMessage = 2, Ban = 3, Identify = 4, Restart = 5, CancelRestart = 6, GrantPoints = 7, Suspend = 8,
        ReloadXML = 9, Whisper = 10, UnBan = 11, AccountInfo = 12, GrantAchievement = 13, DevLogin = 14, RequestPromotion = 15,
        ResetAccount = 16, GrantCharacter = 17, GrantBackground = 18, GrantDeathAnimation = 19, GrantHouse = 20, GrantLobbyIcon = 21,
        GrantPack = 22, GrantPet = 23, GrantScroll = 24, TutorialProgress = 25, ReloadPromotionXML = 26, GrantPromotion = 27, SetRole = 28,
        GrantAccountItem = 29, ForceNameChange = 30, GrantMerits = 31, SetFreeCurrencyMultiplier = 32, GrantReferAFriend = 33,
        ReloadCaches = 34, ResetCauldronCooldown = 35, ToggleTestPurchases = 36, UnlinkSteam = 39, KickUser = 43, IpBan = 45,
        ReloadConfig = 47, MonitorChat = 48;
}
