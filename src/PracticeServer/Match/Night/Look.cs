/*
 * Supplies the night's investigating deeds, which Night runs when the turn of Effect.Look comes
 * and which answer visit.Mind rather than the actor. They read what the night has left so far:
 * frames, disguises, notices and fates on Tonight, and the list of visits in Night, so an answer
 * depends on what took effect before it. ForClues, Question and WhoCalls look through Seeming,
 * which puts a disguise in place of the seat; TrueRole, Follow and WhereEvilGoes do not.
 */
using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.PracticeServer;

/// <summary>Deeds that find something out.</summary>
static class Look
{
    /// <summary>How many visitors a night's report names at most.</summary>
    const int MostFaces = 4;

    /// <summary>
    /// A frame outranks a disguise: a framed target gives the Framer's clue, whoever it is
    /// disguised as.
    /// </summary>
    public static readonly Deed ForClues = new(Effect.Look, (night, visit) =>
        visit.Mind.Tell(visit.Target.Tonight.IsFramed ? night.Village.Rules.Roles[Framer].Clue : Seeming(visit.Target).Role.Clue));

    public static readonly Deed Question = new(Effect.Look, (night, visit) =>
    {
        var isSuspicious = visit.Target.Tonight.IsFramed || SeemsSuspicious(night.Village, Seeming(visit.Target));
        visit.Mind.Tell(isSuspicious ? Notice.Suspicious : Notice.Innocent);
    });

    public static readonly Deed TrueRole = new(Effect.Look, (_, visit) => visit.Mind.Tell(visit.Target.Role.TrueRole));

    public static readonly Deed WhoCalls = new(Effect.Look, (night, visit) =>
    {
        // A disguise as the host or the watcher would give itself away, and so would a face that is seen twice.
        var callers = night.CallersAt(visit.Target).Without(visit.Actor).Select(Seeming)
            .Except([visit.Target, visit.Actor, visit.Mind]).Positions();
        // Counted after the removals above, so a lone caller disguised as the host also leads to
        // this notice.
        if (callers.Count == 0) visit.Mind.Tell(Notice.NobodyCame);
        foreach (var position in callers.Order().Take(MostFaces))
            visit.Mind.Tell(new Server.LookoutNightAbilityMessage { Position = position });
        // With six callers the mind gets the four lowest positions, then a single Anonymous: there
        // were more, but not how many.
        if (callers.Count > MostFaces) visit.Mind.Tell(new Server.LookoutNightAbilityMessage { Position = GameState.Anonymous });
    });

    public static readonly Deed Follow = new(Effect.Look, (night, visit) =>
    {
        // Night.Send lists a deed that calls on both its targets as two visits, so both houses
        // turn up here.
        var houses = night.Visits.Where(errand => errand.IsSeen && errand.Actor == visit.Target).Select(errand => errand.Target)
            .Positions();
        if (houses.Count == 0) visit.Mind.Tell(Notice.CalledOnNobody);
        foreach (var position in houses) visit.Mind.Tell(new Server.TrackerNightAbilityMessage { Position = position });
    });

    public static readonly Deed Eavesdrop = new(Effect.Look, (_, visit) =>
    {
        var (notices, fate) = (visit.Target.Tonight.Notices, visit.Target.Tonight.Fate);
        // Sounds are merged before the filter, so Overheard is asked about the merged notice.
        // Killed is dropped here and added once from the fate, because a victim struck twice can
        // have been told it twice, or told another last thought instead.
        var heard = notices.Select(ThroughTheDoor).Where(Notices.Overheard.Contains).Where(notice => notice != Notice.Killed).ToList();
        if (fate?.Causes.Exists(cause => cause != KillerIds.LeftTown) == true) heard.Add(Notice.Killed);
        visit.Mind.Tell(new Server.SpyNightInfoMessage
        {
            SpyMessageIds = [.. heard.DefaultIfEmpty(Notice.QuietNight).Select(notice => (int)notice)],
        });
    });

    public static readonly Deed WhereEvilGoes = new(Effect.Look, (night, visit) =>
    {
        // The pattern takes in both sides, so IsSeen is required of Vethra's calls as well.
        var calls = night.Visits.Where(call => call.IsSeen && Sides.Of(call.Actor.Role) is Side.Mafia or Side.Vethra);
        foreach (var call in calls.OrderBy(call => call.Target.Position))
            visit.Mind.Tell(new Server.SpyNightAbilityMessage
            {
                Type = call.Actor.Side == Side.Mafia ? 1 : 2, Position = call.Target.Position,
            });
    });

    /// <summary>
    /// Names three of the living in odd nights, at least one of them evil, and two in even nights, at least one of them good.
    /// </summary>
    public static readonly Deed Vision = new(Effect.Look, (night, visit) =>
    {
        var (random, isOdd) = (night.Village.Random, night.Village.Day % 2 == 1);
        var others = random.Shuffled(night.Village.Living.Without(visit.Actor).Where(seat => seat.Tonight.Fate is null));
        var count = isOdd ? 3 : 2;
        // The list is shuffled, so the first match is a random one. In even nights only Side.Town
        // counts as good.
        if (others.Count < count || others.Find(seat => isOdd ? seat.Side.IsEvil() : seat.Side == Side.Town) is not { } sure)
        {
            visit.Mind.Tell(Notice.NoVision);
            return;
        }
        // On day 3, two random others join one evil seat. Sorting by position keeps the guaranteed
        // one from always standing last.
        var seen = others.Without(sure).Take(count - 1).Append(sure).OrderBy(seat => seat.Position);
        visit.Mind.Tell(new Server.PsychicNightAbilityMessage { Type = isOdd ? 1 : 2, Positions = seen.Positions() });
    });

    /// <summary>The notice that a spy overhears: some sound alike from outside.</summary>
    static Notice ThroughTheDoor(Notice notice) => notice switch
    {
        Notice.AlertHeld => Notice.VestHeld,
        Notice.BarrierBroke => Notice.AttackShruggedOff,
        Notice.PoisonedBeyondCure => Notice.Poisoned,
        Notice.PoisonLifted => Notice.PoisonCured,
        _ => notice,
    };

    static Seat Seeming(Seat seat) => seat.Tonight.Disguise ?? seat;

    /// <summary>
    /// Judges the role that is seen: the Godfather, the holder of the Book and a werewolf without a
    /// full moon pass as innocent.
    /// </summary>
    static bool SeemsSuspicious(Village village, Seat seen) => Sides.Of(seen.Role) switch
    {
        Side.Mafia => !seen.Is(Godfather),
        Side.Vethra => !seen.Has(Mark.Book),
        Side.Werewolf => village.IsFullMoon,
        Side.SerialKiller => true,
        _ => false,
    };
}
