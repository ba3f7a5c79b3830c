using static Hollowmere.Protocol.Client.SystemCommandId;
using Says = Hollowmere.Protocol.Server.ModeratorMessage;

namespace Hollowmere.PracticeServer;

sealed partial class Moderation
{
    /// <summary>What follows "/system": one line a command.</summary>
    Dictionary<int, Action<Order>> Commands => field ??= new()
    {
        [AllMessage] = order => Tell(town.Visitors.Select(visitor => visitor.Account), Says.ToAll, order.Text),
        [GameMessage] = order => Tell(CompanyOf(order.From), Says.ToGame, order.Text),
        [Whisper] = order => Tell([order.Named], Says.Whisper, order.Rest),
        [Identify] = order => order.From.Send(new Server.IdentifyMessage { Message = WhoSitsAt(order.From, order.Number) }),
        [AccountInfo] = order => order.Answer = Summary(order.Whom),
        [MonitorChat] = order => order.Answer = Switch(Says.Monitoring, monitors.Add(order.From) || !monitors.Remove(order.From)),

        [KickUser] = order => town.Backstage.ThrowOut(order.Whom, Backstage.SentOut),
        [Suspend] = order => town.Backstage.Suspend(order.Whom, order.NumberOr(60)),
        [Ban] = order => SetBan(order, isBanned: true),
        [UnBan] = order => SetBan(order, isBanned: false),
        [ForceNameChange] = order => town.Backstage.DemandNewName(order.Whom),
        [UnlinkSteam] = order => order.Whom.SteamId = null,
        [DevLogin] = order =>
            order.Answer = new() { MessageId = Says.LoginMode, IsDeveloperModeOnly = town.Backstage.LetsOnlyModeratorsIn ^= true },
        [Restart] = order => CloseIn(order.NumberOr(30)),
        [CancelRestart] = _ => StayOpen(),

        [GrantPoints] = order => order.Whom.Earn(CurrencyType.TownPoints, order.Number),
        [GrantMerits] = order => order.Whom.Earn(CurrencyType.MeritPoints, order.Number),
        [GrantAchievement] = order => Order.Require(desks.HallOfFame.Bestow(order.Whom, order.Number), "No such achievement is left."),
        [GrantReferAFriend] = order => order.Whom.Referrals.Unthanked.Add(""),
        [GrantPromotion] = Offer,
        [RequestPromotion] = Offer,
        [SetFreeCurrencyMultiplier] = order => order.Answer = Switch(Says.Doubling, desks.Chronicle.DoublesMerits = order.Number > 1),
        [ToggleTestPurchases] = order => order.Answer = Switch(Says.TestPurchases, order.From.BuysForNothing ^= true),
        [ResetCauldronCooldown] = order => desks.Brewery.MakeReady(order.From),
        [ResetAccount] = order => desks.Chronicle.StartOver(order.From),
        [SetRole] = Wish,
        [ReloadConfig] = Improvise,
    };

    /// <summary>The commands that give a thing away: one for each kind that has one.</summary>
    Action<Order>? GiftBy(int command) => ItemKind.All.FirstOrDefault(kind => kind.GrantCommand == command) is { } kind ? Gift(kind) : null;

    /// <summary>The client passes on only the keywords that it knows, so the town's own follow "/system reloadconfig".</summary>
    Dictionary<string, Action<Order>> OwnCommands => field ??= new()
    {
        ["captcha"] = order => desks.TownCrier.AskCaptcha(Present(order.Whom)),
        ["notice"] = order => desks.TownCrier.Notify(Present(order.From), order.Text),
        ["warning"] = order => desks.TownCrier.Notify(Present(order.From), order.Text, TownCrier.Tone.Warning),
        ["error"] = order => desks.TownCrier.Notify(Present(order.From), order.Text, TownCrier.Tone.Error),
        ["announce"] = order => desks.TownCrier.Announce(order.Text),
        ["password"] = order => town.Backstage.DemandNewPassword(order.Whom),
        ["credit"] = order => desks.Chronicle.Credit(order.Whom),
        ["offseason"] = _ => desks.Chronicle.IsOffseason ^= true,
        ["mode"] = order => desks.Almanac.ToggleMode(order.Number),
        ["event"] = order =>
        {
            Order.Require(order.Text.All(char.IsAsciiLetterOrDigit), "An event is one word.");
            desks.Almanac.ToggleEvent(order.Text);
        },
        ["decline"] = _ => town.Backstage.BotDeclines = true,
        ["leave"] = order => SendBotAway(order, isOnPurpose: true),
        ["drop"] = order => SendBotAway(order, isOnPurpose: false),
        ["takevethra"] = order => Wardrobe.TakeVethra(order.Whom),
        ["cutline"] = order => town.Backstage.CutLine(order.Whom),
        ["status"] = order => town.Backstage.Surprises.Prepare((ConnectionStatus)Refusal(order, least: 0)),
        ["login"] = order => town.Backstage.Surprises.Prepare((LoginStatus)Refusal(order, least: 2)),
        ["register"] = order => town.Backstage.Surprises.Prepare((RegistrationStatus)Refusal(order, least: 1)),
        ["link"] = order => town.Backstage.Surprises.Prepare((LinkingFailure)Refusal(order, least: 1)),
    };

    /// <summary>The number of an answer at the gate. Those below the least mean success, which cannot be ordered.</summary>
    static int Refusal(Order order, int least)
    {
        Order.Require(order.Number >= least && order.Number <= 99, $"That is no number from {least} to 99.");
        return order.Number;
    }
}
