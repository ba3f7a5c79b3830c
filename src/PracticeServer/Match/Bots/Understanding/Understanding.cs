namespace Hollowmere.PracticeServer;

/// <summary>Makes what sense it can of a human's line. What it cannot follow is small talk, and changes nobody's mind.</summary>
sealed class Understanding
{
    /// <summary>A clause without a name, and no longer than this, goes on about whoever was named last.</summary>
    const int Aftermath = 4;

    readonly string line;
    readonly Seat speaker;
    readonly Village village;
    readonly List<Clause> clauses;
    readonly List<Seat> named;
    readonly Role? claim;

    /// <summary>What the speaker says that they are, or of the dead what their stone says.</summary>
    readonly Role? role;

    readonly Testimony testimony;

    Understanding(string line, Seat speaker, Village village)
    {
        (this.line, this.speaker, this.village) = (line, speaker, village);
        clauses = Clause.Of(line, new(village, speaker));
        named = [.. clauses.SelectMany(clause => clause.Named).Distinct()];
        claim = Claim.In(clauses, village.Rules);
        role = village.RoleOnTheStone(speaker) ?? claim;
        testimony = new(clauses, village);
    }

    /// <returns>One remark for each who is accused or defended, accusations first; else one, about whoever is named first.</returns>
    public static List<Remark> Of(string line, Seat speaker, Village village)
    {
        var heard = new Understanding(line, speaker, village);
        var remarks = heard.Verdicts();
        if (remarks.Count == 0) remarks = [.. heard.testimony.Clues(heard.named)];
        return [.. remarks.DefaultIfEmpty(heard.SmallTalk()).Select(remark => remark with
        {
            Claim = heard.claim?.Id,
            CanWait = heard.CanWait(remark.About),
        })];
    }

    public static bool Names(string line, Seat seat, Village village) =>
        Phrases.Says(line, Vocabulary.Of(village.Setup.BotLines).NamesOf(seat));

    List<Remark> Verdicts()
    {
        Dictionary<Seat, Remark> verdicts = [];
        var topic = clauses.Where(clause => clause.Mood != Mood.Supposed).SelectMany(clause => clause.Named).FirstOrDefault();
        // "Not 2!" pleads for 2, but not in "I am the Doctor, not 2".
        bool? wasBlame = claim is null ? true : null;
        if (role?.Id == RoleIds.Lookout) NoteCallers(testimony.CallersInNotes());
        foreach (var clause in clauses)
        {
            NoteCallers(testimony.CallersAtABody(clause));
            topic = clause.Named.FirstOrDefault() ?? topic;
            var isOnTopic = clause.Named.Any() || GoesOn(clause);
            foreach (var (about, isBlame, isCharge) in new Opinions(clause).All())
            {
                if ((about ?? (isOnTopic ? topic : null)) is not { } seat || (isBlame ?? !wasBlame) is not { } verdict) continue;
                wasBlame = isBlame ?? wasBlame;
                // "2 or 3 is good" clears neither.
                if (IsAChoice(clause) && clause.Has(Sense.Praise)) continue;
                // "I dreamt of 2, 3 and 4. One of them is evil."
                foreach (var other in about is null && IsAChoice(clause) ? named : [seat])
                    Note(new("", other, verdict ? Blame(clause) : Gist.Vouch) { IsCharge = verdict && isCharge });
                // "2 attacked 3. Hang him!"
                if (isBlame is not null) topic = seat;
            }
            if (topic is null || !isOnTopic) continue;
            if (Claim.DisputedIn(clause) is { } denied)
                Note(new("", clause.Named.LastOrDefault() ?? topic, Gist.Suspicion) { Disputed = denied.Id });
        }
        if (village.IsPlotting(speaker) && OrderedIn(verdicts) is { } victim) Note(new("", victim, Gist.Suspicion) { IsCharge = true });
        return [.. verdicts.Values.OrderBy(remark => remark.Gist == Gist.Vouch)];

        // Of several callers any may be the murderer.
        void NoteCallers(List<Seat> callers) =>
            callers.ForEach(caller => Note(new("", caller, callers.Count > 1 ? Gist.Suspicion : Gist.Proof)));

        void Note(Remark remark)
        {
            if (!verdicts.TryGetValue(remark.About!, out var before) || before.Gist == Gist.Vouch) verdicts[remark.About!] = remark;
            else if (remark.IsCharge) verdicts[remark.About!] = before with { IsCharge = true };
        }
    }

    /// <summary>
    /// Whom a league shall visit, though no word says so: 3 in "not 2, take 3", and in "3 is the Doctor". But in "2 is innocent, 3 too"
    /// nobody.
    /// </summary>
    Seat? OrderedIn(Dictionary<Seat, Remark> verdicts)
    {
        if (verdicts.Count == 0) return clauses.Find(IsFindOfARole)?.Named.First();
        var refusal = clauses.FindIndex(clause => clause.Named.Any(verdicts.ContainsKey) && clause.Cues.Any(cue => cue.IsNot));
        return refusal >= 0 && verdicts.Values.All(remark => remark.Gist == Gist.Vouch)
            && clauses.Skip(refusal + 1).Where(IsBareName).SelectMany(clause => clause.Named).ToList() is [var other] ? other : null;
    }

