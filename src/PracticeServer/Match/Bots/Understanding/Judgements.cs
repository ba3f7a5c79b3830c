namespace Hollowmere.PracticeServer;

/// <summary>Whom a line accuses or defends. Each gets one remark, however often the line speaks of them.</summary>
sealed class Judgements(HumanLine line)
{
    readonly Evidence evidence = new(line);
    readonly Testimony testimony = new(line);
    readonly Dictionary<Seat, Remark> each = [];

    /// <summary>
    /// Whom a clause is about that names nobody: whoever was named last, or is called by name, as in "stop lying, 2!". In "don't believe
    /// him, 2 is innocent" it is nobody.
    /// </summary>
    Seat? topic = line.Clauses.Find(clause => clause.NamesAnybody) is { IsBareName: true } call
        ? call.Named.FirstOrDefault() : null;

    /// <summary>"Not 2!" says the opposite of what was said last. By itself it pleads for 2.</summary>
    bool wasBlame = true;

    /// <returns>Accusations first.</returns>
    public List<Remark> All()
    {
        if (line.Role?.Id == RoleIds.Lookout) NoteCallers(testimony.CallersInNotes(), Gist.Proof);
        foreach (var clause in line.Clauses)
        {
            if (clause.IsTakenBack) each.Clear();
            else Read(clause);
        }
        if (line.Village.IsPlotting(line.Speaker) && new LeagueTalk(line.Clauses).Request(each) is { } request) Note(request);
        return [.. each.Values.OrderBy(remark => remark.Gist == Gist.Vouch)];
    }

    void Read(Clause clause)
    {
        NoteCallers(testimony.CallersAtABody(clause), evidence.BlameIn(clause));
        // After "Thanks, 2!" the speaker turns to others.
        if ((clause.Examined ?? clause.Named.FirstOrDefault()) is { } next)
            topic = line.Says(clause, "hear.thanks") ? null : next;
        // "I am Town, 2 isn't"
        if (clause.Has(Sense.Am) && clause.Has(Sense.Praise)) wasBlame = false;
        if (clause.Named.Any() || GoesOn(clause)) Weigh(clause);
    }

    /// <summary>"2 was quiet. Guilty!", but not "2 was quiet. The Doctor is good"</summary>
    static bool GoesOn(Clause clause) => clause.Has(Sense.Them)
        || !(clause.Has(Sense.I, Sense.Me, Sense.Others, Sense.Count) || clause.Cues.Any(cue => cue.Role is { Faction: Factions.Town }));

    void Weigh(Clause clause)
    {
        foreach (var opinion in new Opinions(clause, topic, speaksForOthers: line.Role?.Id == RoleIds.Medium).All())
        {
            var isLie = opinion.View == View.Opposite && (IsOwnTale(opinion.About, Before(clause)) || IsNotWhatTheySay(clause));
            if (opinion.View is View.Same or View.Opposite && !isLie && (IsRivalIn(clause) || IsEmpty(opinion, clause))) continue;
            var isBlame = opinion.View switch
            {
                View.Opposite => isLie || !wasBlame,
                View.Same => wasBlame,
                var view => view == View.Blame,
            };
            // "2 or 3 is good" clears neither.
            if (!isBlame && clause.Has(Sense.Praise) && evidence.IsAChoice(clause)) continue;
            if (opinion.View is View.Blame or View.Praise) (wasBlame, topic) = (isBlame, opinion.About);
            if (isBlame) Accuse(opinion, clause);
            else Note(new("", opinion.About, Gist.Vouch),
                opinion.View == View.Opposite || (clause.IsObjection && !opinion.IsCharge) || IsResult(clause));
        }
        // "I would hang 2, but he is the Doctor"
        if (clause.IsObjection && Claim.ToldIn(clause) is ({ } who, { Faction: Factions.Town }) && (who.Seat ?? topic) is { } honest
            && each.ContainsKey(honest))
            Note(new("", honest, Gist.Vouch), isCorrection: true);
        // "The Doctor is dead, 2 is good" is not about 2.
        if (topic is not null && Claim.DisputedIn(clause) is { } denied)
            Note(new("", topic, Gist.Suspicion) { Disputed = denied.Id });
    }

