namespace Hollowmere.PracticeServer;

/// <summary>
/// Deeds that alter who does what to whom. What a deed is about puts it in this class; when it happens, its <see cref="Effect"/> says.
/// </summary>
static class Change
{
    const int NightsToBrew = 3;

    public static readonly Deed Swap = new(Effect.Change, CallsOnBoth: true, Do: (night, visit) => night.Then(Effect.Change, () =>
    {
        var (one, other) = (visit.Target, visit.Second!);
        if (one == other) return;
        if (other.Tonight.Jailor is not null)
        {
            visit.Mind.Tell(Notice.TargetInJail);
            return;
        }
        foreach (var errand in night.Visits.Where(errand => errand.Deed.Effect > Effect.Change && errand.IsSeen))
            errand.Target = errand.Target == one ? other : errand.Target == other ? one : errand.Target;
        one.Tell(Notice.Swapped);
        other.Tell(Notice.Swapped);
    }));

    public static readonly Deed Control = new(Effect.Change, (night, visit) =>
    {
        var (puppet, victim) = (visit.Target, visit.Second!);
        Look.TrueRole.Do(night, visit);
        if (visit.Actor.Has(Mark.Book)) night.Also(Kill.Drain, visit);
        // Whether the puppet can act at all is tried on the one who controls it. If so, it can be sent to anybody.
        if (puppet.Ability is not { Abroad: { IsUnseen: false } deed, Second: null }
            || Ability.DeedFor(night.Village, puppet, visit.Actor) is null)
        {
            puppet.Tell(Notice.ControlShruggedOff);
            visit.Mind.Tell(Notice.TargetUnmoved);
            return;
        }
        puppet.Tell(visit.Actor.Is(RoleIds.Witch) ? Notice.Controlled : Notice.ControlledByVethra);
        puppet.Tonight.IsControlled = true;
        foreach (var errand in night.ErrandsOf(puppet)) errand.IsOff = true;
        night.Send(new(puppet, deed, victim) { CostsAUse = puppet.Ability.Counts(isAtHome: false) });
    });

    /// <summary>A corpse does its old work once more, then rots. With the book, a necromancer who chooses herself sends a ghoul.</summary>
    public static readonly Deed Raise = new(Effect.Change, IsUnseen: true, Do: (night, visit) =>
    {
        var (corpse, victim) = (visit.Target, visit.Second!);
        if (corpse == victim)
        {
            visit.Mind.Tell(Notice.CorpseStayed);
            return;
        }
        if (corpse == visit.Actor)
        {
            night.Send(new(corpse, Kill.Ghoul, victim));
            return;
        }
        corpse.Set(Mark.Rotten);
        night.Village.Seats.Where(seat => seat.Ability.Abroad == visit.Deed)
            .Tell(new Server.GhoulRottedMessage { Position = corpse.Position });
        if (corpse.Ability is { Abroad: { IsUnseen: false, Effect: not (Effect.Change or Effect.Convert) } deed, Second: null })
            night.Send(new(corpse, deed, victim) { Mind = visit.Actor });
        else
            visit.Mind.Tell(Notice.TargetUnmoved);
    });

    /// <summary>The potion master's visit becomes a healing, a killing or a revealing one.</summary>
    public static readonly Deed Potion = new(Effect.Protect, (night, visit) =>
    {
        var (brewer, potion) = (visit.Actor, visit.Actor.Tonight.Potion);
        if (potion == PotionMasterPotionType.None || NightsUntil(potion, brewer, night.Village) > 0) return;
        brewer.Memory.PotionReady[potion] = night.Village.Day + NightsToBrew;
        night.Also(potion switch
        {
            PotionMasterPotionType.Heal => Protect.Cure,
            PotionMasterPotionType.Attack => Kill.Vitriol,
            _ => Look.TrueRole,
        }, visit);
    });

    public static int NightsUntil(PotionMasterPotionType potion, Seat brewer, Village village) =>
        brewer.Has(Mark.Book) ? 0 : Math.Max(0, brewer.Memory.PotionReady.GetValueOrDefault(potion) - village.Day);
}
