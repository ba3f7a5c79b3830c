using System.Runtime.CompilerServices;

namespace Hollowmere.Core.Tests;

/// <summary>One player, and the bots that have accounts.</summary>
public sealed class RegularsTests : IDisposable
{
    readonly TownRig rig = new(TownRig.Quick with { HasRegulars = true });

    public void Dispose() => rig.Dispose();

    void Until(Func<bool> condition, double within = 60) => rig.Clock.PassUntil(condition, within, frameSeconds: 0.25);

    [Theory, InlineData(1, "en", "Any tips?"), InlineData(2, "de", "Hast du einen Tipp?")]
    public void A_newcomer_is_asked_greeted_and_answered_in_their_language(int languageId, string language, string question)
    {
        var ann = rig.LogIn("Ann").Services.FriendService;
        rig.AccountOf("Ann").Settings.UILanguage = languageId;
        Until(() => ann.FriendRequests.Count == 1);
        ann.AcceptFriendRequest(ann.FriendRequests[0]);
        Until(() => ann.GetTotalNumberOfUnreadMessages() == 1);
        ann.SendFriendMessage(ann.Friends[0], question);
        Until(() => ann.GetTotalNumberOfUnreadMessages() == 3);
        Assert.Contains(ann.GetFriendConversation(ann.Friends[0])!.GetMessages()[2].Message, BotLines.Load(language)["friend.tip"]);
    }

    [Fact]
    public void No_more_than_two_ask_the_same_player()
    {
        var ann = rig.LogIn("Ann").Services.FriendService;
        foreach (var regular in rig.Town.Regulars.All)
        {
            regular.Come();
            regular.Ask(rig.AccountOf("Ann"));
        }
        rig.Clock.Pass(60, frameSeconds: 0.25);
        Assert.Equal(2, ann.FriendRequests.Count);
    }

    [Fact]
    public void They_answer_requests_come_and_go_and_sit_in_lobbies()
    {
        var client = rig.LogIn("Ann").Services;
        var ann = client.FriendService;
        HashSet<ActivityStatus> seen = [];
        ann.OnFriendUpdated.Listen(friend => seen.Add(friend.Status));
        foreach (var regular in rig.Town.Regulars.All) ann.InviteFriend(regular.Account.Name);
        Until(() => ann.Friends.Count == 5 && seen.Count == 4, within: 1500);
        Assert.DoesNotContain(ann.Friends, friend => friend.UserName == "Pumpernickel");

        client.NetworkService.SendMessage(new Client.JoinGameMessage(GameModeIds.Classic));
        var marzipan = ann.Friends.Single(friend => friend.UserName == "Marzipan");
        Until(() => marzipan.Status == ActivityStatus.InGame);
        Assert.Contains(client.LobbyService.CurrentLobby!.Users, user => user.Username == "Marzipan");
        client.ChatService.SendMessage("/system kickuser Marzipan");
        Until(() => marzipan.Status == ActivityStatus.Offline);
        Until(() => marzipan.Status != ActivityStatus.Offline, within: 300);
        Assert.Equal(ActivityStatus.InGame, marzipan.Status);
        client.NetworkService.SendMessage(new Client.LeaveGameMessage());
        Until(() => marzipan.Status == ActivityStatus.Online);
    }

    [Fact]
    public void They_and_the_players_codes_outlast_the_town()
    {
        using var folder = new TemporaryFolder();
        var options = TownRig.Quick with { HasRegulars = true, DataFolder = folder.Path };
        using (var before = new TownRig(options))
        {
            var ann = before.LogIn("Ann").Services;
            ann.FriendService.InviteFriend("Marzipan");
            ann.UserService.RequestReferralCodes();
            before.Clock.Pass(10, frameSeconds: 0.25);
            // A program that knows no regulars has used the folder in between.
            before.AccountOf("Marzipan").RegularName = null;
            before.Town.Accounts.All.Single(account => account.RegularName == "Kobold7").RegularName = null;
        }
        using var after = new TownRig(options);
        var again = after.LogIn("Ann").Services;
        Assert.Equal(7, after.Town.Accounts.All.Count);
        Assert.Equal(ActivityStatus.Online, again.FriendService.Friends.Single().Status);
        Assert.Equal(5, again.UserService.ReferralCodes.DistinctBy(code => code.Code).Count());
    }

    [Theory]
    [InlineData("kickuser Marzipan", true)]
    [InlineData("reloadconfig cutline Marzipan", true)]
    [InlineData("ban Marzipan", false)]
    public void One_who_is_thrown_out_comes_back_unless_it_may_not(string command, bool comesBack)
    {
        var ann = rig.LogIn("Ann");
        var marzipan = rig.AccountOf("Marzipan");
        ann.Services.ChatService.SendMessage($"/system {command}");
        Until(() => rig.Town.Activities.Of(marzipan) == ActivityStatus.Offline);
        Assert.True(ann.Network.IsConnected);

        rig.Clock.Pass(300, frameSeconds: 0.25);
        Assert.Equal(comesBack, rig.Town.Activities.IsAtHome(marzipan));
    }

    [Fact]
    public void A_match_in_which_they_have_met_somebody_is_forgotten()
    {
        var ann = rig.LogIn("Ann");
        var matches = Enumerable.Range(0, 6).Select(_ => PlayAndLeave()).ToList();
        rig.Clock.Pass(10, frameSeconds: 0.25);

        GC.Collect();
        Assert.All(matches, match => Assert.False(match.TryGetTarget(out var _)));

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference<Match> PlayAndLeave()
        {
            ann.Network.SendMessage(new Client.JoinGameMessage(GameModeIds.Classic));
            Until(() => rig.Town.Matches.Of(rig.AccountOf("Ann")) is not null);
            rig.Clock.Pass(5, frameSeconds: 0.25);
            var match = new WeakReference<Match>(rig.Town.Matches.Of(rig.AccountOf("Ann"))!);
            ann.Network.SendMessage(new Client.LeaveGameMessage());
            Until(() => rig.Town.Matches.Count == 0);
            rig.Clock.Pass(61, frameSeconds: 0.25);
            return match;
        }
    }

    [Fact]
    public void Nobody_logs_in_under_their_names()
    {
        var answer = rig.Connect().Ask<Server.LoginResultMessage>(TownRig.Login("Marzipan"));
        Assert.Equal(LoginStatus.InvalidUsernamePassword, answer.Status);
    }
}
