namespace Hollowmere.PracticeServer;

/// <summary>
/// What one bot thinks of everybody: above zero is suspect, and about three is as good as proven. What speaks against somebody for all
/// to see, it can also put into words.
/// </summary>
sealed class Suspicions(Village village, Seat self, RoomOnTheList room)
{
    public const double Proven = 3;

    /// <summary>
    /// How suspect a claim that is sure to be false makes its speaker. It is no proof, because townsfolk too may hide their role, but it
    /// earns no credit in court either.
    /// </summary>
    const double WeightOfALie = 1.2;

    /// <summary>
    /// How much it counts that somebody is said to be evil: as a finding, as a hunch of a bot or a human, and if a human wants them hanged.
    /// What humans only think decides no trial yet.
    /// </summary>
    const double Finding = 2.6, BotsHunch = 0.35, Hunch = 0.4, Charge = 0.7;

    const double Clearing = -1.1;

    // Humans start with a little credit, so that none is hanged on a mere whim.
    readonly double[] levels = [.. village.Seats.Select(seat => village.Random.Between(-0.3, 0.3) - (seat.Human is null ? 0 : 0.4))];
    readonly double credulity = village.Random.Between(0.6, 1.3);

    /// <summary>What has been said of whom, and how far it has moved this bot.</summary>
    readonly Dictionary<(Seat Speaker, Seat About, Gist Gist), double> heard = [];
    readonly HashSet<(Seat Speaker, Seat About)> charges = [];
    readonly HashSet<Seat> provedRight = [];
    readonly Dictionary<Seat, int> graves = [];
    readonly Dictionary<(Seat Juror, Seat Accused), Verdict> verdicts = [];
    readonly Dictionary<Seat, Remark> mistakes = [];

    /// <summary>Whose claim everybody has heard. What was told in jail or in a whisper is no argument before all.</summary>
    readonly HashSet<Seat> claimedInPublic = [];

    public Dictionary<Seat, int> Claims { get; } = [];

    /// <summary>Those who have owned up to an evil role. They are believed in nothing else.</summary>
    public HashSet<Seat> Confessed { get; } = [];

    public double this[Seat seat] => levels[seat.Position] + WeightOfClaim(seat);

    public void Blame(Seat seat, double weight) => levels[seat.Position] += weight;

    /// <summary>Takes in what somebody has said. Saying it twice makes it no truer, and a suspect's word counts for little.</summary>
    public void Weigh(Seat speaker, Remark remark)
    {
        if (remark.Claim is { } claim)
        {
            NoteClaim(speaker, claim);
            if (remark.WhisperedTo is null) claimedInPublic.Add(speaker);
        }
        if (remark.Gist == Gist.Oddity) Blame(speaker, 0.5);
        if (Confessed.Contains(speaker)) return;
        if (remark.About is not { } about) return;
        // A clue speaks for those who have told the truth, and proves a liar.
        if (remark.Choice.Count > 0 && Claims.TryGetValue(about, out var told))
            remark = remark with { Gist = remark.Choice.Contains(told) ? Gist.Vouch : Gist.Proof };
        TakeBack(speaker, about, remark.Gist);
        var isNew = heard.TryAdd((speaker, about, remark.Gist), 0);
        var isNewCharge = remark is { IsCharge: true, Gist: Gist.Suspicion } && charges.Add((speaker, about));
        if (!isNew && !isNewCharge) return;
        var weight = remark.Gist switch
        {
            Gist.Proof => Finding,
            Gist.Suspicion => (!isNew ? 0 : speaker.Human is null ? BotsHunch : Hunch) + (isNewCharge ? Charge : 0)
                + (remark.Disputed is not null && FlawIn(about) is not null ? 0.3 : 0),
            Gist.Vouch => Clearing,
            _ => 0,
        };
        weight = about == self ? Math.Max(0, weight) : weight * credulity * Math.Clamp(1 - this[speaker] / 4, 0, 1.2);
        Blame(Blamed(speaker, about), weight);
        heard[(speaker, about, remark.Gist)] += weight;
    }

    /// <summary>Whoever accuses this bot makes themselves suspect.</summary>
    Seat Blamed(Seat speaker, Seat about) => about == self ? speaker : about;