    static bool IsFindOfARole(Clause clause) => clause.Mood == Mood.Stated
        && clause.Cues.Where(cue => cue.Sense is not (Sense.Small or Sense.Is or Sense.Its)).ToList()
            is [{ Seat.IsAlive: true }, { Role.Faction: Factions.Town }];

    /// <summary>"2 was quiet. Guilty!" But after "Thanks, 2!" the speaker turns to others.</summary>
    bool GoesOn(Clause clause) => !Says("hear.thanks") && (clause.Has(Sense.Them)
        || (clause.Cues.Count <= Aftermath && !clause.Has(Sense.I, Sense.Me, Sense.Am, Sense.Others, Sense.Count)));

    /// <summary>
    /// Only what has been found out is proof: by a role that finds things out, or by somebody who tells how. All else is a hunch, and so is
    /// all that the speaker calls one.
    /// </summary>
    Gist Blame(Clause clause) => !IsAChoice(clause) && !Phrases.Says(clause.Sentence, village.Setup.BotLines["hear.hunch"])
        && (role is null ? clauses.Exists(Testimony.IsFinding) : Abilities.FindsOut(role.Id) || clauses.Exists(Testimony.IsEyewitness))
            ? Gist.Proof : Gist.Suspicion;

    /// <summary>"2 or 3 is evil", "one of them is evil": that speaks a little against each.</summary>
    bool IsAChoice(Clause clause) => named.Count > 1 && Phrases.Says(clause.Sentence, village.Setup.BotLines["hear.choice"]);

    Remark SmallTalk()
    {
        var disputed = clauses.Select(Claim.DisputedIn).FirstOrDefault(role => role is not null);
        var asked = clauses.FindLast(clause => clause.Mood == Mood.Asked && clause.Cues.Count > 1);
        if (Says("hear.believed")) return new("", speaker, Gist.AsksOpinion);
        // "Are you town"
        var kind = Kind == Gist.Nothing && asked is not null && IsJudged(asked) ? Gist.Question : Kind;
        if (named.Count == 0) return disputed is null ? new("", Gist: kind) : new("", Gist: Gist.Suspicion) { Disputed = disputed.Id };
        // "Ursula, what do you think of Mabel?" is about Mabel, but "Ursula, do you trust anybody?" is about nobody yet.
        if (asked?.Named.LastOrDefault() is { } other && (Says("hear.opinion") || IsJudged(asked)))
            return new("", other, Gist.AsksOpinion) { IsCharge = asked.Has(Sense.Against) && !asked.Has(Sense.Asks) };
        if (kind != Gist.Nothing || Says("hear.thanks")) return new("", named[0], kind);
        // "3 tomorrow, 2 tonight" asks for 2.
        return new("", named.Find(seat => !CanWait(seat)) ?? named[0], Gist.Mention) { IsCharge = clauses.TrueForAll(IsBareName) };
    }

    /// <summary>"3 tomorrow, hang him" can wait, but "3 checks me tomorrow, kill him" cannot.</summary>
    bool CanWait(Seat? about)
    {
        return clauses.Exists(clause => clause.Has(Sense.Later) && IsAboutThem(clause)
            && (IsBareName(clause) || clause.Has(Sense.Against, Sense.For) || !clauses.Exists(IsOrderForTonight)));

        bool IsOrderForTonight(Clause clause) => clause.Has(Sense.Against) && !clause.Has(Sense.Later) && IsAboutThem(clause);

        bool IsAboutThem(Clause clause) => clause.Named.Any() ? clause.Named.Contains(about) : clause.Has(Sense.Them);
    }

    /// <summary>"7" or "7 tonight": it depends on the hour whether that asks for something.</summary>
    static bool IsBareName(Clause clause) =>
        clause.Cues.All(cue => cue is { SaysLittle: true, IsNot: false } or { Sense: Sense.Plan or Sense.Later });

    static bool IsJudged(Clause asked) => asked.Has(Sense.Evil, Sense.Blame, Sense.Praise, Sense.Against, Sense.For, Sense.Role);

    /// <summary>What a line is that neither accuses nor defends anybody.</summary>
    Gist Kind => Says("hear.killer") ? Gist.AsksKiller
        : Says("hear.sight") ? Gist.AsksSight
        : Says("hear.whom") ? Gist.AsksWhom
        : Says("hear.why") ? Gist.AsksWhy
        : Says("hear.advice") ? Gist.AsksAdvice
        : Says("hear.greeting") ? Gist.Greeting
        : Says("hear.thanks") ? Gist.Nothing
        : Says("hear.ask") || (named.Count == 0 && line.Contains('?')) ? Gist.Question
        : named.Count > 0 && clauses.Exists(Testimony.IsFinding) ? Gist.News : Gist.Nothing;

    bool Says(string topic) => Phrases.Says(line, village.Setup.BotLines[topic]);
}
