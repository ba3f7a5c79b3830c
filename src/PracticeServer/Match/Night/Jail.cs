namespace Hollowmere.PracticeServer;

/// <summary>A prisoner does nothing, and only the jailor and the unseen reach them.</summary>
static class Jail
{
    public static void Arrest(Village village, Seat jailor, Seat prisoner)
    {
        prisoner.Tonight.Jailor = jailor;
        prisoner.Tell(new Server.BeingJailedMessage());
        village.LeagueOf(prisoner).Without(prisoner).Tell(new Server.MafiaWasJailedMessage { Position = prisoner.Position });
        jailor.Tell(new Server.JailedTargetMessage
        {
            Position = prisoner.Position, HasExecutionsRemaining = jailor.Uses > 0, HasKilledTown = jailor.Memory.HasExecutedTown,
        });
    }

    public static void LockUp(Seat prisoner)
    {
        prisoner.Tonight.IsBlocked = true;
        prisoner.Tonight.Shields.Add(new(DefenseType.Powerful, Notice.SafeInJail));
    }

    public static bool KeepsOut(Visit visit)
    {
        if (visit.Target.Tonight.Jailor is null || visit.Deed.IsUnseen) return false;
        visit.IsOff = true;
        visit.Mind.Tell(Notice.TargetInJail);
        if (visit.Deed.Effect == Effect.Kill) visit.Target.Tell(Notice.SafeInJail);
        return true;
    }
}
