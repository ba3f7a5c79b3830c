using static Hollowmere.Game.Tests.LoginTests;

namespace Hollowmere.Game.Tests;

/// <summary>What a player can order the practice town to say at the gate.</summary>
public sealed class ForcedAnswerTests
{
    [AvaloniaTheory, InlineData("status 99", "told to say this"), InlineData("status 7", "1m 30s"), InlineData("login 12", "banished")]
    public void An_ordered_refusal_comes_once(string order, string saying)
    {
        using var r = AtTheGateAfter(order);
        Dismiss(r.Knock(), saying);
        r.Knock().UntilScene(Scene.Home);
    }

    [AvaloniaTheory, InlineData("status 4"), InlineData("login 0")]
    public void Progress_ends_at_home_and_a_success_cannot_be_ordered(string order)
    {
        using var r = AtTheGateAfter(order);
        Assert.Empty(r.Knock().UntilScene(Scene.Home).Errors);
    }

    [AvaloniaTheory, InlineData(8), InlineData(9), InlineData(11)]
    public void A_registration_goes_on_after_progress_and_can_be_sent_again_after_a_refusal(int status)
    {
        using var r = AtTheGateAfter($"register {status}");
        AccountFormTests.Fill(r.Click("RegisterButton").Settle());
        r.Click("SubmitButton");
        if (status == (int)RegistrationStatus.RegistrationDisabled)
        {
            Dismiss(r);
            r.Click("SubmitButton");
        }
        Assert.Equal("Maren", r.UntilScene(Scene.Home).Services.UserService.UserInfo.Username);
    }

    [AvaloniaTheory, InlineData(2, "GUI_ERROR_STEAM_LINKING_2"), InlineData(9, "GUI_ERROR_REG_GENERIC_STEAM_LINKING_ERROR")]
    public void An_ordered_linking_failure_is_told_at_home(int reason, string text)
    {
        using var r = new Rehearsal().WithoutScenery();
        SteamStates.Invitation(r);
        Assert.True(r.Command($"link {reason}").Click("YesButton").UntilNotice().Sees(UIController.l10n(text)));
        Assert.Null(r.Account().SteamId);
    }

    [AvaloniaFact]
    public void A_demand_for_a_token_is_met_by_a_second_login_with_a_fresh_one()
    {
        using var r = KnownToFacebook();
        r.Town.Backstage.ForcedAnswers.Prepare(LoginStatus.MobileFBTokenRequired);
        var sent = new List<Client.BaseMessage>();
        r.Services.NetworkService.OnMessageSent.Listen(sent.Add);

        r.Knock().UntilScene(Scene.Home);

        Assert.Single(sent.OfType<Client.LoginMessageMobileWithFBTokenMessage>());
        Assert.DoesNotContain(r.Lines, line => line.Text.Contains(r.Services.FacebookService.GetAccessToken()!.TokenString));
    }

    [AvaloniaFact]
    public void A_server_that_takes_no_fresh_token_either_is_not_asked_for_ever()
    {
        using var r = KnownToFacebook();
        var answers = r.Town.Backstage.ForcedAnswers;
        answers.Prepare(LoginStatus.MobileFBTokenRequired);
        r.Services.NetworkService.OnMessageSent.Listen(message =>
        {
            if (message is Client.LoginMessageMobileWithFBTokenMessage) answers.Prepare(LoginStatus.MobileFBTokenRequired);
        });
        Dismiss(r.Knock(), UIController.l10n("GUI_LOGIN_STATUS_9"));
    }

    [AvaloniaFact]
    public void Who_must_first_sign_in_to_facebook_for_a_token_may_take_his_time()
    {
        using var r = AtTheGateAfter("login 15");
        r.Knock().Until(() => r.All<PracticeFacebookPopupController>().Any()).Pass(LoginDialogs.PatienceSeconds + 1, frameSeconds: 0.5);
        Assert.Empty(r.All<DialogController>());
        r.Press(Key.Escape).Settle().Knock().UntilScene(Scene.Home);
    }

    [AvaloniaFact]
    public void The_form_for_a_new_password_goes_with_its_line()
    {
        using var r = AtTheGateAfter("status 13");
        r.Knock().Until(() => r.All<UpdatePasswordPopupController>().Any()).Settle().Town.Socket.Connections.Single().Close();
        Dismiss(r);
        Assert.Empty(r.All<Modal>());
    }

    static Rehearsal AtTheGateAfter(string order)
    {
        var r = new Rehearsal().WithoutScenery().LogIn("Oda").Command(order);
        r.Services.ApplicationService.ShowScene(Scene.Login);
        return r.UntilScene(Scene.Login);
    }

    /// <summary>At the gate, and still signed in there from an earlier visit.</summary>
    static Rehearsal KnownToFacebook()
    {
        var r = new Rehearsal().WithoutScenery().LogIn().WithFacebook();
        r.Services.ApplicationService.ShowScene(Scene.Login);
        return r.UntilScene(Scene.Login);
    }
}
