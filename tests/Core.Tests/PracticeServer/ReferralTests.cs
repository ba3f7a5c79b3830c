using static Hollowmere.Protocol.FriendReferralFeedback.FriendReferralFeedbackStatus;

namespace Hollowmere.Core.Tests;

public sealed class ReferralTests : IDisposable
{
    readonly TownRig rig = new();

    public void Dispose() => rig.Dispose();

    IUserService WithCodes(string name, int requests = 1)
    {
        var client = rig.LogIn(name);
        for (var request = 0; request < requests; request++) client.Ask<Server.ReferralCodesMessage>(new Client.RequestCodesMessage());
        return client.Services.UserService;
    }

    void Register(string name, string code) => Assert.Equal(RegistrationStatus.Success, rig.Connect()
        .Ask<Server.RegistrationResultMessage>(new Client.RegisterStandardAccountMessage(name, TownRig.Password, "a@b.org", code)).Status);

    FriendReferralFeedback FeedbackOf(string name) => rig.LogIn(name).Services.UserService.CurrentFriendReferralFeedback!;

    [Theory, InlineData(0, 15), InlineData(100, 20), InlineData(999, 25)]
    public void Codes_come_in_fives_until_the_games_run_out(int played, int codes)
    {
        rig.Town.Accounts.Open("Ann", TownRig.Password).Matches.Played = played;
        Assert.Equal(codes, WithCodes("Ann", requests: 7).ReferralCodes.DistinctBy(code => code.Code).Count());
    }

    [Theory, InlineData(49, 2, false), InlineData(50, 3, true), InlineData(199, 4, false), InlineData(200, 4, true)]
    public void More_codes_are_announced_as_soon_as_the_page_has_them(int played, int told, bool isNews)
    {
        var ann = rig.LogIn("Ann");
        (rig.AccountOf("Ann").Matches.Played, rig.AccountOf("Ann").Referrals.UnlocksTold) = (played, told);
        ann.Network.SendMessage(new Client.ReturnHomeMessage());
        rig.Settle();
        Assert.Equal(isNews, ann.Heard.Exists(message => message is Server.ReferralFeedbackMessage));
    }

    [Fact]
    public void A_code_serves_once_and_its_award_waits_for_a_referrer_who_is_away()
    {
        var ann = WithCodes("Ann");
        var code = ann.ReferralCodes[0].Code;
        Register("Bob", code.ToLowerInvariant());
        rig.Settle();
        Assert.Equal((FriendReferralStatus.USED, "Bob"), (ann.ReferralCodes[0].Status, ann.ReferralCodes[0].FriendUsername));

        rig.AccountOf("Ann").Visitor!.Close();
        Register("Cat", code);
        Register("Dan", "NOTA-CODE");
        var welcome = FeedbackOf("Bob");
        Assert.Equal((REFERRAL_SUCCESS, "Ann"), (welcome.Status, welcome.ReferrerUsername));
        Assert.Equal((CODE_USED, INVALID_CODE), (FeedbackOf("Cat").Status, FeedbackOf("Dan").Status));
        Assert.Null(FeedbackOf("Bob"));

        ann = rig.LogIn("Ann").Services.UserService;
        rig.Clock.Pass(20, frameSeconds: 0.5);
        Assert.Equal((new(1, 100), 1, FriendReferralStatus.REWARDED),
            (ann.CurrentFriendReferralAward, ann.Statistics.FriendsReferred, ann.ReferralCodes[0].Status));
        Assert.Equal(rig.AccountOf("Ann").TownPoints, ann.UserInfo.CurrencyTotal[CurrencyType.TownPoints]);
    }
}
