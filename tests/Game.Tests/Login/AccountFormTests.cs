/*
 * Drives the registration form and the forced change of password, from each mistake a player can
 * make to the arrival at home. FilledForm shows the terms, and Fill agrees to them and types
 * GoodForm. Tests then spoil single fields, or the connection, and expect a complaint, which
 * Dismiss checks by its wording. What was typed has to outlive such failures, so a corrected form
 * can be sent again.
 */
using static Hollowmere.Game.Tests.LoginTests;

namespace Hollowmere.Game.Tests;

public sealed class AccountFormTests
{
    /// <summary>
    /// Has to differ from Rehearsal.Password: it serves both as a confirmation that does not match
    /// and as the password changed to.
    /// </summary>
    const string NewPassword = "Moonrise-2026";

    /// <summary>
    /// A valid form with awkward entries: the blank Referer counts as none given, and the confirmed
    /// address matches despite a leading space and other capitals.
    /// </summary>
    static readonly (string Field, string Text)[] GoodForm =
    [
        ("RegisterUsername", "Maren"), ("Referer", "  "), ("Email", "Maren@example.org"), ("EmailConfirm", " maren@EXAMPLE.org"),
        ("RegisterPassword", Rehearsal.Password), ("PasswordConfirm", Rehearsal.Password),
    ];

    [AvaloniaFact]
    public void Registration_names_each_slip_and_goes_back_to_it_then_opens_the_account_and_logs_in()
    {
        using var r = FilledForm();
        // Oda has to have an account before the slips begin, or her name would be free to register
        // and pass as a friend's.
        r.Town.Accounts.Open("Oda", "taken");
        (string Field, string Text, string Complaint)[] slips =
        [
            ("RegisterUsername", " ab ", "3 to 20"), ("Email", " ", "give your e-mail"), ("Email", "maren@", "does not look like"),
            ("EmailConfirm", "oda@example.org", "addresses differ"), ("RegisterPassword", "lamplight-15", "too plain"),
            ("PasswordConfirm", NewPassword, "passwords differ"), ("Referer", "Jo", "friend’s name has"),
            ("RegisterUsername", "Oda", "has that name already"), ("Referer", "Nobody", "Nobody in town"),
        ];
        foreach (var (field, text, complaint) in slips)
        {
            Dismiss(r.Type(field, text).Click("SubmitButton"), complaint);
            Assert.Equal(field, r.Keyboard.Name);
            // Puts the good text back, so that the next round has one slip and its complaint
            // cannot come from this one.
            r.Type(field, GoodForm.Single(good => good.Field == field).Text);
        }
        r.Click("SubmitButton").UntilScene(Scene.Home);
        Assert.Null(r.Account().FacebookId);
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void The_registration_form_outlives_a_cut_line_a_silence_and_being_closed()
    {
        using var r = FilledForm();
        // With registration unanswered, the same form can fail in two ways: first the line is cut,
        // then the patience runs out.
        r.Town.Backstage.Ignore<Client.RegisterStandardAccountMessage>();
        r.Click("SubmitButton").Settle().Town.Socket.Connections.Single().Close();
        Dismiss(r, "line to town");
        Dismiss(r.Click("SubmitButton").Pass(LoginDialogs.PatienceSeconds, frameSeconds: 0.5), "gave no answer");

        r.Town.Backstage.Behave();
        Assert.Empty(r.Press(Key.Escape).Settle().All<DialogController>());
        // Nothing is typed again after reopening, so this submission succeeds only if the closed
        // form kept its text.
        r.Click("RegisterButton").Settle().Press(Key.Enter).Settle().Click("SubmitButton").UntilScene(Scene.Home);
    }

    [AvaloniaFact]
    public void A_demanded_password_is_changed_and_then_opens_the_gate()
    {
        using var r = new Rehearsal().WithoutScenery();
        r.Town.Accounts.Open("Maren", Rehearsal.Password);
        LoginStates.NewPassword(r);
        r.Town.Backstage.Behave();
        Dismiss(Change(Rehearsal.Password, Rehearsal.Password), "must differ");
        Dismiss(Change(Rehearsal.Password, "Moon\"rise-2026"), "quotation marks");
        Dismiss(Change("not the old one", NewPassword), "not your old password");
        // The tuple is evaluated from left to right: the field has the focus and is marked wrong,
        // then typing one letter, as the argument of the last call, must clear the mark.
        Assert.Equal(("OldPassword", true, false), (r.Keyboard.Name, IsWrong(), IsWrong(r.Type("n"))));
        Dismiss(Change(Rehearsal.Password, NewPassword), "is changed");
        Assert.Empty(r.All<Modal>());
        r.Press(Key.Enter).UntilScene(Scene.Home);

        // The parameter is ignored; it lets a call act on the screen just before the class is
        // read.
        bool IsWrong(Rehearsal? _ = null) => r.Find<TextBox>("OldPassword").Classes.Contains("wrong");

        Rehearsal Change(string old, string chosen) =>
            r.Type("OldPassword", old).Type("Password", chosen).Type("PasswordConfirm", chosen).Press(Key.Enter);
    }

    [AvaloniaFact]
    public void On_an_android_phone_a_newcomer_is_never_let_into_an_earlier_account()
    {
        using var r = FilledForm(new Rehearsal(layout: ScreenLayout.Phone)).Click("SubmitButton").UntilScene(Scene.Home);
        r.Services.ApplicationService.ShowScene(Scene.Login);

        r.UntilScene(Scene.Login).Click("RegisterButton").Settle();
        // Back at the gate, the name of the account just made must not show to whoever registers
        // next.
        Assert.False(r.Sees("Maren"));
        r.Type("NewName", "Maren\n").Until(() => r.All<RegistrationController>().Any()).Settle().Click("DeclineButton").Settle();

        // Who wants no account for one identity is asked anew who they are.
        r.Click("FacebookButton").Settle().Click(r.All<TextBlock>().Single(label => label.Text == "Maren")).UntilScene(Scene.Home);
        Assert.Equal("Maren", r.Services.UserService.UserInfo.Username);
    }

    [AvaloniaFact]
    public void A_confirmation_is_ticked_only_with_what_it_confirms()
    {
        using var r = FilledForm();
        Assert.Empty(Invalid());
        r.Type("Email", "maren").Type("EmailConfirm", "maren");
        // The two entries are equal, but "maren" is no address, so the confirmation must lose its
        // tick along with it.
        Assert.Equal(["Email", "EmailConfirm"], Invalid());
        // An emptied form has 5 of its 6 entries invalid, because Referer may stay blank.
        Assert.Equal(GoodForm.Length - 1, r.Click("ResetButton").All<Panel>().Count(entry => entry.Classes.Contains("invalid")));

        IEnumerable<string?> Invalid() => r.All<TextBox>().Where(box => !box.Parent!.Classes.Contains("valid")).Select(box => box.Name);
    }

    internal static Rehearsal Fill(Rehearsal r)
    {
        r.Click("AgreeButton");
        foreach (var (field, text) in GoodForm) r.Type(field, text);
        return r;
    }

    static Rehearsal FilledForm(Rehearsal? r = null)
    {
        // The terms have to be on screen before Fill, whose first act is to click AgreeButton. The
        // assignment inside the call keeps the prepared Rehearsal for the next line; without an
        // argument a new one is made.
        LoginStates.Terms(r = (r ?? new()).WithoutScenery());
        return Fill(r);
    }
}
