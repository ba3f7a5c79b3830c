namespace Hollowmere.Core.Tests;

public sealed class BackstageTests : IDisposable
{
    readonly TownRig rig = new();

    Backstage Backstage => rig.Town.Backstage;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void Logins_are_refused_until_the_town_behaves()
    {
        Backstage.RefusesLoginsWith = LoginStatus.Banned;
        Assert.Equal(LoginStatus.Banned, rig.Connect().Ask<Server.LoginResultMessage>(TownRig.Login("Ann")).Status);
        Backstage.Behave();
        rig.LogIn("Ann");
    }

    [Fact]
    public void A_suspension_throws_out_and_runs_out()
    {
        var ann = rig.LogIn("Ann");
        Backstage.Suspend(rig.AccountOf("Ann"), seconds: 600);
        rig.Settle();

        Assert.False(ann.Network.IsConnected);
        Assert.Equal(600, rig.Connect().Ask<Server.ConnectionStatusMessage>(TownRig.Login("Ann")).SuspensionTime);
        rig.Clock.Turn(600);
        rig.LogIn("Ann");
    }

    [Fact]
    public void Answers_come_late_or_never()
    {
        var ann = rig.LogIn("Ann");
        Backstage.Delay<Client.CheckUsernameMessage>(5);
        Backstage.Ignore<Client.RedeemCodeMessage>();
        Backstage.Swallow<Server.CauldronStatusMessage>();
        ann.Heard.Clear();
        ann.Network.SendMessage(new Client.RedeemCodeMessage("WELCOME"));
        ann.Network.SendMessage(new Client.RequestCauldronStatusMessage());
        var asked = rig.Clock.Time;

        Assert.Same(ann.Ask<Server.CheckUsernameResultMessage>(new Client.CheckUsernameMessage("Bob")), Assert.Single(ann.Heard));
        Assert.InRange(rig.Clock.Time - asked, 5, 5.1);
    }

    [Fact]
    public void A_cut_line_loses_one_client_and_a_stop_loses_all()
    {
        var (ann, bob) = (rig.LogIn("Ann"), rig.LogIn("Bob"));
        Backstage.CutLine(rig.AccountOf("Ann"));
        rig.Settle();
        Assert.False(ann.Network.IsConnected);
        Assert.True(bob.Network.IsConnected);
        Assert.Null(rig.AccountOf("Ann").Visitor);

        Backstage.Stop();
        rig.Settle();
        Assert.False(bob.Network.IsConnected);
    }

    [Fact]
    public void Three_wrong_answers_to_a_captcha_end_the_visit()
    {
        var ann = rig.LogIn("Ann");
        bool Answer(object answer) => ann.Ask<Server.CaptchaResult>(new Client.CaptchaAnswerMessage($"{answer}")).Status;
        rig.Town.Notices.AskCaptcha(rig.Town.Visitors.Single());
        rig.Settle();
        Assert.True(Answer(ann.Last<Server.CaptchaQuestion>().Question.Where(char.IsDigit).Sum(digit => digit - '0')));

        rig.Town.Notices.AskCaptcha(rig.Town.Visitors.Single());
        Assert.Equal([false, false, false], [Answer(0), Answer(0), Answer(0)]);
        Assert.Empty(rig.Town.Visitors);
    }

    [Theory]
    [InlineData("85 '{\"key\":\"AAAA\"}' 0", 1)]
    [InlineData("10 0", 1)]
    [InlineData("3 3 3 3", 5000)]
    public void Whoever_sends_rubbish_is_sent_away_and_the_town_goes_on(string bytes, int times)
    {
        using var stranger = new System.Net.Sockets.TcpClient(rig.Town.Profile.Host, rig.Town.Profile.TCPPort);
        stranger.Client.Send([.. Enumerable.Repeat(Frames.Bytes(bytes), times).SelectMany(chunk => chunk)]);
        rig.Clock.PassUntil(() => rig.LogLines.Any(line => line.Level == LogLevel.Warning));

        Assert.Empty(rig.Town.Socket.Connections);
        rig.LogIn("Ann");
    }

    [Fact]
    public void Strangers_are_not_answered()
    {
        var (stranger, command) = (rig.Connect(), new Client.SystemCommandMessage(Client.SystemCommandId.GrantPoints, "Ann 1000"));
        stranger.Network.SendMessage(command);

        Assert.Equal(24, rig.LogIn("Ann").Ask<Server.ModeratorMessage>(command).MessageInfo.MessageId);
        Assert.Empty(stranger.Heard);
    }

    [Fact]
    public void A_new_name_is_demanded_until_it_is_taken_and_only_that_one_is_free()
    {
        Backstage.DemandNewName(rig.Town.Accounts.Open("Ann", TownRig.Password));
        var ann = rig.LogIn("Ann");
        NameChangeResultCode Rename(string name) => ann.Ask<Server.NameChangeResultMessage>(new Client.NameChangeMessage(name)).Result;

        Assert.True(ann.Services.UserService.IsNameChangeRequired);
        Assert.Equal([NameChangeResultCode.Success, NameChangeResultCode.DoesNotOwnNameChange], [Rename("Nan"), Rename("Anna")]);
        Assert.False(rig.LogIn("Nan").Services.UserService.IsNameChangeRequired);
    }
}
