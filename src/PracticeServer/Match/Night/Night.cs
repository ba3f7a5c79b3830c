namespace Hollowmere.PracticeServer;

/// <summary>Works out one night: gathers everybody's visits, then lets them take effect in the order of <see cref="Effect"/>.</summary>
sealed class Night(Village village)
{
    readonly PriorityQueue<Action, (Effect, int)> agenda = new();
    readonly Dictionary<Seat, Action> roleChanges = [];
    int entries;

    public Village Village => village;
    public List<Visit> Visits { get; } = [];

    /// <summary>What the whole town learns at sunrise.</summary>
    public List<Server.BaseMessage> MorningNews { get; } = [];

    /// <returns>Those who have died.</returns>
    public List<Seat> Resolve()
    {
        village.Each(village.Seats, Plan);
        Then(Effect.Protect, () => Conversion.AgreeOnABite(this));
        Then(Effect.Kill, () => Kill.OldDebts(this));
        Then(Effect.Convert, () => ModeExtras.BreakHearts(village));
        while (agenda.TryDequeue(out var step, out _)) village.Clock.Guard(step);
        village.Each(roleChanges.Keys.Where(seat => seat.Tonight.Fate is null), seat => roleChanges[seat]());
        return [.. village.Living.Where(seat => seat.Tonight.Fate is not null)];
    }

    /// <summary>Takes the step when that effect's turn comes, after all that is already waiting for it.</summary>
    public void Then(Effect effect, Action step) => agenda.Enqueue(step, (effect, entries++));

    /// <summary>Gives the seat a new role when the night is over, if it lives. Of several changes in one night the last counts.</summary>
    public void ChangeRoleAtDawn(Seat seat, Action change) => roleChanges[seat] = change;

    public void Send(Visit visit)
    {
        Visits.Add(visit);
        if (visit.Deed.CallsOnBoth) Visits.Add(new(visit.Actor, visit.Deed, visit.Second!));
        Then(visit.Deed.Effect, () => Perform(visit));
    }

    /// <summary>The same visit does a further deed, when that deed's time comes.</summary>
    public void Also(Deed deed, Visit visit) => Then(deed.Effect, () => deed.Do(this, visit));

    public List<Seat> CallersAt(Seat house) =>
        [.. Visits.Where(visit => visit.IsSeen && visit.Target == house && visit.Actor != house).Select(visit => visit.Actor).Distinct()];

    public IEnumerable<Visit> ErrandsOf(Seat actor) => Visits.Where(visit => visit.Actor == actor && visit.Deed != actor.Ability.Always);

    /// <summary>An attack on the visit's target, which a guard at the door can stop.</summary>
    public bool Assault(Visit visit, AttackType power, int cause, Notice lastThought = Notice.Killed)
    {
        if (visit.Target.Tonight.Guards.TryDequeue(out var guard))
        {
            TellHealers(visit.Target);
            guard(visit);
        }
        else if (Strike(visit.Actor, visit.Target, power, cause, lastThought)) return true;
        else visit.Mind.Tell(Notice.TargetTooStrong);
        return false;
    }

    /// <summary>What guards a door strikes down an attacker there. Whoever attacks from afar sits safely at home.</summary>
    public void StrikeBack(Visit attack, int cause, Notice lastThought)
    {
        if (!attack.Deed.IsUnseen) Strike(null, attack.Actor, AttackType.Powerful, cause, lastThought);
    }

    /// <summary>Kills if the attack is stronger than the victim's own defence and every shield.</summary>
    public bool Strike(Seat? attacker, Seat victim, AttackType power, int cause, Notice lastThought = Notice.Killed)
    {
        if (!victim.IsAlive) return false;
        TellHealers(victim);
        if (victim.Tonight.Shields.Find(shield => (int)shield.Strength >= (int)power) is { } held) victim.Tell(held.Held);
        else if ((int)victim.Defense >= (int)power) ShrugOff(victim);
        else Fell(victim, cause, lastThought, attacker);
        return victim.Tonight.Fate?.Causes.Contains(cause) == true;
    }

    /// <summary>Kills the victim at dawn, whatever protects it.</summary>
    public static void Fell(Seat victim, int cause, Notice? lastThought = null, Seat? killer = null)
    {
        var fate = victim.Tonight.Fate ??= new() { Killer = killer, KillersRole = killer?.Role };
        if (!fate.Causes.Contains(cause)) fate.Causes.Add(cause);
        if (lastThought is { } notice) victim.Tell(notice);
    }

    /// <summary>Whoever looks after themselves is told enough as the victim.</summary>
    public static void TellHealers(Seat patient)
    {
        foreach (var shield in patient.Tonight.Shields)
            if (shield.Giver != patient) shield.Giver?.Tell(Notice.PatientAttacked);
    }

    static void ShrugOff(Seat victim)
    {
        victim.Tell(victim.Is(RoleIds.Witch) ? Notice.BarrierBroke : Notice.AttackShruggedOff);
        if (victim.Is(RoleIds.Witch)) victim.Defense = DefenseType.None;
    }

    void Plan(Seat seat)
    {
        var (ability, tonight) = (seat.Ability, seat.Tonight);
        if (seat.Is(RoleIds.Trapper)) Then(Effect.Frame, () => Protect.GuardWithTrap(this, seat));
        // A hanged jester haunts somebody even after going home.
        if (seat.Presence == Presence.Gone && !seat.Is(RoleIds.Jester)) return;
        if (tonight.Jailor is not null) Then(Effect.Jail, () => Jail.LockUp(seat));
        if (seat.IsAlive && ability.Always is { } always) Send(new(seat, always, seat));
        if ((tonight.Target ?? UnaskedTarget(seat)) is not { } target || Ability.DeedFor(village, seat, target) is not { } deed) return;
        // A choice that was never completed does not count.
        if ((ability.Second is not null && tonight.Second is null) || (seat.Is(RoleIds.Forger) && tonight.Forgery is null)) return;
        Send(new(seat, deed, target) { Second = tonight.Second, CostsAUse = ability.Counts(target == seat) });
    }

    /// <summary>A jester haunts somebody in any case; a beast that stays home falls on its callers.</summary>
    Seat? UnaskedTarget(Seat seat) => seat.Role.Id switch
    {
        RoleIds.Jester => village.Random.OneOf(seat.Memory.Hauntable.Where(juror => juror.IsAlive)),
        RoleIds.Werewolf or RoleIds.Pestilence => seat,
        _ => null,
    };

    void Perform(Visit visit)
    {
        if (visit.IsOff || (!visit.Deed.GoesOnAlone && (visit.Actor.Tonight.IsBlocked || Jail.KeepsOut(visit)))) return;
        if (visit.CostsAUse) visit.Actor.SpendUse();
        visit.Deed.Do(this, visit);
    }
}
