namespace Hollowmere.PracticeServer;

/// <summary>What one bot thinks of everybody: above zero is suspect, and about three is as good as proven.</summary>
sealed class Suspicions(Village village, Seat self)
{
    public const double Proven = 3;

    // Humans start with a little credit, so that none is hanged on a mere whim.
    readonly double[] levels = [.. village.Seats.Select(seat => village.Random.Between(-0.3, 0.3) - (seat.Human is null ? 0 : 0.4))];
    readonly double credulity = village.Random.Between(0.6, 1.3);
    readonly HashSet<(Seat Speaker, Seat About, Gist Gist)> heard = [];
    readonly HashSet<Seat> provedRight = [];
    readonly List<int> graves = [];
    readonly Dictionary<Seat, Verdict> verdicts = [];

    public Dictionary<Seat, int> Claims { get; } = [];

    /// <summary>Whoever has owned up to an evil role is believed in nothing else.</summary>
    public HashSet<Seat> Confessed { get; } = [];

    public double this[Seat seat]
    {
        get => levels[seat.Position];
        set => levels[seat.Position] = value;
    }

    /// <summary>Saying a thing twice makes it no truer, and a suspect's word counts for little.</summary>
    public void Weigh(Seat speaker, Remark remark)
    {
        if (remark.Claim is { } claim) WeighClaim(speaker, claim);
        if (remark.Gist == Gist.Oddity) this[speaker] += 0.5;
        if (Confessed.Contains(speaker)) return;
        if (remark.About is not { } about || !heard.Add((speaker, about, remark.Gist))) return;
        var weight = remark.Gist switch
        {
            Gist.Proof => 2.6,
            Gist.Suspicion => speaker.Human is null ? 0.35 : 1.1,
            Gist.Vouch => -1.1,
            _ => 0,
        };
        if (about == self) this[speaker] += Math.Max(0, weight);
        else this[about] += weight * credulity * Math.Clamp(1 - this[speaker] / 4, 0, 1.2);
    }

    /// <summary>
    /// What it counts for in court to claim a role of the Town that no other has claimed or died as: more if the list is sure to hold it.
    /// </summary>
    public double CreditFor(Seat seat) => !Claims.TryGetValue(seat, out var claim) || Confessed.Contains(seat)
        || village.Rules.Roles[claim].Faction != Factions.Town || !village.PossibleRoles.Contains(claim) || RivalsFor(claim, seat) > 0 ? 0
        : village.Setup.RoleList.Contains(claim) ? 3.0 : 1.6;

    /// <summary>Has named somebody who then turned out to be evil.</summary>
    public bool WasRight(Seat seat) => provedRight.Contains(seat);

    public bool WasAsked(Seat seat) => heard.Any(said => said.About == seat && said.Gist == Gist.Question);

    public void NoteVerdict(Seat juror, Verdict verdict) => verdicts[juror] = verdict;

    /// <summary>A revealed role shows who was right about the dead one, and who was not.</summary>
    public void LearnFromDeath(Seat dead, Role shown, bool wasLynched)
    {
        if (shown.Type is null) return;
        graves.Add(shown.Id);
        var wasEvil = Sides.Of(shown).IsEvil();
        foreach (var (speaker, _, gist) in heard.Where(said => said.About == dead))
            this[speaker] += gist switch { Gist.Proof => wasEvil ? -2.5 : 2.5, Gist.Vouch when wasEvil => 1.2, _ => 0 };
        if (wasEvil) provedRight.UnionWith(heard.Where(said => said.About == dead && said.Gist == Gist.Proof).Select(said => said.Speaker));
        if (!wasLynched) return;
        foreach (var (juror, verdict) in verdicts)
            this[juror] += (verdict == Verdict.Guilty ? -1 : 1) * (wasEvil ? verdict == Verdict.Innocent ? 1 : 0.3 : -0.2);
        verdicts.Clear();
    }

    /// <summary>Somebody else claims a role of which there is only one, and it is this bot's.</summary>
    public bool IsStolen(int claim) => self.Is(claim) && Dealer.IsUnique(village.Rules, claim);

    int RivalsFor(int claim, Seat claimant) => Claims.Count(other => other.Value == claim && other.Key != claimant && other.Key.IsAlive)
        + graves.Count(role => role == claim) + (self.Is(claim) && self.IsAlive ? 1 : 0);

    /// <summary>A role that nobody else has is believed; each rival for it, living or buried, makes it less likely.</summary>
    void WeighClaim(Seat speaker, int claim)
    {
        var hasClaimed = Claims.TryGetValue(speaker, out var before);
        if (hasClaimed && before == claim) return;
        if (Sides.Of(village.Rules.Roles[claim]).IsEvil()) Confessed.Add(speaker);
        var rivals = RivalsFor(claim, speaker);
        this[speaker] += IsStolen(claim) ? 2 * Proven
            : Sides.Of(village.Rules.Roles[claim]).IsEvil() || !village.PossibleRoles.Contains(claim) ? Proven
            : hasClaimed ? 1.5
            : rivals == 0 ? -1 : rivals * (Dealer.IsUnique(village.Rules, claim) ? 1.5 : 0.6);
        Claims[speaker] = claim;
    }
}
