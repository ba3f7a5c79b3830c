namespace Hollowmere.Gallery;

public static class PaperStates
{
    public static void LastWill(Rehearsal r) => r.Seat().FirstDay().Click("LastWillButton").Settle()
        .Type("Night 1: Lene. Gatekeeper, Forger or Fool.").Press(Key.Enter).Type("The cat may have my spoon.");

    public static void Warrant(Rehearsal r) => r.Seat(RoleIds.Jailor).FirstDay().Click("DeathNoteButton").Settle();
}