    /// <summary>
    /// "I checked him, he is innocent" counts more than "2 was suspicious" before it. But "2 is evil, I checked him." tells all, and "good"
    /// behind it is about something else.
    /// </summary>
    bool IsResult(Clause clause) => clause.IsCheckOfThem || (Before(clause) is { TellsHow: true } check && (clause.Has(Sense.Them)
        || (check.PromisesAResult && !(check.EndsSentence && Before(check) is { EndsSentence: false, Judges: true }))));

    /// <summary>"2 claims to be the Doctor", before "but he isn't"</summary>
    static bool IsOwnTale(Seat seat, Clause? tale) =>
        tale is not null && tale.IsHearsay && tale.Named.Distinct().SequenceEqual([seat]);

    /// <summary>"2 is not", before "what he claims"</summary>
    bool IsNotWhatTheySay(Clause clause) => !clause.EndsSentence
        && line.Clauses.SkipWhile(next => next != clause).ElementAtOrDefault(1) is { Cues: [{ Sense: Sense.Asks }, ..] } tale
        && tale.Has(Sense.Hearsay);

    /// <summary>"2 too" and "he isn't" say nothing if nobody has been judged yet. "2 isn't" is a plea.</summary>
    bool IsEmpty(Opinion echo, Clause clause) =>
        clause.Named.Any() ? echo.View == View.Same && each.Count == 0 : !each.ContainsKey(echo.About);

    /// <summary>"I am the Doctor, not 2" does not plead for 2.</summary>
    bool IsRivalIn(Clause clause) => Before(clause) is { EndsSentence: false } claim && claim.Has(Sense.Am) && !claim.Has(Sense.Praise);

    void Accuse(Opinion opinion, Clause clause)
    {
        var (seat, isCharge) = (opinion.About, opinion.IsCharge);
        // "Mafia: 2" and "N1 2 evil callers" tell where they were.
        if (!isCharge && line.Role?.Id == RoleIds.Spy && clause.Has(Sense.Evil) && !clause.Has(Sense.Is, Sense.Are)) return;
        // To call for the rope proves nothing.
        var canBeProof = !isCharge && !evidence.IsUnchecked(seat) && !evidence.IsUnclear(seat, clause);
        var gist = canBeProof ? evidence.BlameIn(clause) : Gist.Suspicion;
        // "I dreamt of 2, 3 and 4. One of them is evil."
        foreach (var other in !clause.Named.Any() && evidence.IsAChoice(clause) ? line.Named : [seat])
            Note(new("", other, gist) { IsCharge = isCharge });
    }

    /// <summary>Of several callers any may be the murderer.</summary>
    void NoteCallers(List<Seat> callers, Gist blame) =>
        callers.ForEach(caller => Note(new("", caller, callers.Count > 1 ? Gist.Suspicion : blame)));

    void Note(Remark remark, bool isCorrection = false)
    {
        var seat = remark.About!;
        if (!each.TryGetValue(seat, out var before)) each[seat] = remark;
        else if ((before.Gist == Gist.Vouch) == (remark.Gist == Gist.Vouch))
            each[seat] = (remark.Gist == Gist.Proof ? remark : before) with { IsCharge = before.IsCharge || remark.IsCharge };
        // Blame outweighs praise, but no hunch outweighs what a Constable has found out: "2 is innocent, or the Ringleader".
        else if (before.Gist == Gist.Vouch ? remark.Gist == Gist.Proof || !evidence.IsFromASleuth : isCorrection) each[seat] = remark;
    }

    Clause? Before(Clause clause) => line.Clauses.TakeWhile(before => before != clause).LastOrDefault();
}
