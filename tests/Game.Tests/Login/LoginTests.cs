using Avalonia.Input.Platform;

namespace Hollowmere.Game.Tests;

public sealed class LoginTests
{
    [AvaloniaFact]
    public void A_newcomer_gets_in_by_keyboard_alone()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        Assert.Empty(r.All<Modal>());
        r.Type("Mad Maren").Press(Key.Enter).Type("any old word").Press(Key.Enter).Settle();
        Assert.True(r.Sees("letters and digits"));
        r.Press(Key.Enter).Settle().Type(" Maren ").Press(Key.Enter).Type("any old word").Press(Key.Enter).UntilScene(Scene.Home);
        Assert.Equal("Maren", r.Services.UserService.UserInfo.Username);
        Assert.DoesNotContain(r.Lines, line => line.Text.Contains("any old word") || line.Text.Contains(r.Settings.GetString("L_KEY")));
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void Blank_fields_send_nothing()
    {
        using var r = new Rehearsal().WithoutScenery().Open().Knock("   ");
        Dismiss(r, "needs both a name and a password");
        Assert.Empty(r.Town.Socket.Connections);
        Assert.False(r.Settings.HasKey("Login.RememberMe"));
    }

    [AvaloniaFact]
    public void Every_refusal_ends_in_a_sentence_and_a_gate_that_works()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        LoginStatus[] noRefusals =
            [LoginStatus.Success, LoginStatus.Authenticating, LoginStatus.FacebookIdNotRegistered, LoginStatus.MobileFBTokenRequired];
        foreach (var refusal in Enum.GetValues<LoginStatus>().Except(noRefusals).Append((LoginStatus)20))
        {
            r.Town.Backstage.RefusesLoginsWith = refusal;
            Dismiss(r.Knock());
        }
        r.Town.Backstage.Behave();
        r.Town.Backstage.Ignore<Client.LoginMessage>();
        foreach (var status in (int[])[5, 6, 7, 8, 9, 10, 11, 12, 99])
        {
            r.Knock().Hear(new Server.ConnectionStatusMessage { Status = 2 });
            Assert.False(r.Find<Button>("LoginButton").IsEnabled);
            Dismiss(r.Hear(new Server.ConnectionStatusMessage { Status = status, SuspensionTime = 59, DirectMessage = "Repairs." }));
        }
        r.Town.Backstage.Behave();
        r.Click("LoginButton").UntilScene(Scene.Home);
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void A_server_that_hangs_up_after_refusing_does_not_hide_its_reason()
    {
        using var r = new Rehearsal().WithoutScenery();
        LoginStates.Suspended(r);
        r.Town.Socket.Connections.Single().Close();
        Dismiss(r.Until(() => !r.Services.NetworkService.IsConnected).Settle(), "1h 30m");
    }

