namespace Hollowmere.PracticeServer;

/// <summary>Deeds that stand between somebody and their killer.</summary>
static class Protect
{
    public static readonly Deed Vest =
        new(Effect.Protect, (_, visit) => visit.Actor.Tonight.Shields.Add(new(DefenseType.Basic, Notice.VestHeld)));

    public static readonly Deed Heal = new(Effect.Protect, (night, visit) =>
    {
        visit.Target.Tonight.Shields.Add(new(DefenseType.Powerful, Notice.Healed, visit.Mind));
        if (night.Village.Poisonings.RemoveAll(poisoning => poisoning.Victim == visit.Target && poisoning.IsCurable) == 0) return;
        visit.Target.Tell(Notice.PoisonCured);
        visit.Mind.Tell(Notice.CuredPatient);
    });

    public static readonly Deed Guard = new(Effect.Protect, (night, visit) => visit.Target.Tonight.Guards.Enqueue(attacker =>
    {
        visit.Target.Tell(Notice.Guarded);
        visit.Mind.Tell(Notice.FoughtForWard);
        night.Strike(null, attacker, AttackType.Powerful, KillerIds.Bodyguard, Notice.MetAGuard);
        night.Strike(null, visit.Actor, AttackType.Powerful, KillerIds.DiedGuarding);
    }));

    public static readonly Deed Alert = new(Effect.Protect, (night, visit) =>
    {
        visit.Actor.Tonight.Shields.Add(new(DefenseType.Basic, Notice.AlertHeld));
        night.Then(Effect.Kill, () => night.CallersAt(visit.Actor).ForEach(caller =>
        {
            visit.Actor.Tell(Notice.ShotAVisitor);
            night.Strike(visit.Actor, caller, AttackType.Powerful, KillerIds.Veteran, Notice.ShotByVeteran);
        }));
    });

    public static readonly Deed Crusade = new(Effect.Protect, (night, visit) =>
    {
        visit.Target.Tonight.Shields.Add(new(DefenseType.Powerful, Notice.CrusaderHeld, visit.Mind));
        night.Then(Effect.Kill, () => Kill.OneCaller(night, visit, KillerIds.Crusader));
    });

    /// <summary>Shields the ward, cleanses them, and keeps them from the gallows for a day.</summary>
    public static readonly Deed Bless = new(Effect.Protect, IsUnseen: true, Do: (night, visit) =>
    {
        var ward = visit.Target;
        ward.Tonight.Shields.Add(new(DefenseType.Powerful, Notice.AngelHeld, visit.Mind));
        ward.Clear(Mark.Doused);
        ward.Set(Mark.Blessed);
        if (night.Village.Poisonings.RemoveAll(poisoning => poisoning.Victim == ward) > 0) ward.Tell(Notice.PoisonLifted);
        night.MorningNews.Add(new Server.GuardianAngelProtectionMessage { Position = ward.Position });
    });

    public static readonly Deed SetTrap = new(Effect.Protect, (_, visit) =>
        (visit.Mind.Kept.Trap, visit.Mind.Kept.TrappedHouse) = (TrapStatus.Set, visit.Target));

    public static readonly Deed TakeTrapDown = new(Effect.Protect, (_, visit) =>
    {
        if (visit.Actor.Kept.TrappedHouse is null) return;
        Rebuild(visit.Actor);
        visit.Actor.Tell(Notice.TrapTakenDown);
    });

    /// <summary>
    /// A trap takes a night to build. From the night after it is set, the first callers spring it: it names them and stops an attacker.
    /// </summary>
    public static readonly Deed TendTrap = new(Effect.Protect, (night, visit) =>
    {
        var trapper = visit.Actor;
        if (trapper.Kept.Trap == TrapStatus.Building) trapper.Kept.Trap = TrapStatus.Ready;
        if (trapper.Kept.TrappedHouse is not { } house) return;
        house.Tonight.Guards.Enqueue(attacker =>
        {
            house.Tell(Notice.TrapHeld);
            night.Strike(null, attacker, AttackType.Powerful, KillerIds.Trapper, Notice.CaughtInTrap);
        });
        night.Then(Effect.Look, () =>
        {
            var callers = night.CallersAt(house);
            callers.ForEach(caller => trapper.Tell(new Server.TrapperNightAbilityMessage { RoleId = caller.Role.Id }));
            if (callers.Count > 0 || !house.IsAlive) Rebuild(trapper);
        });
    });

    static void Rebuild(Seat trapper) => (trapper.Kept.Trap, trapper.Kept.TrappedHouse) = (TrapStatus.Building, null);
}
