namespace Hollowmere.PracticeServer;

/// <summary>Whether one seat may choose another tonight.</summary>
delegate bool Aim(Village village, Seat actor, Seat target);

static class Aims
{
    public static readonly Aim Nobody = (_, _, _) => false;
    public static readonly Aim Anyone = (_, _, target) => target.IsAlive;
    public static readonly Aim Other = (_, actor, target) => target.IsAlive && target != actor;
    public static readonly Aim Ally = (_, actor, target) => target.IsAlive && actor.IsInLeagueWith(target);

    /// <summary>Anybody else who is not of the actor's league. Its traitor may be chosen, because the client allows that too.</summary>
    public static readonly Aim Outsider = (village, actor, target) =>
        Other(village, actor, target) && !(actor.IsInLeagueWith(target) && target.TraitorTo is null);

    public static readonly Aim AnyoneOrTheCorpse = (_, actor, target) => target.IsAlive || target == actor.Tonight.Target;
    public static readonly Aim OutsiderWithBook = (village, actor, target) => actor.Has(Mark.Book) && Outsider(village, actor, target);
    public static readonly Aim Patient = (village, actor, target) => Other(village, actor, target) && !target.Has(Mark.Revealed);
    public static readonly Aim Prisoner = (village, actor, target) => target.Tonight.Jailor == actor && village.Day > 1;
    public static readonly Aim Ward = (_, actor, target) => target.IsAlive && target == actor.Goal;
    public static readonly Aim Juror = (_, actor, target) => target.IsAlive && actor.Memory.Hauntable.Contains(target);
    public static readonly Aim Trappable =
        (village, actor, target) => actor.Memory.Trap == TrapStatus.Ready && Other(village, actor, target);
    public static readonly Aim Bitable = (village, actor, target) => Conversion.CanBite(village) && Outsider(village, actor, target);
    public static readonly Aim OtherAtFullMoon = (village, actor, target) => village.IsFullMoon && Other(village, actor, target);
    public static readonly Aim OtherOnceBlooded =
        (village, actor, target) => (village.IsFullMoon || actor.Kills > 0) && Other(village, actor, target);

    public static readonly Aim Rememberable =
        (village, _, target) => village.RoleOnTheStone(target)?.Tags.IsSet(RoleTag.Forgettable) == false;
    public static readonly Aim TownCorpse =
        (village, _, target) => IsRaisable(village, target) && village.RoleOnTheStone(target)!.Faction == Factions.Town;
    public static readonly Aim CorpseOrGhoul =
        (village, actor, target) => target == actor ? actor.Has(Mark.Book) : IsRaisable(village, target);

    static bool IsRaisable(Village village, Seat seat) =>
        !seat.Has(Mark.Rotten) && village.RoleOnTheStone(seat)?.Tags.IsSet(RoleTag.RestfulDead) == false;
}
