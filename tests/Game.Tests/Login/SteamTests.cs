/*
 * Plays the ways into the game by Steam: linking an account, registering, being refused and being
 * invited to link. SteamStates brings the rehearsal to a starting screen, Knock tries to come in,
 * and Dismiss checks the words of a refusal and clears it away for the next attempt. What the
 * practice Steam service answers is steered through keys in the rehearsal's Settings, so a key
 * must be set before the click that asks it.
 */
using static Hollowmere.Game.Tests.LoginTests;

namespace Hollowmere.Game.Tests;

public sealed class SteamTests
{
    [AvaloniaFact]
    public void A_stranger_from_steam_meets_each_refusal_then_links_and_comes_in_by_ticket()
    {
        using var r = new Rehearsal().WithoutScenery();
        var maren = r.Town.Accounts.Open("Maren", Rehearsal.Password);
        r.Town.Accounts.Open("Oda", Rehearsal.Password).SteamId = "7";
        r.Town.Accounts.Open("Bram", Rehearsal.Password).IsBanned = true;
        SteamStates.Linking(r);
        // Longer than the town keeps a silent line.
        r.Pass(15, frameSeconds: 0.5);
        Dismiss(r.Knock("Jo"), "3 to 20");
        Dismiss(r.Knock(password: "not her password"), "don’t match");
        Dismiss(r.Knock("Oda"), "another Steam account");
        Dismiss(r.Knock("Bram"), "banished");
        // The prepared answer has to be used up by a single knock, because the same knock must
        // succeed right after it.
        r.Town.Backstage.ForcedAnswers.Prepare((LinkingFailure)9);
        Dismiss(r.Knock(), "could not be linked");

        r.Knock().UntilScene(Scene.Home);

        Assert.Equal(r.Settings.GetString(PracticeSteamService.UserIdKey), maren.SteamId);
        Assert.Empty(r.All<Modal>());
        Assert.DoesNotContain(r.Lines, line => line.Text.Contains("practice-"));
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void A_new_account_is_tied_to_steam_unless_the_copy_is_borrowed()
    {
        using var r = new Rehearsal().WithoutScenery();
        SteamStates.NotLinked(r);
        AccountFormTests.Fill(r.Click("RegisterButton").Settle());
        // Set only once the form is filled. The refusal must leave the form as it was, since the
        // second click on submit follows without any typing.
        r.Settings.SetString(PracticeSteamService.AnswerKey, "Borrowed");
        Dismiss(r.Click("SubmitButton"), "borrowed copy");

        r.Settings.DeleteKey(PracticeSteamService.AnswerKey);
        r.Click("SubmitButton").UntilScene(Scene.Home);
        Assert.Equal(r.Settings.GetString(PracticeSteamService.UserIdKey), r.Account().SteamId);
    }

    [AvaloniaTheory]
    [InlineData("Forged", "SteamButton", "would not vouch"), InlineData("Refuse", "SteamButton", "no ticket")]
    [InlineData("Broken", "SteamButton", "told to fail"), InlineData("Absent", "LoginButton", "not running")]
    public void Nobody_comes_in_for_whom_steam_does_not_vouch(string answer, string button, string saying)
    {
        using var r = new Rehearsal().WithoutScenery();
        r.Settings.SetString(PracticeSteamService.AnswerKey, answer);
        SteamStates.Gate(r);
        Dismiss(r.Type("UsernameField", "Maren").Type("PasswordField", Rehearsal.Password).Click(button), saying);
        // The test opens no account itself, so an entry here would mean that a refused attempt had
        // left one behind.
        Assert.Empty(r.Town.Accounts.All);
    }

    [AvaloniaFact]
    public void Who_came_by_password_is_invited_to_link_until_he_says_never_again()
    {
        using var r = new Rehearsal().WithoutScenery();
        SteamStates.Help(r);
        r.Settle().Press(Key.Escape).Click("DontShowThisAgainToggle").Click("NoButton");
        r.Services.ApplicationService.ShowScene(Scene.Login);
        Assert.Empty(r.UntilScene(Scene.Login).Knock().UntilScene(Scene.Home).All<Modal>());

        // Asked for on purpose, the popup ignores the earlier "never again" and therefore must not
        // offer that checkbox.
        r.Services.SteamService.ShowSteamLinkPopup(ignoreSuppress: true);
        Assert.Empty(r.Settle().All<CheckBox>());
        Assert.True(r.Click("YesButton").UntilNotice().Sees("is linked"));
        Assert.NotNull(r.Account().SteamId);
    }

    [AvaloniaFact]
    public void Who_is_linked_is_not_invited_again_until_the_town_has_untied_him()
    {
        using var r = new Rehearsal().WithoutScenery();
        SteamStates.Invitation(r);
        r.Click("YesButton").UntilNotice();
        Assert.Empty(Return(r).Knock().UntilScene(Scene.Home).All<Modal>());

        r.Services.ChatService.SendMessage("/system unlinksteam");
        // With the tie gone, the Steam button leads to the dialog for unlinked players; Escape
        // leaves it, and coming in by password brings the invitation back.
        Return(r.Settle()).Click("SteamButton").Until(() => r.All<NotLinkedController>().Any(), frameSeconds: 0.25).Settle();
        Assert.Single(r.Press(Key.Escape).Knock().UntilScene(Scene.Home).All<SteamLinkPopupController>());

        Return(r).OpenSettings("Town").Click("DisplaySteamPopupToggle").Press(Key.Escape).Settle();
        Assert.Empty(r.Knock().UntilScene(Scene.Home).All<Modal>());
    }

    /// <summary>
    /// Comes back to the login by a full restart rather than a change of scene, so only what was
    /// stored survives. The same rehearsal is returned for chaining.
    /// </summary>
    static Rehearsal Return(Rehearsal r)
    {
        ApplicationRoot.ApplicationContext.Reload();
        return r.Settle().UntilScene(Scene.Login);
    }
}