    [AvaloniaFact]
    public void A_login_without_an_answer_ends_by_itself_and_a_late_answer_changes_nothing()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Town.Backstage.Delay<Client.LoginMessage>(LoginDialogs.PatienceSeconds + 3);
        r.Knock().Settle().Pass(LoginDialogs.PatienceSeconds + 5, frameSeconds: 0.5);
        Dismiss(r, "gave no answer");
    }

    [AvaloniaFact]
    public void A_server_at_work_is_waited_for_until_the_player_gives_up()
    {
        using var r = new Rehearsal().WithoutScenery();
        RefusalStates.StillAtWork(r);
        Assert.True(r.Services.NetworkService.IsConnected);
        Assert.Empty(r.Click("Button1").All<Modal>());
        Assert.False(r.Services.NetworkService.IsConnected);
    }

    [AvaloniaFact]
    public void A_server_that_never_stops_telling_how_far_it_is_can_be_given_up_as_well()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Town.Backstage.Delay<Client.LoginMessage>(5 * LoginDialogs.PatienceSeconds);
        r.Knock().Settle();
        for (var progress = 0; progress < 3; progress++)
            r.Hear(new Server.ConnectionStatusMessage { Status = progress }).Pass(LoginDialogs.PatienceSeconds / 2, frameSeconds: 0.5);
        Assert.Empty(r.Click("Button1").All<Modal>());
        Assert.False(r.Services.NetworkService.IsConnected);
    }

    [AvaloniaFact]
    public void A_server_that_takes_its_time_over_an_accepted_login_is_waited_for()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Town.Backstage.Delay<Client.LoginMessage>(2.5 * LoginDialogs.PatienceSeconds);
        r.Knock().Pass(LoginDialogs.PatienceSeconds / 2, frameSeconds: 0.5);
        r.Hear(new Server.LoginResultMessage { Status = LoginStatus.Authenticating });
        r.Until(() => r.IsShowing(Scene.Home), within: 3 * LoginDialogs.PatienceSeconds);
    }

    [AvaloniaFact]
    public void The_reason_for_a_refusal_outlasts_later_notices()
    {
        using var r = new Rehearsal().WithoutScenery();
        RefusalStates.Banished(r);
        r.Hear(new Server.ConnectionStatusMessage { Status = 7, SuspensionTime = -5 }, new Server.ConnectionStatusMessage { Status = 50 });
        Dismiss(r, "banished");
        Assert.Empty(r.Errors);
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void Enter_in_the_name_field_knocks_again_on_the_large_screen(bool isPhone)
    {
        using var r = (isPhone ? new Rehearsal(layout: ScreenLayout.Phone) : new()).WithoutScenery();
        RefusalStates.Banished(r);
        r.Click("Button1").Settle().Type("UsernameField", "Oda\n");
        Assert.Equal(!isPhone, r.All<DialogController>().Any());
    }

    [AvaloniaTheory, InlineData(Client.Platform.ANDROID, "FacebookButton"), InlineData(Client.Platform.STEAM, "SteamButton")]
    public void Only_the_practice_town_has_practice_identities(Client.Platform platform, string button)
    {
        using var r = new Rehearsal().WithoutScenery().OnPlatform(platform);
        r.Machine = r.Machine with { LocalProfile = () => Task.FromResult(r.Town.Profile with { IsPractice = false }) };
        Assert.DoesNotContain(r.Open().All<Button>(), offered => offered.Name == button);
    }

    [AvaloniaFact]
    public void A_town_that_is_gone_is_said_to_be_out_of_reach()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Town.Socket.Dispose();
        Dismiss(r.Knock(), "cannot be reached");
    }

    [AvaloniaTheory, InlineData("Refuse", 1), InlineData("Cancel", 0)]
    public void Facebook_saying_no_leaves_the_buttons_working(string answer, int dialogs)
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Settings.SetString(PracticeFacebookClient.AnswerKey, answer);
        r.Click("FacebookButton").Settle();
        Assert.Equal(dialogs, r.All<DialogController>().Count());
        Assert.True(r.Find<Button>("LoginButton").IsEnabled);
    }

    [AvaloniaFact]
    public void Credentials_come_back_after_a_restart_even_if_an_earlier_click_and_the_menu_forgot_them()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Town.Backstage.RefusesLoginsWith = LoginStatus.Banned;
        Dismiss(r.Knock());
        Assert.False(r.Settings.HasKey("Login.C"));
        r.Town.Backstage.Behave();
        r.OpenSettings("Help").Click("ClearPlayerPrefsButton").Settle().Click("Button1").Press(Key.Escape).Settle();
        Assert.False(r.Settings.HasKey("L_KEY"));
        r.Click("RememberMe").Knock("Märta").UntilScene(Scene.Home);
        Assert.DoesNotContain(Rehearsal.Password, r.Settings.GetString("Login.Password"));

        ApplicationController.ApplicationContext.Reload();
        r.UntilScene(Scene.Login).UntilPage().Press(Key.Escape).Settle();
        Assert.Equal("Märta", r.Find<TextBox>("UsernameField").Text);
        r.Press(Key.Enter).UntilScene(Scene.Home);
    }

    [AvaloniaFact]
    public void Whoever_logs_out_types_another_name_and_its_password()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Click("RememberMe").Knock("Maren").UntilScene(Scene.Home).OpenMenu().Click("LogoutEntry").Settle().Click("Button1");
        r.UntilScene(Scene.Login).Type("Oda").Press(Key.Tab).Type("another one\n").UntilScene(Scene.Home);
        Assert.Equal("Oda", r.Services.UserService.UserInfo.Username);
    }

    [AvaloniaFact]
    public async Task A_password_is_whole_after_a_page_was_read_and_has_no_blank_at_the_end_of_what_was_pasted()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        await r.Window.Clipboard!.SetTextAsync("Lamplight\r\n");
        r.Type("UsernameField", "Oda").Click("PasswordField").Press(Key.V, KeyModifiers.Control).Settle();
        r.Click("StoryButton").UntilPage().Press(Key.Escape).Settle().Type("-15");
        Assert.Equal("Lamplight-15", r.Find<TextBox>("PasswordField").Text);
    }

    [AvaloniaFact]
    public void Enter_knocks_at_the_gate_from_the_switch_below_the_password_too()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        r.Settle().Type("UsernameField", "Märta").Type("PasswordField", Rehearsal.Password);
        r.Press(Key.Tab).Press(Key.Space).Settle().Press(Key.Enter).UntilScene(Scene.Home);
        Assert.Equal(1, r.Settings.GetInt("Login.RememberMe"));
    }

    [Fact]
    public void Plain_credentials_are_still_read_and_a_lost_key_gives_empty_fields()
    {
        var (settings, logger) = (new StoredSettings(), new Log(new()).For("Login"));
        settings.SetString("Login.Username", "Oda");
        settings.SetString("Login.Password", "plain");
        Assert.Equal(("Oda", "plain"), new RememberedCredentials(settings, logger).Read());

        settings.SetInt("Login.IsCrypt", 1);
        settings.SetString("Login.C", "too short");
        Assert.Equal(("", ""), new RememberedCredentials(settings, logger).Read());
        Assert.Equal(32, settings.GetString("Login.C").Length);
    }

    [AvaloniaFact]
    public void What_one_window_remembers_can_be_read_although_another_has_cleared_the_settings()
    {
        using var r = new Rehearsal();
        var logger = new Log(new()).For("Login");
        var (one, other) = (Open(), Open());
        var remembered = new RememberedCredentials(one, logger);
        one.Save();

        other.DeleteAll();
        other.Save();
        new RememberedCredentials(other, logger).Forget();
        remembered.Write("Oda", "secret");

        Assert.Equal(("Oda", "secret"), new RememberedCredentials(Open(), logger).Read());

        StoredSettings Open() => new(Path.Combine(r.Machine.Config.DataDirectory, "shared.json"), logger);
    }

    [AvaloniaFact]
    public void A_local_test_logs_in_by_itself_once()
    {
        using var r = new Rehearsal().WithoutScenery();
        r.Machine = r.Machine with { Config = r.Machine.Config with { IsLocalTesting = true } };
        r.Settings.SetString(LoginSceneController.TestingUsernameKey, "Tester");
        r.Settings.SetString(LoginSceneController.TestingPasswordKey, "testing");
        r.Start().UntilScene(Scene.Home).Services.ApplicationService.ShowScene(Scene.Login);
        Assert.True(r.Settle().Settle().IsShowing(Scene.Login));
    }

    /// <summary>Exactly one notice is up and says something; Escape ends it, and leaves the keyboard on a gate that works.</summary>
    internal static void Dismiss(Rehearsal r, string saying = ".")
    {
        var notice = Assert.Single(r.UntilNotice().All<DialogController>()).Details;
        Assert.Contains(saying, notice.title + notice.message);
        Assert.Empty(r.Blemishes());
        r.Press(Key.Escape);
        Assert.Empty(r.All<DialogController>());
        Assert.All(r.All<Button>(), button => Assert.True(button.IsEffectivelyEnabled, button.Name));
        Assert.True(r.Keyboard is TextBox or Button, $"The keyboard is on {r.Keyboard}.");
    }
}
