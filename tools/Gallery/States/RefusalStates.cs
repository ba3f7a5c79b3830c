namespace Hollowmere.Gallery;

/// <summary>All that a server can say at the gate. The gallery has a state for each number.</summary>
public static class RefusalStates
{
    public static IEnumerable<ScreenState> Numbered =>
    [
        .. from status in (int[])[0, 1, 2, 3, 4, 5, 6, 8, 9, 10, 11, 12, 99]
           select State($"Connection{status}", LoginStates.Connecting,
               new Server.ConnectionStatusMessage { Status = status, DirectMessage = "The bell is being recast." }),
        .. from status in (int[])[2, 3, 4, 7, 8, 9, 10, 11, 13, 14]
           select State($"Login{status}", LoginStates.Connecting, new Server.LoginResultMessage { Status = (LoginStatus)status }),
        .. from status in Enumerable.Range(1, 17)
           select State($"Registration{status}", LoginStates.Terms,
               new Server.RegistrationResultMessage { Status = (RegistrationStatus)status }),
        .. from reason in Enumerable.Range(1, 8)
           select State($"Linking{reason}", SteamStates.Linking, new Server.LinkingFailureMessage { Reason = (LinkingFailure)reason }),
        .. from result in Enumerable.Range(1, 5)
           select State($"Password{result}", LoginStates.NewPassword,
               new Server.UpdatePasswordResultMessage { Result = (UpdatePasswordResultCode)result }),
        .. from reason in Enumerable.Range(1, 2)
           select State($"Goodbye{reason}", LoginStates.Connecting, new Server.DisconnectMessage { Reason = reason }),
    ];

    [BothLayouts]
    public static void Banished(Rehearsal r)
    {
        r.Town.Accounts.Open("Maren", Rehearsal.Password).IsBanned = true;
        r.Open().Knock().UntilNotice();
    }

    public static void StillAtWork(Rehearsal r)
    {
        LoginStates.Connecting(r);
        r.Settle().Hear(new Server.ConnectionStatusMessage { Status = 3 }).Pass(LoginDialogs.PatienceSeconds + 1, frameSeconds: 0.5);
    }

    public static void NoAnswer(Rehearsal r)
    {
        LoginStates.Connecting(r);
        r.Settle().Pass(LoginDialogs.PatienceSeconds, frameSeconds: 0.5);
    }

    public static void OutOfReach(Rehearsal r)
    {
        r.Open().Town.Backstage.Stop();
        r.Knock().UntilNotice();
    }

    static ScreenState State(string name, Action<Rehearsal> bring, Server.BaseMessage answer) => new($"Refusal/{name}", r =>
    {
        bring(r);
        r.Hear(answer);
    });
}
