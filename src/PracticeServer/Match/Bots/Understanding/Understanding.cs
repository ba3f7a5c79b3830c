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
        var remarks = heard.Judge();
        if (remarks.Count == 0) remarks = [.. heard.testimony.Clues(heard.named)];
        return [.. remarks.DefaultIfEmpty(heard.SmallTalk()).Select(remark => remark with
        {
            Claim = heard.claim?.Id,
            CanWait = heard.CanWait(remark.About),
        })];
    }

    public static bool Names(string line, Seat seat, Village village) =>
        Phrases.Says(line, Vocabulary.Of(village.Setup.BotLines).NamesOf(seat));

    List<Remark> Judge()
    {
        var verdicts = new Verdicts(FindsOut);
        // Whoever is named first, but in "10 is dead, he was good. 2, what now?" nobody.
        var topic = clauses.Where(clause => clause.Mood != Mood.Supposed).SelectMany(clause => clause.Cues)
            .Select(cue => cue.Seat).OfType<Seat>().Take(1).FirstOrDefault(seat => seat.IsAlive);
        // "Not 2!" pleads for 2, but not in "I am the Doctor, not 2".
        bool? wasBlame = claim is null ? true : null;
        if (role?.Id == RoleIds.Lookout) verdicts.NoteCallers(testimony.CallersInNotes(), Gist.Proof);
        foreach (var (turn, clause) in clauses.Index())
        {
            // "I thought 2 was evil, but he is innocent", "I checked him: innocent"
            var takesBack = (Begins(clause, "word.comma") && clause.Has(Sense.Praise) && !clause.Has(Sense.Hearsay))
                || (turn > 0 && Testimony.TellsHow(clauses[turn - 1]));
            verdicts.NoteCallers(testimony.CallersAtABody(clause), Blame(clause));
            topic = clause.Named.FirstOrDefault() ?? topic;
            var isOnTopic = clause.Named.Any() || GoesOn(clause);
            foreach (var (about, isBlame, isCharge) in new Opinions(clause).All())
            {
                if ((about ?? (isOnTopic ? topic : null)) is not { } seat || (isBlame ?? !wasBlame) is not { } isBad) continue;
                wasBlame = isBlame ?? wasBlame;
                // "2 or 3 is good" clears neither.
                if (IsAChoice(clause) && clause.Has(Sense.Praise)) continue;
                // To call for the rope proves nothing.
                var isGuess = isCharge || IsUnchecked(seat) || (about is null && IsUnclear(seat, turn));
                var gist = !isBad ? Gist.Vouch : isGuess ? Gist.Suspicion : Blame(clause);
                // "I dreamt of 2, 3 and 4. One of them is evil."
                foreach (var other in about is null && IsAChoice(clause) ? named : [seat])
                    verdicts.Note(new("", other, gist) { IsCharge = isBad && isCharge }, takesBack);
                // "2 attacked 3. Hang him!"
                if (isBlame is not null) topic = seat;
            }
            if (topic is null || !isOnTopic) continue;
            if (Claim.DisputedIn(clause) is { } denied)
                verdicts.Note(new("", clause.Named.LastOrDefault() ?? topic, Gist.Suspicion) { Disputed = denied.Id });
        }
        if (village.IsPlotting(speaker) && new LeagueTalk(clauses).Request(verdicts.Each) is { } request) verdicts.Note(request);
        return verdicts.InOrder;
    }

    /// <summary>"2 was quiet. Guilty!" But after "Thanks, 2!" the speaker turns to others.</summary>
    bool GoesOn(Clause clause) => !Says("hear.thanks") && (clause.Has(Sense.Them)
        || (clause.Cues.Count <= Aftermath && !clause.Has(Sense.I, Sense.Me, Sense.Am, Sense.Others, Sense.Count)));

    /// <summary>
    /// Only what has been found out is proof: by a role that finds things out, or by somebody who tells how. All else is a hunch, and so is
    /// all that the speaker calls one.
    /// </summary>
    Gist Blame(Clause clause) => !IsAChoice(clause) && !Begins(clause, "hear.choice")
        && !Phrases.Says(clause.Words, village.Setup.BotLines["hear.hunch"])
        && (FindsOut || clauses.Exists(role is null ? Testimony.TellsHow : Testimony.IsEyewitness)) ? Gist.Proof : Gist.Suspicion;

    /// <summary>"I'll check 2 tonight, he is suspicious" and "no result yet, but 2 is evil" are guesses, even a Constable's.</summary>
    bool IsUnchecked(Seat seat) => Says("hear.unchecked") && !clauses.Exists(clause => IsAFindingOf(seat, clause));

    /// <summary>Nobody can tell who "he" is after "2 was right about 3". After "I checked 2 for 3", "hang 2" and "2:" it is 2.</summary>
    bool IsUnclear(Seat seat, int turn) => clauses.Take(turn).SelectMany(clause => clause.Named).Distinct().Count() > 1
        && !clauses.Exists(clause => IsAFindingOf(seat, clause)
            || (clause.Named.Contains(seat) && (clause.IsBareName || clause.Has(Sense.I, Sense.Against))));

    static bool IsAFindingOf(Seat seat, Clause clause) => clause.Named.Contains(seat) && Testimony.TellsHow(clause);

    bool FindsOut => role is not null && Abilities.FindsOut(role.Id);

    /// <summary>"2 or 3 is evil", "one of them is evil": that speaks a little against each. A Seer never learns more.</summary>
    bool IsAChoice(Clause clause) => named.Count > 1 && (role?.Id == RoleIds.Psychic
        || (clause.Named.Count() != 1 && Phrases.Says(clause.Words, village.Setup.BotLines["hear.choice"])));

    bool Begins(Clause clause, string topic) => village.Setup.BotLines[topic].Contains(Phrases.Plain(clause.Words).Trim().Split(' ')[0]);

    Remark SmallTalk()
    {
        var disputed = clauses.Select(Claim.DisputedIn).FirstOrDefault(role => role is not null);
        var asked = clauses.FindLast(clause => clause.Mood == Mood.Asked && clause.Cues.Count > 1);
        if (named.Count == 0 && village.IsPlotting(speaker) && new LeagueTalk(clauses).IsRefusal) return new("", Gist: Gist.Vouch);
        if (Says("hear.believed")) return new("", speaker, Gist.AsksOpinion);
        // "Are you town"
        var kind = Kind == Gist.Nothing && asked is not null && IsJudged(asked) ? Gist.Question : Kind;
        if (named.Count == 0) return disputed is null ? new("", Gist: kind) : new("", Gist: Gist.Suspicion) { Disputed = disputed.Id };
        // "Ursula, what do you think of Mabel?" is about Mabel, but "Ursula, do you trust anybody?" is about nobody yet.
        if (asked?.Named.LastOrDefault() is { } other && (Says("hear.opinion") || IsJudged(asked)))
            return new("", other, Gist.AsksOpinion) { IsCharge = asked.Has(Sense.Against) && !asked.Has(Sense.Asks) };
        if (kind != Gist.Nothing || Says("hear.thanks")) return new("", named[0], kind);
        // "3 tomorrow, 2 tonight" asks for 2.
        return new("", named.Find(seat => !CanWait(seat)) ?? named[0], Gist.Mention)
        {
            IsCharge = clauses.TrueForAll(clause => clause.IsBareName && (village.Phase == Phase.Night || !clause.Has(Sense.Later))),
        };
    }

    /// <summary>"3 tomorrow, hang him" can wait, but "3 checks me tomorrow, kill him" cannot.</summary>
    bool CanWait(Seat? about)
    {
        return clauses.Exists(clause => clause.Has(Sense.Later) && IsAboutThem(clause)
            && (clause.IsBareName || clause.Has(Sense.Against, Sense.For) || !clauses.Exists(IsOrderForTonight)));

        bool IsOrderForTonight(Clause clause) => clause.Has(Sense.Against) && !clause.Has(Sense.Later) && IsAboutThem(clause);

        bool IsAboutThem(Clause clause) => clause.Named.Any() ? clause.Named.Contains(about) : clause.Has(Sense.Them);
    }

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
