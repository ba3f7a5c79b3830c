/*
 * Opens the papers of a match, the last will and the death note, and writes in the will by day and
 * after death.
 */
namespace Hollowmere.Gallery;

[BothLayouts]
public static class PaperStates
{
    public static void LastWill(Rehearsal r) => r.Seat().FirstDay().Click("LastWillButton").Settle()
        .Click("Input").Type("Night 1: Lene. Gatekeeper, Forger or Fool.").Press(Key.Enter).Type("The cat may have my spoon.");

    /// <summary>
    /// The will is opened again after sealing, to show it as it then stands.
    /// </summary>
    public static void LateWill(Rehearsal r) => r.Seat().Night().Hear(new Server.UserDiedMessage()).Pass(12, frameSeconds: 0.5)
        .Click("LastWillButton").Settle().Type("Input", "It was Korbin.").Click("SealButton").Settle().Click("LastWillButton").Settle();

    public static void Warrant(Rehearsal r) => r.Seat(RoleIds.Jailor).FirstDay().Click("DeathNoteButton").Settle();
}
