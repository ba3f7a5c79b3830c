/*
 * Stages the login screen and what can follow an attempt to log in: waiting, refusals, a lost
 * line, registration and a new password. Knock fills in both fields and presses Enter, and
 * UntilNotice waits until some dialog has a listener on its buttons, so a plain waiting dialog
 * does not end the wait. Connecting and Terms also serve as the starting point for further states,
 * here and in RefusalStates.
 */
namespace Hollowmere.Gallery;

[BothLayouts]
public static class LoginStates
{
    public static void Empty(Rehearsal r) => r.Open();

    public static void Filled(Rehearsal r) => r.Open().Type("Maren").Press(Key.Enter).Type(Rehearsal.Password).Click("RememberMe");

    public static void Connecting(Rehearsal r)
    {
        // Must come before Knock: with the login message ignored, the attempt stays open for
        // whatever a later step sends.
        r.Town.Backstage.Ignore<Client.LoginMessage>();
        r.Open().Knock();
    }

    public static void WrongPassword(Rehearsal r)
    {
        // The account exists, but Knock types Rehearsal.Password, so the two do not match.
        r.Town.Accounts.Open("Maren", "another password");
        r.Open().Knock().UntilNotice();
    }

    public static void ProfileWithoutKey(Rehearsal r)
    {
        r.Machine = r.Machine with { LocalProfile = () => Task.FromResult(r.Town.Profile with { PublicKey = "" }) };
        r.Open().Knock().Until(() => r.Sees("PublicKey"));
    }

    public static void Suspended(Rehearsal r)
    {
        // 5430 seconds are 1 hour, 30 minutes and 30 seconds, so none of the three parts is zero.
        r.Town.Backstage.Suspend(r.Town.Accounts.Open("Maren", Rehearsal.Password), seconds: 5430);
        r.Open().Knock().UntilNotice();
    }

    public static void LineLost(Rehearsal r)
    {
        r.LogInUnseen().Town.Backstage.CutLine(r.Account());
        r.UntilScene(Scene.Login);
    }

    public static void WhoIsThere(Rehearsal r)
    {
        r.Open().Services.PracticeFacebook!.AddPerson("Oda");
        r.Services.PracticeFacebook!.AddPerson("Bram");
        r.Click("FacebookButton");
    }

    public static void Terms(Rehearsal r)
    {
        r.Open().Click("RegisterButton").Settle();
        // If the practice popup is open, a name has to be given before registration can appear;
        // the line break ends the entry.
        if (r.All<PracticeFacebookPopupController>().Any()) r.Type("NewName", "Maren\n");
        r.Until(() => r.All<RegistrationController>().Any()).Settle();
    }

    public static void Registration(Rehearsal r)
    {
        Terms(r);
        r.Click("AgreeButton").Type("RegisterUsername", "Maren").Type("Email", "maren@example.org").Type("EmailConfirm", "maren@exa");
    }

    public static void NewPassword(Rehearsal r)
    {
        Connecting(r);
        r.Hear(new Server.ConnectionStatusMessage { Status = Server.ConnectionStatusMessage.PasswordIsDue })
            .Settle().Type(Rehearsal.Password);
    }

    public static void ChangePassword(Rehearsal r) => r.Open().Find<LoginSceneController>().ShowPopup(new ChangePasswordPopupController());

    /// <summary>Logs in as a player does, by typing.</summary>
    public static Rehearsal Knock(this Rehearsal r, string name = "Maren", string password = Rehearsal.Password) =>
        r.Type("UsernameField", name).Press(Key.Tab).Type("PasswordField", password).Press(Key.Enter);

    /// <summary>Waits for a dialog that is more than a wait.</summary>
    public static Rehearsal UntilNotice(this Rehearsal r) =>
        r.Until(() => r.All<DialogController>().Any(dialog => dialog.OnButtonActivated.HasListeners), frameSeconds: 0.1).Settle();
}
