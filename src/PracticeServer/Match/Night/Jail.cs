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
        if (IsAttack(visit) && !visit.Target.Tonight.Notices.Contains(Notice.SafeInJail)) visit.Target.Tell(Notice.SafeInJail);
        return true;
    }

    /// <summary>Whether the caller means harm to the prisoner, and not only to look in, or to lie in wait for others.</summary>
    static bool IsAttack(Visit visit) => visit.Deed switch
    {
        var deed when deed == Kill.Ambush => false,
        var deed when deed == Kill.Stake => visit.Target.Is(RoleIds.Vampire),
        var deed when deed == Kill.GiveOrder => true,
        var deed when deed == Change.Potion => visit.Actor.Tonight.Potion == PotionMasterPotionType.Attack,
        var deed when deed == Change.Control || deed == Frame.Hex => visit.Actor.Has(Mark.Book),
        var deed => deed.Effect == Effect.Kill,
    };
}
