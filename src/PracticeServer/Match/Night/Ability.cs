namespace Hollowmere.PracticeServer;

/// <summary>A night's effects, in the order in which they take hold.</summary>
enum Effect { Jail, Change, Block, Protect, Frame, Kill, Convert, Clean, Look }

/// <summary>Something done at night, and when.</summary>
/// <param name="IsUnseen">It is done from afar: it is no visit.</param>
/// <param name="GoesOnAlone">It happens even if its doer is kept busy, or is in jail.</param>
/// <param name="CallsOnBoth">The second target's house gets a visit too.</param>
sealed record Deed(
    Effect Effect, Action<Night, Visit> Do, bool IsUnseen = false, bool GoesOnAlone = false, bool CallsOnBoth = false);

/// <summary>What a role does at night.</summary>
/// <param name="Aim">Whom it may choose.</param>
/// <param name="Abroad">What it does to them.</param>
/// <param name="AtHome">What it does if it chooses itself.</param>
/// <param name="Always">What it does every night without being asked.</param>
/// <param name="Uses">How often it can do its deed at home or, having none there, its deed abroad.</param>
/// <param name="Second">Whom it must choose as well.</param>
sealed record Ability(Aim Aim, Deed? Abroad = null, Deed? AtHome = null, Deed? Always = null, int Uses = Seat.Uncounted,
    Aim? Second = null)
{
    /// <summary>What the actor would do to this target tonight; null if the choice is not theirs to make.</summary>
    public static Deed? DeedFor(Village village, Seat actor, Seat target)
    {
        var ability = actor.Ability;
        var actsFromTheGrave = actor.Is(RoleIds.Jester) || actor.Is(RoleIds.GuardianAngel);
        if (!(actor.IsAlive || actsFromTheGrave) || actor.Tonight.Jailor is not null || actor.Has(Mark.Guilt)) return null;
        if (actor.Can(RoleTag.DeferredAbilityUse) && village.Day == 1) return null;
        if (actor.Uses == 0 && ability.Counts(target == actor)) return null;
        if (target == actor && ability.AtHome is not null) return ability.AtHome;
        return ability.Aim(village, actor, target) ? ability.Abroad : null;
    }

    /// <summary>Whether the deed at home, or else the one abroad, is the one that costs a use.</summary>
    public bool Counts(bool isAtHome) => AtHome is null || isAtHome;
}

/// <summary>Somebody on their way to do a deed. Others can still turn them aside or send them home.</summary>
sealed class Visit(Seat actor, Deed deed, Seat target)
{
    public Seat Actor { get; } = actor;
    public Deed Deed { get; } = deed;

    /// <summary>The one whom they chose. A transporter can send them to another <see cref="Target"/>.</summary>
    public Seat Chosen { get; } = target;
    public Seat Target { get; set; } = target;
    public Seat? Second { get; set; }

    /// <summary>
    /// Whose mind is behind the visit: the actor's, or that of whoever raised them from the grave. They learn what it finds, and it spares
    /// their friends.
    /// </summary>
    public Seat Mind { get; init; } = actor;

    public bool IsAtHome { get; } = actor == target;
    public bool CostsAUse { get; init; }
    public bool IsOff { get; set; }

    /// <summary>
    /// Whether others can see the visit, which is settled before anybody looks or strikes. Nobody is seen at a prisoner's door.
    /// </summary>
    public bool IsSeen => !IsOff && !IsAtHome && !Deed.IsUnseen && !Actor.Tonight.IsBlocked && Target.Tonight.Jailor is null;
}
