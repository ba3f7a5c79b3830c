namespace Hollowmere.Core.Tests;

public sealed class LoginTests : IDisposable
{
    readonly ServiceRig rig = new();

    IUserService User => rig.Services.UserService;

    public void Dispose() => rig.Dispose();

    void LogIn(string name) => User.Login(name, "secret-word", Client.LoginType.Mobile, 1, "", "secret-key");

    void Reconnect()
    {
        rig.Network.Connect();
        rig.Clock.Turn();
    }

    [Fact]
    public void A_login_that_failed_is_never_sent_later()
    {
        List<string> reasons = [];
        User.OnSendMessageToServerFailed.Listen(reasons.Add);

        LogIn("Ann");
        rig.Network.OnConnectionFailed.Raise("Nobody home");
        Reconnect();

        Assert.Empty(rig.Sent);
        Assert.Equal(["Nobody home"], reasons);
    }

    [Fact]
    public void Only_the_latest_request_is_sent_and_only_once()
    {
        User.RegisterStandardUser("Ann", "secret-word", "ann@example.org", "");
        LogIn("Bob");
        rig.Clock.Turn();
        rig.Network.OnDisconnected.Raise(new(DisconnectReason.NetworkError, "", ""));
        Reconnect();

        Assert.IsType<Client.LoginMessage>(Assert.Single(rig.Sent));
    }

    [Fact]
    public void No_secret_reaches_the_log()
    {
        Action[] ways =
        [
            () => LogIn("Ann"),
            () => User.LoginMessageMobileWithFBToken("Ann", "secret-word", Client.LoginType.Mobile, 1, "secret-token", "secret-key"),
            () => User.LoginViaFacebook("77", "secret-token", Client.LoginType.FBMobile, 1, "secret-key"),
            () => User.LoginViaSteamUsername(5, "Ann", "secret-word", Client.LoginType.SteamUsernamePassword, 1),
            () => User.LoginViaSteamIdAndAuthTicket(5, "secret-ticket", Client.LoginType.SteamIdAndAuthTicket, 1),
            () => User.LinkSteamUser("Ann", "secret-word", "secret-ticket"),
        ];
        foreach (var way in ways)
        {
            way();
            rig.Clock.Turn();
        }

        Assert.Equal(ways.Length, rig.Sent.Count);
        Assert.DoesNotContain(rig.LogLines, line => line.Text.Contains("secret"));
    }

    [Theory]
    [InlineData(LoginStatus.Success, "")]
    [InlineData(LoginStatus.Authenticating, "")]
    [InlineData(LoginStatus.FacebookIdNotRegistered, "facebook False")]
    [InlineData(LoginStatus.Banned, "Banned")]
    public void Only_refusals_are_told(LoginStatus status, string expected)
    {
        var told = "";
        User.OnFacebookLogin.Listen(result => told += $"facebook {result}");
        User.OnLoginStatusReceived.Listen(refusal => told += refusal);

        rig.Hear(new Server.LoginResultMessage { Status = status });

        Assert.Equal(expected, told);
    }

    [Fact]
    public void Wrong_captcha_answers_are_counted_since_the_question()
    {
        List<int> counts = [];
        User.OnCaptchaResult.Listen((_, count) => counts.Add(count));
        Server.BaseMessage question = new Server.CaptchaQuestion { Question = "2+2?" }, wrong = new Server.CaptchaResult();

        rig.Hear(question, wrong, wrong, question, wrong);
        Assert.Equal("2+2?", User.CaptchaActiveQuestion);
        rig.Hear(new Server.CaptchaResult { Status = true });

        Assert.Equal([1, 2, 1, 0], counts);
        Assert.Empty(User.CaptchaActiveQuestion);
    }

    [Fact]
    public void Only_a_successful_name_change_ends_the_demand_for_one()
    {
        rig.Hear(new Server.NameChangeRequiredMessage { NameChangeRequired = true }, new Server.NameChangeRequiredMessage());
        User.ChangeUserName("Anna");
        rig.Hear(new Server.NameChangeResultMessage { Result = NameChangeResultCode.NameUnavailable });
        Assert.True(User.IsNameChangeRequired);
        Assert.Equal("", User.UserInfo.Username);

        rig.Hear(new Server.NameChangeResultMessage { Result = NameChangeResultCode.Success });
        Assert.False(User.IsNameChangeRequired);
        Assert.Equal("Anna", User.UserInfo.Username);
    }

    [Fact]
    public void A_lost_line_keeps_the_records_but_the_next_account_inherits_none()
    {
        rig.Hear(new Server.LoadHomePageMessage(), Rank(1400), Rank(1450));
        rig.Network.OnDisconnected.Raise(new(DisconnectReason.NetworkError, "", ""));
        Assert.False(User.IsLoggedIn);
        Assert.Equal(1400, User.RankedInfoMap[6].PreviousSeasonRating);

        rig.Hear(new Server.PurchasedPetsMessage { pets = [7] }, new Server.EarnedAchievementsMessage { achievements = [3] });
        User.ForgetVisit();
        rig.Hear(Rank(900));
        Assert.Equal(-1, User.RankedInfoMap[6].PreviousSeasonRating);
        Assert.False(User.Inventory.OwnsItem(ItemType.Pet, 7));
        Assert.Empty(User.EarnedAchievements);

        static Server.RankedInfoUpdateMessage Rank(int rating) => new() { rankedInfo = new() { GameMode = 6, SeasonRating = rating } };
    }
}
