using static Hollowmere.Protocol.Client.SystemCommandId;
using Says = Hollowmere.Protocol.Server.ModeratorMessage;

namespace Hollowmere.PracticeServer;

sealed partial class Moderation
{
    /// <summary>What follows "/system": one line per command.</summary>
    Dictionary<int, Action<CommandArguments>> Commands => field ??= new()
    {
        [AllMessage] = typed => Tell(town.Visitors.Select(visitor => visitor.Account), Says.ToAll, typed.Text),
        [GameMessage] = typed => Tell(CompanyOf(typed.From), Says.ToGame, typed.Text),
        [Whisper] = typed => Tell([typed.Named], Says.Whisper, typed.Rest),
        [Identify] = typed => typed.From.Send(new Server.IdentifyMessage { Message = WhoSitsAt(typed.From, typed.Number) }),
        [AccountInfo] = typed => typed.Answer = Summary(typed.Whom),
        [MonitorChat] = typed => typed.Answer = Switch(Says.Monitoring, ToggleMonitor(typed.From)),

        [KickUser] = typed => town.Backstage.ThrowOut(typed.Whom, Backstage.SentOut),
        [Suspend] = typed => town.Backstage.Suspend(typed.Whom, typed.NumberOr(60)),
        [Ban] = typed => SetBan(typed, isBanned: true),
        [UnBan] = typed => SetBan(typed, isBanned: false),
        [ForceNameChange] = typed => town.Backstage.DemandNewName(typed.Whom),
        [UnlinkSteam] = typed => typed.Whom.SteamId = null,
        [DevLogin] = typed =>
            typed.Answer = new() { MessageId = Says.LoginMode, IsDeveloperModeOnly = town.Backstage.LetsOnlyModeratorsIn ^= true },
        [Restart] = typed => CloseIn(typed.NumberOr(30)),
        [CancelRestart] = _ => StayOpen(),

        [GrantPoints] = typed => typed.Whom.Earn(CurrencyType.TownPoints, typed.Number),
        [GrantMerits] = typed => typed.Whom.Earn(CurrencyType.MeritPoints, typed.Number),
        [GrantAchievement] = typed =>
            CommandArguments.Require(themes.Achievements.Bestow(typed.Whom, typed.Number), "No such achievement is left."),
        [GrantReferAFriend] = typed => typed.Whom.Referrals.Unthanked.Add(""),
        [GrantPromotion] = Offer,
        [RequestPromotion] = Offer,
        [SetFreeCurrencyMultiplier] = typed => typed.Answer = Switch(Says.Doubling, themes.MatchRecords.DoublesMerits = typed.Number > 1),
        [ToggleTestPurchases] = typed => typed.Answer = Switch(Says.TestPurchases, typed.From.BuysForNothing ^= true),
        [ResetCauldronCooldown] = typed => themes.Cauldrons.EndWait(typed.From),
        [ResetAccount] = typed => themes.MatchRecords.StartOver(typed.From),
        [SetRole] = Wish,
        [ReloadConfig] = Improvise,
    };

    /// <summary>The commands that give a thing away: one for each kind that has one.</summary>
    Action<CommandArguments>? GiftBy(int command) =>
        ItemKind.All.FirstOrDefault(kind => kind.GrantCommand == command) is { } kind ? Gift(kind) : null;

    /// <summary>The client passes on only the keywords that it knows, so the town's own follow "/system reloadconfig".</summary>
    Dictionary<string, Action<CommandArguments>> OwnCommands => field ??= new()
    {
        ["captcha"] = typed => themes.Notices.AskCaptcha(Present(typed.Whom)),
        ["notice"] = typed => themes.Notices.Notify(Present(typed.From), typed.Text),
        ["warning"] = typed => themes.Notices.Notify(Present(typed.From), typed.Text, NoticesAndCaptchas.Tone.Warning),
        ["error"] = typed => themes.Notices.Notify(Present(typed.From), typed.Text, NoticesAndCaptchas.Tone.Error),
        ["announce"] = typed => themes.Notices.Announce(typed.Text),
        ["password"] = typed => town.Backstage.DemandNewPassword(typed.Whom),
        ["credit"] = typed => themes.MatchRecords.Credit(typed.Whom),
        ["offseason"] = _ => themes.MatchRecords.IsOffseason ^= true,
        ["mode"] = typed => themes.Calendar.ToggleMode(typed.Number),
        ["event"] = typed =>
        {
            CommandArguments.Require(typed.Text.All(char.IsAsciiLetterOrDigit), "An event is one word.");
            themes.Calendar.ToggleEvent(typed.Text);
        },
        ["decline"] = _ => town.Backstage.BotDeclines = true,
        ["leave"] = typed => SendBotAway(typed, isOnPurpose: true),
        ["drop"] = typed => SendBotAway(typed, isOnPurpose: false),
        ["takevethra"] = typed => InventoryAndSettings.TakeVethra(typed.Whom),
        ["cutline"] = typed => town.Backstage.CutLine(typed.Whom),
        ["status"] = typed => town.Backstage.ForcedAnswers.Prepare((ConnectionStatus)Refusal(typed, least: 0)),
        ["login"] = typed => town.Backstage.ForcedAnswers.Prepare((LoginStatus)Refusal(typed, least: 2)),
        ["register"] = typed => town.Backstage.ForcedAnswers.Prepare((RegistrationStatus)Refusal(typed, least: 1)),
        ["link"] = typed => town.Backstage.ForcedAnswers.Prepare((LinkingFailure)Refusal(typed, least: 1)),
    };

    /// <summary>The number of an answer at the gate. Those below the least mean success, which cannot be ordered.</summary>
    static int Refusal(CommandArguments typed, int least)
    {
        CommandArguments.Require(typed.Number >= least && typed.Number <= 99, $"That is no number from {least} to 99.");
        return typed.Number;
    }
}