    /// <summary>
    /// Whoever clears somebody no longer accuses them, and the other way round: the last word counts, also if it turns out to be wrong.
    /// </summary>
    void TakeBack(Seat speaker, Seat about, Gist now)
    {
        Gist[] opposite = now switch
        {
            Gist.Vouch => [Gist.Suspicion, Gist.Proof],
            Gist.Suspicion or Gist.Proof => [Gist.Vouch],
            Gist.TakenBack => [Gist.Suspicion, Gist.Proof, Gist.Vouch],
            _ => [],
        };
        foreach (var gist in opposite)
            if (heard.Remove((speaker, about, gist), out var weight)) Blame(Blamed(speaker, about), -weight);
        if (now is Gist.Vouch or Gist.TakenBack) charges.Remove((speaker, about));
    }

    /// <summary>
    /// What it counts for in court to claim a role of the Town that no other has claimed or died as: more if the list is sure to hold it.
    /// </summary>
    public double CreditFor(Seat seat) => !Claims.TryGetValue(seat, out var claim) || Confessed.Contains(seat)
        || village.Rules.Roles[claim].Faction != Factions.Town || !village.PossibleRoles.Contains(claim)
        || Rivals(seat).Any() || Buried(seat).Any() || self.Is(claim) ? 0
        : village.Setup.RoleList.Contains(claim) ? 3.0 : 0.3;

    /// <summary>Whether they have accused somebody, with proof, who then turned out to be evil.</summary>
    public bool WasRight(Seat seat) => provedRight.Contains(seat);

    public bool WasAsked(Seat seat) => heard.Keys.Any(said => said.About == seat && said.Gist == Gist.Question);

    /// <summary>
    /// Whether it takes somebody who has owned up to an evil role this early for the Fool, who wants to be hanged. Not every bot thinks of
    /// that.
    /// </summary>
    public bool SmellsAFool(Seat seat) => Confessed.Contains(seat) && village.Day <= 4 && credulity < 1.05
        && village.PossibleRoles.Contains(RoleIds.Jester) && !graves.ContainsValue(RoleIds.Jester);

    /// <summary>What anybody could hold against them, in words: a story that does not fit, or a mistake about one who is dead.</summary>
    public Remark? ReasonAgainst(Seat seat) => FlawIn(seat) ?? mistakes.GetValueOrDefault(seat);

    /// <summary>The most suspect of those whose claim to this role has a flaw; null if none has.</summary>
    public Seat? Pretender(int claim) => Claims.Where(other => other.Value == claim).Select(other => other.Key)
        .Where(seat => seat.IsAlive && FlawIn(seat) is not null).MaxBy(Level);

    public void NoteVerdict(Seat juror, Seat accused, Verdict verdict) => verdicts[(juror, accused)] = verdict;

    /// <summary>A revealed role shows who was right about the dead one, in the talk and in court, and who was not.</summary>
    public void LearnFromDeath(Seat dead, Role shown)
    {
        if (shown.Type is null) return;
        graves[dead] = shown.Id;
        var side = village.SideOnTheStone(dead);
        var (wasEvil, wasTown) = (side?.IsEvil() == true, side == Side.Town);
        // What somebody has said who was none of the Town speaks for or against nobody any more.
        if (!wasTown)
            foreach (var ((speaker, about, _), weight) in heard)
                if (speaker == dead) Blame(Blamed(speaker, about), -weight);
        // Of a Fool or a Hangman nobody was wrong to think ill, or well.
        if (!wasTown && !wasEvil) return;
        foreach (var (speaker, _, gist) in heard.Keys.Where(said => said.About == dead))
        {
            Blame(speaker, gist switch { Gist.Proof => wasEvil ? -2.5 : 2.5, Gist.Vouch when wasEvil => 1.2, _ => 0 });
            if (gist == Gist.Proof && wasEvil) provedRight.Add(speaker);
            if (gist == Gist.Proof && wasTown) NoteMistake(speaker, "wrong.blame");
            if (gist == Gist.Vouch && wasEvil) NoteMistake(speaker, "wrong.praise");
        }
        foreach (var ((juror, _), verdict) in verdicts.Where(given => given.Key.Accused == dead && given.Value != Verdict.Abstained))
        {
            var saidGuilty = verdict == Verdict.Guilty;
            Blame(juror, wasEvil ? saidGuilty ? -0.3 : 1 : saidGuilty ? 0.5 : -0.5);
            // Only those who judged otherwise can reproach anybody with it.
            if (verdict == verdicts.GetValueOrDefault((self, dead))) continue;
            if (wasEvil && !saidGuilty) NoteMistake(juror, "wrong.mercy");
            if (wasTown && saidGuilty && TownsfolkCondemnedBy(juror) > 1) NoteMistake(juror, "wrong.rope");
        }

        void NoteMistake(Seat speaker, string topic) =>
            mistakes[speaker] = new(topic, speaker, Gist.Suspicion) { What = BotSpeech.CallName(dead) };
    }

