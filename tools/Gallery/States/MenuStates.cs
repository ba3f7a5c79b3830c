/*
 * Opens the menu and its settings at the gate, at home and in a match, and stages what the entries
 * lead to. OpenMenu and OpenSettings carry the way there and can follow a state that shows the
 * menu button; the Settle between clicks lets one view come to rest before the next control is
 * looked for.
 */
namespace Hollowmere.Gallery;

[BothLayouts]
public static class MenuStates
{
    public static void AtTheGate(Rehearsal r) => r.Open().OpenSettings();

    public static void AtHome(Rehearsal r) => r.LogIn().OpenMenu().Hear(
        new Server.FriendRequestNotificationMessage { notifications = [new("Oda", 7), new("Bram", 8)] });

    public static void SoundAndScreen(Rehearsal r) => r.LogIn().OpenSettings().Click("MusicEnabledToggle");

    public static void Talk(Rehearsal r) => r.LogIn().OpenSettings("Talk");

    public static void Town(Rehearsal r) => r.LogIn().OpenSettings("Town");

    public static void Help(Rehearsal r) => r.LogIn().OpenSettings("Help");

    public static void OnTheWeb(Rehearsal r) => r.OnPlatform(Client.Platform.WEB).Open().OpenSettings();

    public static void InAMatch(Rehearsal r) => r.Seat().FirstDay().OpenSettings("Town");

    public static void BugReport(Rehearsal r) =>
        r.Open().OpenSettings("Help").Click("BugLetterButton").Settle().Type("Summary", "The watchman never blinks");

    public static void BugReportFailed(Rehearsal r)
    {
        BugReport(r);
        // A plain file now lies where the folder is expected, so the report cannot be stored
        // there. WriteAllText would throw if a directory already stood at that path.
        File.WriteAllText(ApplicationRoot.ApplicationContext.BugReports.Folder, "in the way");
        r.Click("SubmitButton").Until(() => !r.All<BugReportFormController>().Any());
    }

    public static void ForgetSettings(Rehearsal r) => r.Open().OpenSettings("Help").Click("ClearPlayerPrefsButton");

    public static void Restart(Rehearsal r) => r.Open().OpenSettings("Help").Click("ReloadButton");

    public static void Quit(Rehearsal r) => r.Open().OpenMenu().Click("QuitEntry");

    /// <summary>In a match the question says what it costs.</summary>
    public static void QuitInAMatch(Rehearsal r) => r.Seat().FirstDay().OpenMenu().Click("QuitEntry");

    public static Rehearsal OpenMenu(this Rehearsal r) => r.Click("MenuButton").Settle();

    /// <summary>
    /// The tab name is completed here: "Help" clicks HelpTab, and no name clicks ScreenTab.
    /// </summary>
    public static Rehearsal OpenSettings(this Rehearsal r, string tab = "Screen") =>
        r.OpenMenu().Click("SettingsEntry").Settle().Click(tab + "Tab");
}
