namespace Hollowmere.Gallery;

public static class LoginStates
{
    public static void Empty(Rehearsal r) => r.Open();

    public static void Filled(Rehearsal r) => r.Open().Type("Maren").Press(Key.Enter).Type(Rehearsal.Password).Click("RememberMe");

    public static void Connecting(Rehearsal r)
    {
        r.Town.Backstage.Ignore<Client.LoginMessage>();
        r.Open().Knock();
    }

    public static void WrongPassword(Rehearsal r)
    {
        r.Town.Accounts.Open("Maren", "another password");
        r.Open().Knock().UntilNotice();
    }

    public static void Suspended(Rehearsal r)
    {
        r.Town.Backstage.Suspend(r.Town.Accounts.Open("Maren", Rehearsal.Password), seconds: 5430);
        r.Open().Knock().UntilNotice();
    }

    public static void LineLost(Rehearsal r)
    {
        r.LogInUnseen().Town.Backstage.CutLine(r.Town.Accounts.Find("Maren")!);
        r.UntilScene(Scene.Login);
    }

    public static void Terms(Rehearsal r) => r.Open().Click("RegisterButton").Until(() => r.All<RegistrationController>().Any()).Settle();

    public static void Registration(Rehearsal r)
    {
        Terms(r);
        r.Click("AgreeButton").Type("Maren").Type("Email", "maren@example.org").Type("EmailConfirm", "maren@exa");
    }

    public static void NewPassword(Rehearsal r)
    {
        Connecting(r);
        r.Hear(new Server.ConnectionStatusMessage { Status = 13 }).Settle().Type(Rehearsal.Password);
    }

    /// <summary>Logs in as a player does, by typing.</summary>
    public static Rehearsal Knock(this Rehearsal r, string name = "Maren", string password = Rehearsal.Password) =>
        r.Type("UsernameField", name).Press(Key.Enter).Type("PasswordField", password).Press(Key.Enter);

    /// <summary>Waits for a dialog that is more than a wait.</summary>
    public static Rehearsal UntilNotice(this Rehearsal r) =>
        r.Until(() => r.All<DialogController>().Any(dialog => dialog.OnButtonActivated.HasListeners), frameSeconds: 0.1).Settle();
}
