namespace Hollowmere.PracticeServer;

/// <summary>
/// The state that all parts of one bot share: who it is, what it knows, and whom it likes. Of other seats it looks only at what the town
/// can see, and at its own league.
/// </summary>
sealed class BotMind
{
    public BotMind(Seat seat, Village village, BotSpeech speech, RoomOnTheList room, Action<Client.BaseMessage> act)
    {
        (Seat, Village, Speech, Act) = (seat, village, speech, act);
        Suspicions = new(village, seat, room);
        Findings = new(village, seat, Suspicions);
        Story = new(seat, village, Suspicions, Findings, speech, act);
    }

    public Seat Seat { get; }
    public Village Village { get; }
    public BotSpeech Speech { get; }

    /// <summary>Does what a client would send a message for.</summary>
    public Action<Client.BaseMessage> Act { get; }

    public Suspicions Suspicions { get; }
    public BotFindings Findings { get; }
    public BotStory Story { get; }
    public Random Random => Village.Random;

    /// <summary>Those whom the town has pardoned today, or this bot has spoken up for.</summary>
    public HashSet<Seat> Spared { get; } = [];

    public IEnumerable<Seat> Strangers => Village.Living.Where(other => other != Seat && !IsFriend(other));

    /// <summary>Those against whom it may speak without contradicting itself.</summary>
    public IEnumerable<Seat> Suspects => Strangers.Where(other => !Spared.Contains(other) && !SmellsAFool(other));

    public bool IsFriend(Seat other) => Seat.IsInLeagueWith(other) || other == Seat.Lover || IsOurGuest(other)
        || (Seat.Is(RoleIds.GuardianAngel) && other == Seat.Goal);

    public bool IsOurGuest(Seat other) => other == Village.GuestOfHonour && Seat.Side == Side.Town;

    public bool SmellsAFool(Seat other) => Seat.Side == Side.Town && Suspicions.SmellsAFool(other);

    /// <summary>How much it wants somebody hanged: a townsperson those it suspects, any other whoever is in its way.</summary>
    public double Grudge(Seat other) => IsFriend(other) ? -10
        : Suspicions[other] + (Seat.Is(RoleIds.Executioner) && other == Seat.Goal ? 4 : other == Seat.Rival ? 0.8 : 0);

    /// <summary>What speaks against somebody, if nobody has said it yet, and it is not about this bot as well.</summary>
    public Remark? Reason(Seat suspect) => Suspicions.ReasonAgainst(suspect) is { } reason && Speech.IsNew(reason)
        && !(Story.HasClaimed && reason.Disputed == Story.Role) && reason.What != BotSpeech.CallName(Seat) ? reason : null;

    /// <summary>Accuses somebody. A bot that as good as knows it says so; any other speaks of a hunch.</summary>
    public Remark Accusing(Seat suspect) => new(Grudge(suspect) > 2 ? "sure" : "hunch", suspect, Gist.Suspicion);

    /// <summary>
    /// Whether it would speak up against somebody who claims the role that it has itself. It does not give its role away for that, unless
    /// the role is unique.
    /// </summary>
    public bool WouldUnmask(Seat other) => Story.IsHonest
        && Suspicions.Claims.TryGetValue(other, out var claim) && Suspicions.CanOnlyBeMine(claim)
        && (Story.HasClaimed || Dealer.IsUnique(Village.Rules, claim));

    public Remark Unmask(Seat impostor) =>
        Story.Claim(new("impostor", impostor, Dealer.IsUnique(Village.Rules, Story.Role) ? Gist.Proof : Gist.Suspicion));

    /// <summary>
    /// Whether it says something foolish now. A fool does so to seem guilty, and others now and then, so that it does not give him away.
    /// </summary>
    public bool Jokes(double asFool, double otherwise) => Random.Chance(Seat.Is(RoleIds.Jester) ? asFool : otherwise);
}
