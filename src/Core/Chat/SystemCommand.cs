/*
 * Turns the word after "/system" into a command number and, for some words, the argument that goes
 * with it. ChatService.RunSystemCommand looks the first word up with Named, then either raises a
 * local signal or sends the number with the fixed argument, else the typed rest, else an empty
 * string. The numbers come from the protocol's SystemCommandId, apart from the two constants
 * declared here, which RunSystemCommand compares with to find the local commands.
 */
using static Hollowmere.Protocol.Client.SystemCommandId;

namespace Hollowmere.Core;

/// <summary>What a moderator's keyword after "/system" stands for. A fixed argument is sent in place of whatever was typed.</summary>
public sealed record SystemCommand(int CommandId, string? FixedArgument = null)
{
    /// <summary>Typed without arguments, these two work on the player's own machine and are not sent.</summary>
    public const int ExtendAfk = 254, ClearChat = 255;

    // The single byte 1.
    const string Yes = "\u0001";

    /// <summary>
    /// The word is lowered first, so a key added here must be in lower case or it can't match. Null
    /// for an unknown word makes RunSystemCommand return false, and the player's line is then
    /// reported through OnInvalidChatCommand. Two words may share a number and differ in the
    /// argument: "doubleglobalfreecurrencymultiplier 5" still sends "2", and the reset word sends
    /// "1".
    /// </summary>
    public static SystemCommand? Named(string keyword) => keyword.ToLowerInvariant() switch
    {
        "message" => new(AllMessage),
        "gamemessage" => new(GameMessage),
        "ban" => new(Ban),
        "identify" => new(Identify),
        "restart" => new(Restart),
        "cancelrestart" => new(CancelRestart),
        "grantpoints" => new(GrantPoints),
        "suspend" => new(Suspend),
        "reloadxml" => new(ReloadXML),
        "whisper" => new(Whisper),
        "unban" => new(UnBan),
        "accountinfo" => new(AccountInfo),
        "grantachievement" => new(GrantAchievement),
        "devlogin" => new(DevLogin),
        "requestpromotion" => new(RequestPromotion),
        "resetaccount" => new(ResetAccount, Yes),
        "grantcharacter" => new(GrantCharacter),
        "grantbackground" => new(GrantBackground),
        "grantdeathanimation" => new(GrantDeathAnimation),
        "granthouse" => new(GrantHouse),
        "grantlobbyicon" => new(GrantLobbyIcon),
        "grantpack" => new(GrantPack),
        "grantpet" => new(GrantPet),
        "grantscroll" => new(GrantScroll),
        "resettutorialprogress" => new(TutorialProgress, Yes),
        "reloadpromotionxml" => new(ReloadPromotionXML, Yes),
        "grantpromotion" => new(GrantPromotion),
        "setrole" => new(SetRole),
        "grantaccountitem" => new(GrantAccountItem),
        "forcenamechange" => new(ForceNameChange),
        "grantmerit" => new(GrantMerits),
        "doubleglobalfreecurrencymultiplier" => new(SetFreeCurrencyMultiplier, "2"),
        "resetglobalfreecurrencymultiplier" => new(SetFreeCurrencyMultiplier, "1"),
        "grantreferafriend" => new(GrantReferAFriend),
        "reloadcaches" => new(ReloadCaches),
        "resetcauldroncooldown" => new(ResetCauldronCooldown, Yes),
        "toggletestpurchases" => new(ToggleTestPurchases),
        "unlinksteam" => new(UnlinkSteam),
        "kickuser" => new(KickUser),
        "ipban" => new(IpBan),
        "reloadconfig" => new(ReloadConfig),
        "monitorchat" => new(MonitorChat),
        "extendafk" => new(ExtendAfk),
        "clearchat" => new(ClearChat),
        _ => null,
    };
}
