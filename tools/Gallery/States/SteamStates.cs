/*
 * Takes a Rehearsal through the ways of coming in from Steam: linking or registering an account,
 * an invitation, and the failures of the sign-in. Later states call earlier ones and add a step,
 * so a change to Gate or NotLinked reaches those built on it. The failure states share Fails and
 * differ only in the answer that they give it.
 */
namespace Hollowmere.Gallery;

public static class SteamStates
{
    public static void Gate(Rehearsal r) => r.OnPlatform(Client.Platform.STEAM).Open();

    [BothLayouts]
    public static void NotLinked(Rehearsal r)
    {
        Gate(r);
        r.Click("SteamButton").Until(() => r.All<NotLinkedController>().Any(), frameSeconds: 0.25).Settle();
    }

    [BothLayouts]
    public static void Linking(Rehearsal r)
    {
        NotLinked(r);
        r.Click("LinkButton").Settle();
    }

    public static void Registration(Rehearsal r)
    {
        NotLinked(r);
        r.Click("RegisterButton").Settle().Click("AgreeButton");
    }

    public static void NoTicket(Rehearsal r) => Fails(r, PracticeSteamService.Answer.Refuse);

    public static void NotRunning(Rehearsal r) => Fails(r, PracticeSteamService.Answer.Absent);

    public static void InvalidClient(Rehearsal r) => Fails(r, PracticeSteamService.Answer.Invalid);

    public static void Broken(Rehearsal r) => Fails(r, PracticeSteamService.Answer.Broken);

    [BothLayouts]
    public static void Invitation(Rehearsal r)
    {
        Gate(r);
        r.Knock().UntilScene(Scene.Home);
    }

    public static void ClassicInvitation(Rehearsal r) => r.LogIn().Find<HomeSceneController>()
        .ShowPopup(new SteamLinkPopupController(PermissionLevel.Classic, showDontShowAgainCheckbox: false));

    [BothLayouts]
    public static void Help(Rehearsal r)
    {
        Invitation(r);
        r.Click("HelpButton");
    }

    static void Fails(Rehearsal r, PracticeSteamService.Answer answer)
    {
        // The answer's name, such as "Refuse", is stored before Gate opens the program, so it is
        // in place when SteamButton is clicked.
        r.Settings.SetString(PracticeSteamService.AnswerKey, $"{answer}");
        Gate(r);
        r.Click("SteamButton").UntilNotice().Lines.RemoveAll(line => line.Text.Contains("Auth Ticket"));
    }
}
