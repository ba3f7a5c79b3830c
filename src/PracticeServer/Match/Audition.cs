namespace Hollowmere.PracticeServer;

/// <summary>What a seat has chosen, as the town knows it. Targets are positions.</summary>
public sealed record Plans(
    int? Target = null, int? Second = null, int? DayTarget = null, bool IsRevealed = false, bool IsCautious = false,
    PotionMasterPotionType Potion = default, Notice? Illusion = null, int DuelMove = 1, (int RoleId, string Will)? Forgery = null);

/// <summary>
/// Takes a running match over, so that one player can try role after role in it. The hours change only when told to. Everybody else is a
/// harmless townsperson, and one of them is dead.
/// </summary>
public sealed class Audition
{
    /// <summary>A night with a full moon, by which the Vethra have their book: every night ability works.</summary>
    const int BusiestNight = 4;

    readonly Village village;
    readonly Seat player;

    public Audition(Match match, string accountName)
    {
        match.Hold();
        village = match.Village;
        player = village.Seats.First(seat => seat.AccountName == accountName);
        foreach (var other in village.Seats.Without(player)) other.Become(village.Rules.Roles[RoleIds.Sheriff]);
        village.Day = BusiestNight;
        Kill(village.Seats[Grave]);
    }

    public int Seat => player.Position;
    public int Neighbour => Along(1);
    public int Stranger => Along(2);
    public int Grave => Along(3);

    public Plans Plans => new(
        player.Tonight.Target?.Position, player.Tonight.Second?.Position, player.DayTarget?.Position, player.Has(Mark.Revealed),
        player.Tonight.IsCautious, player.Tonight.Potion, player.Tonight.Illusion, player.Tonight.DuelMove, player.Tonight.Forgery);

    /// <summary>A new day, on which the player has this role and all that it needs. The neighbour is its goal or its juror.</summary>
    public void Cast(int roleId, bool isDead = false)
    {
        player.Become(village.Rules.Roles[roleId]);
        player.Tonight = new();
        player.Memory.Trap = TrapStatus.Ready;
        player.Goal = roleId is RoleIds.GuardianAngel or RoleIds.Executioner ? village.Seats[Neighbour] : null;
        player.Clear(Mark.Book);
        player.Tell(new Server.RoleAndPositionMessage { RoleId = roleId, Position = Seat, TargetPosition = player.Goal?.Position });
        if (player.Uses != PracticeServer.Seat.Uncounted) player.SetUses(player.Uses);
        BeginDay();
        if (isDead && player.IsAlive) Kill(player);
        if (!isDead || roleId != RoleIds.Jester) return;
        player.Memory.Hauntable.Add(village.Seats[Neighbour]);
        player.Tell(new Server.JesterCompletedGoalMessage { NonInnocentPositions = [Neighbour] });
    }

    public void SetTrap() => (player.Memory.Trap, player.Memory.TrappedHouse) = (TrapStatus.Set, village.Seats[Neighbour]);

    public void BeginNight()
    {
        village.Enter(Phase.NightTransition, new Server.StartNightTransitionMessage());
        new NightPhase(village).Begin();
    }

    /// <summary>The night's deeds are done. Its news can be read until the day begins.</summary>
    public void EndNight() => new NightPhase(village).End(new(village));

    public void BeginDay()
    {
        village.Enter(Phase.DayTransition, new Server.StartDayTransitionMessage());
        village.Enter(Phase.Day, new Server.StartDayMessage());
        village.Enter(Phase.Discussion, new Server.StartDiscussionMessage());
    }

    int Along(int seats) => (Seat + seats) % village.Seats.Count;

    void Kill(Seat seat)
    {
        DeathReport.Die(village, seat, new() { Causes = { KillerIds.Mafia } });
        DeathReport.FindBody(village, seat);
    }
}
