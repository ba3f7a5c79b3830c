/*
 * Stages refusals, notices and silence at the login gate. AllSeries pairs a way to reach a
 * question with the numbers that can answer it, and Numbered turns each pair of series and number
 * into a screen state of its own. The remaining methods stage cases that need their own
 * preparation, such as a ban, a stopped server or a long wait.
 */
namespace Hollowmere.Gallery;

/// <summary>All that a server can say at the gate. The gallery has a state for each number.</summary>
public static class RefusalStates
{
    /// <summary>The answers to one question, by number. They differ only in their dialog, so the tests hear them in a row.</summary>
    public sealed record Series(string Name, Action<Rehearsal> Ask, int[] Numbers, Func<int, Server.BaseMessage> Answer);

    /// <summary>
    /// Ask has to leave the rehearsal where the answer is expected: Connecting for an open login,
    /// Terms for registration, NewPassword for the password prompt. A number gets a state only by
    /// standing in its list, and several lists have gaps.
    /// </summary>
    public static IReadOnlyList<Series> AllSeries { get; } =
    [
        new("Connection", LoginStates.Connecting, [0, 1, 2, 3, 4, 5, 6, 8, 9, 10, 11, 12, 99],
            number => new Server.ConnectionStatusMessage { Status = number, DirectMessage = "The bell is being recast." }),
        new("Login", LoginStates.Connecting, [2, 3, 4, 7, 8, 9, 10, 11, 13, 14],
            number => new Server.LoginResultMessage { Status = (LoginStatus)number }),
        new("Registration", LoginStates.Terms, [.. Enumerable.Range(1, 17)],
            number => new Server.RegistrationResultMessage { Status = (RegistrationStatus)number }),
        new("Linking", SteamStates.Linking, [.. Enumerable.Range(1, 8)],
            number => new Server.LinkingFailureMessage { Reason = (LinkingFailure)number }),
        new("Password", LoginStates.NewPassword, [2, 3, 4, 5, 1],
            number => new Server.UpdatePasswordResultMessage { Result = (UpdatePasswordResultCode)number }),
        new("Trouble", LoginStates.Connecting, [(int)AccountTrouble.BegunAnew, (int)AccountTrouble.NotWritten],
            number => new Server.GeneralNotificationMessage { PopupType = (int)NoticesAndCaptchas.Tone.Warning, MessageCode = number }),
        new("Goodbye", LoginStates.Connecting, [1, 2, 4, 5], number => new Server.DisconnectMessage { Reason = number }),
    ];

    /// <summary>
    /// The query is lazy and the work waits in the lambda: listing the states stages nothing, and
    /// "Refusal/Login2" asks its question and hears its answer when it is run.
    /// </summary>
    public static IEnumerable<ScreenState> Numbered =>
        from series in AllSeries
        from number in series.Numbers
        select new ScreenState($"Refusal/{series.Name}{number}", r =>
        {
            series.Ask(r);
            r.Hear(series.Answer(number));
        }) { IsOneOfASeries = true };

    [BothLayouts]
    public static void Banished(Rehearsal r)
    {
        r.Town.Accounts.Open("Maren", Rehearsal.Password).IsBanned = true;
        r.Open().Knock().UntilNotice();
    }

    public static void BlankFields(Rehearsal r) => r.Open().Click("LoginButton");

    public static void ByFacebook(Rehearsal r)
    {
        r.Settings.SetString(PracticeFacebookClient.AnswerKey, $"{PracticeFacebookClient.Answer.Refuse}");
        r.Open().Click("FacebookButton");
    }

    public static void Notice(Rehearsal r) =>
        r.Open().Services.UserService.OnGeneralNotification.Raise(
            new() { PopupType = 3, MessageCode = 1, DirectMessage = "The ferry does not run tonight." });

    public static void StillAtWork(Rehearsal r)
    {
        LoginStates.Connecting(r);
        // The status comes first and the wait then runs one second beyond PatienceSeconds, while
        // NoAnswer waits exactly that long with no message.
        r.Settle().Hear(new Server.ConnectionStatusMessage { Status = 3 }).Pass(LoginDialogs.PatienceSeconds + 1, frameSeconds: 0.5);
    }

    public static void NoAnswer(Rehearsal r)
    {
        LoginStates.Connecting(r);
        r.Settle().Pass(LoginDialogs.PatienceSeconds, frameSeconds: 0.5);
    }

    public static void OutOfReach(Rehearsal r)
    {
        // Stopped after Open and before Knock, so the screen stands but the login finds no server.
        r.Open().Town.Backstage.Stop();
        r.Knock().UntilNotice();
    }
}
