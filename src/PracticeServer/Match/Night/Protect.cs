namespace Hollowmere.PracticeServer;

/// <summary>Deeds that stand between somebody and their killer.</summary>
static class Protect
{
    public static readonly Deed Vest =
        new(Effect.Protect, (_, visit) => visit.Actor.Tonight.Shields.Add(new(DefenseType.Basic, Notice.VestHeld)));

    public static readonly Deed Cure = new(Effect.Protect, (night, visit) =>
    {
        visit.Target.Tonight.Shields.Add(new(DefenseType.Powerful, visit.IsAtHome ? Notice.VestHeld : Notice.Healed, visit.Mind));
        if (night.Village.Poisonings.RemoveAll(poisoning => poisoning.Victim == visit.Target && poisoning.IsCurable) == 0) return;
        visit.Target.Tell(Notice.PoisonCured);
        if (visit.Mind != visit.Target) visit.Mind.Tell(Notice.CuredPatient);
    });

    /// <summary>A doctor cannot heal a revealed mayor, even if somebody makes him choose one.</summary>
    public static readonly Deed Heal = new(Effect.Protect, (night, visit) =>
    {
        if (!visit.Target.Has(Mark.Revealed)) Cure.Do(night, visit);
    });

    public static readonly Deed Guard = new(Effect.Protect, (night, visit) => visit.Target.Tonight.Guards.Enqueue(attack =>
    {
        visit.Target.Tell(Notice.Guarded);
        if (visit.Mind != visit.Target) visit.Mind.Tell(Notice.FoughtForWard);
        night.StrikeBack(attack, KillerIds.Bodyguard, Notice.MetAGuard);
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

    /// <summary>
    /// Sets the trap at the house that was chosen, even if a transporter has sent the trapper to another: the client marks the one that was
    /// chosen.
    /// </summary>
    public static readonly Deed SetTrap = new(Effect.Protect, (_, visit) =>
        (visit.Actor.Memory.Trap, visit.Actor.Memory.TrappedHouse) = (TrapStatus.Set, visit.Chosen));

    public static readonly Deed TakeTrapDown = new(Effect.Protect, (_, visit) =>
    {
        if (visit.Actor.Memory.TrappedHouse is null) return;
        LoseTrap(visit.Actor);
        visit.Actor.Tell(Notice.TrapTakenDown);
    });

    public static readonly Deed BuildTrap = new(Effect.Protect, (_, visit) =>
    {
        if (visit.Actor.Memory.Trap == TrapStatus.Building) visit.Actor.Memory.Trap = TrapStatus.Ready;
    });

    /// <summary>
    /// A trap stands by itself, whatever has become of its trapper. The first callers spring it: it names them and stops one attacker.
    /// </summary>
    public static void GuardWithTrap(Night night, Seat trapper)
    {
        if (trapper.Memory.TrappedHouse is not { IsAlive: true } house) return;
        var caught = new List<Seat>();
        house.Tonight.Guards.Enqueue(attack =>
        {
            caught.Add(attack.Actor);
            house.Tell(Notice.TrapHeld);
            night.StrikeBack(attack, KillerIds.Trapper, Notice.CaughtInTrap);
        });
        night.Then(Effect.Look, () =>
        {
            caught.AddRange(night.CallersAt(house).Without(trapper));
            foreach (var caller in caught.Distinct()) trapper.Tell(new Server.TrapperNightAbilityMessage { RoleId = caller.Role.Id });
            if (caught.Count > 0) LoseTrap(trapper);
            // The client of a trapper who was told, rightly or not, that somebody interfered shows no trap, so the trap comes back.
            else if (night.ErrandsOf(trapper).Any(errand => errand.Deed == SetTrap) && trapper.Tonight.Notices.Exists(IsAnotherWill))
                (trapper.Memory.Trap, trapper.Memory.TrappedHouse) = (TrapStatus.Ready, null);
        });
    }

    static bool IsAnotherWill(Notice notice) => notice is Notice.Blocked or Notice.Controlled or Notice.ControlledByVethra;

    /// <summary>Takes the trap away. The next one takes a night to build.</summary>
    public static void LoseTrap(Seat trapper) => (trapper.Memory.Trap, trapper.Memory.TrappedHouse) = (TrapStatus.Building, null);
}
