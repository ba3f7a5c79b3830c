global using Phase = Hollowmere.Core.GameState.Phase;

namespace Hollowmere.PracticeServer;

/// <summary>The state of one match, which all its parts share: who sits where, and what hour it is.</summary>
sealed class Village(MatchSetup setup, IReadOnlyList<Seat> seats, Clock clock, Random random)
{
    public MatchSetup Setup => setup;
    public GameRules Rules => setup.Rules;
    public IReadOnlyList<Seat> Seats => seats;
    public Clock Clock => clock;
    public Random Random => random;

    /// <summary>Every role that the role list can come to.</summary>
    public HashSet<int> PossibleRoles { get; } = [.. Dealer.SlotsOf(setup).SelectMany(choices => choices).Select(role => role.Id)];

    public Phase Phase { get; private set; } = Phase.PickNames;
    public double PhaseEndsAt { get; set; }
    public double SecondsLeft => PhaseEndsAt - clock.Time;
    public Signal OnPhase { get; } = new(clock.Guard);

    /// <summary>A night has the number of the day before it.</summary>
    public int Day { get; set; } = 1;

    public int LastDayWithDeath { get; set; } = 1;
    public int QuietDays => Day - LastDayWithDeath;
    public int LastNightWithBite { get; set; } = -1;
    public List<Poisoning> Poisonings { get; } = [];
    public Seat? YoungestVampire { get; set; }
    public Seat? GuestOfHonour { get; set; }
    public Seat? OnTrial { get; set; }

    /// <summary>Set once the results are on screen: from then on everybody talks with everybody.</summary>
    public bool IsAfterGame { get; set; }

    /// <summary>Set when the night's deeds are done and only their news is still being read.</summary>
    public bool IsNightOver { get; set; }

    public bool IsFullMoon => Day % 2 == 0 || Day > 4;
    public bool IsDaylight => Phase is Phase.FirstDay or >= Phase.Discussion and <= Phase.LastWords;

    /// <summary>Whether what they say now is for their league alone.</summary>
    public bool IsPlotting(Seat speaker) =>
        Phase == Phase.Night && speaker is { IsAlive: true, Tonight.Jailor: null } && speaker.Side.IsLeague();

    /// <summary>
    /// The role on their gravestone, which is all that anybody can go by; a forger may have written it. Null if there is none.
    /// </summary>
    public Role? RoleOnTheStone(Seat seat) =>
        seat.Death is { IsConcealed: false } death ? Rules.Roles[death.ShownRole ?? seat.Role.Id] : null;

    /// <summary>
    /// The side that the town learns of with a death: a turncoat's is told, too. Null for the living, and where no role is shown.
    /// </summary>
    public Side? SideOnTheStone(Seat seat) => seat.Death is null ? null
        : seat.TraitorTo ?? (RoleOnTheStone(seat) is { } role ? Sides.Of(role) : null);

    public IEnumerable<Seat> Living => seats.Where(seat => seat.IsAlive);

    public IEnumerable<Seat> LivingOf(Side side) => Living.Where(seat => seat.Side == side);

    public IEnumerable<Seat> LivingAs(int roleId) => Living.Where(seat => seat.Is(roleId));

    public IEnumerable<Seat> LeagueOf(Seat seat) => Living.Where(seat.IsInLeagueWith);

    /// <summary>Everybody of that side, the dead included: they go on following their own.</summary>
    public IEnumerable<Seat> AllOf(Side side) => seats.Where(seat => seat.Side == side);

    public Seat? At(int position) => seats.ElementAtOrDefault(position);

    public int Seconds(string timing) => setup.Mode.TimingProfile.GetValueOrDefault(timing);

    /// <summary>Does the deed for each seat. If it fails for one, that is reported, and the others still have their turn.</summary>
    public void Each(IEnumerable<Seat> those, Action<Seat> deed)
    {
        foreach (var seat in those.ToList()) clock.Guard(() => deed(seat));
    }

    public Wait Pause(string timing)
    {
        PhaseEndsAt = clock.Time + Seconds(timing);
        return Wait.Seconds(Seconds(timing));
    }

    public void Enter(Phase phase, Server.BaseMessage? announcement = null)
    {
        Phase = phase;
        if (announcement is not null) seats.Tell(announcement);
        OnPhase.Raise();
    }
}

sealed record Poisoning(Seat Poisoner, Seat Victim, bool IsCurable);

static class SeatLists
{
    public static void Tell(this IEnumerable<Seat> seats, Server.BaseMessage message)
    {
        foreach (var seat in seats) seat.Tell(message);
    }

    public static IEnumerable<Seat> Without(this IEnumerable<Seat> seats, Seat? one) => seats.Where(seat => seat != one);

    public static List<int> Positions(this IEnumerable<Seat> seats) => [.. seats.Select(seat => seat.Position)];
}