    /// <summary>An amnesiac has taken up this role of one of the dead, so there is one more again.</summary>
    public void NoteReturnOf(int role)
    {
        if (graves.FirstOrDefault(grave => grave.Value == role).Key is { } dead) graves.Remove(dead);
    }

    /// <summary>Whether this is the bot's own role, and there is hardly a second one: then whoever else claims it lies.</summary>
    public bool CanOnlyBeMine(int claim) => self.Is(claim) && room.OddsOfALie(claim, others: 1) > 0.7;

    public bool IsTaken(int role) => Claims.ContainsValue(role) || graves.ContainsValue(role);

    IEnumerable<Seat> Rivals(Seat claimant) => OthersWith(Claims[claimant], Claims, claimant).Where(other => other.IsAlive);

    IEnumerable<Seat> Buried(Seat claimant) => OthersWith(Claims[claimant], graves, claimant);

    static IEnumerable<Seat> OthersWith(int role, Dictionary<Seat, int> roles, Seat claimant) =>
        roles.Where(other => other.Value == role && other.Key != claimant).Select(other => other.Key);

    int TownsfolkCondemnedBy(Seat juror) => verdicts.Count(given => given.Key.Juror == juror && given.Value == Verdict.Guilty
        && graves.TryGetValue(given.Key.Accused, out var role) && village.Rules.Roles[role].Faction == Factions.Town);

    double Level(Seat seat) => levels[seat.Position];

    /// <summary>A role that nobody else has is believed. Each rival for it, living or buried, makes it less likely.</summary>
    double WeightOfClaim(Seat seat)
    {
        if (!Claims.TryGetValue(seat, out var claim)) return 0;
        if (Confessed.Contains(seat) || !village.PossibleRoles.Contains(claim)) return Proven;
        return OddsOfALie(seat) is > 0 and var odds ? odds * WeightOfALie : -0.3;
    }

    /// <summary>The dead and this bot have their role for certain; among the living who share one, any may be the honest one.</summary>
    double OddsOfALie(Seat seat)
    {
        var (rivals, certain) = (Rivals(seat).Count(), Buried(seat).Count() + (self.Is(Claims[seat]) && self != seat ? 1 : 0));
        return room.OddsOfALie(Claims[seat], rivals + certain) * (certain > 0 ? 1 : rivals / (rivals + 1.0));
    }

    Remark? FlawIn(Seat seat)
    {
        if (!claimedInPublic.Contains(seat) || !Claims.TryGetValue(seat, out var claim) || Confessed.Contains(seat)) return null;
        if (!village.PossibleRoles.Contains(claim)) return Flaw("flaw.unlisted");
        if (OddsOfALie(seat) < 0.3) return null;
        if (Buried(seat).FirstOrDefault() is { } grave) return Flaw("flaw.buried", grave);
        return Rivals(seat).Where(claimedInPublic.Contains).ToList() is [var rival, .. var more]
            ? Flaw(more.Count > 0 ? "flaw.crowd" : "flaw.twice", rival) : null;

        Remark Flaw(string topic, Seat? other = null) => new(topic, seat, Gist.Suspicion)
        {
            Disputed = claim, What = other is null ? "" : BotSpeech.CallName(other),
        };
    }

    void NoteClaim(Seat speaker, int claim)
    {
        var hasClaimed = Claims.TryGetValue(speaker, out var before);
        if (hasClaimed && before == claim) return;
        if (hasClaimed) Blame(speaker, 1.5);
        if (Sides.Of(village.Rules.Roles[claim]).IsEvil()) Confessed.Add(speaker);
        Claims[speaker] = claim;
    }
}
