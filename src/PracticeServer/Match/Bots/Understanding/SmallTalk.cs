namespace Hollowmere.PracticeServer;

/// <summary>What a line is that neither accuses nor defends anybody: a question, a greeting, a call.</summary>
sealed class SmallTalk(HumanLine line)
{
    readonly Clause? asked = line.Clauses.FindLast(clause => clause.Mood == Mood.Asked && clause.Cues.Count > 1);

    public Remark Remark => line.Village.IsDaylight && line.Says("hear.believed") && !line.Says("hear.why")
        ? new("", line.Speaker, Gist.AsksOpinion)
        : line.Named.Count == 0 ? AboutNobody : AskedAbout ?? AboutTheFirst;

    Remark AboutNobody => line.Village.IsPlotting(line.Speaker) && new LeagueTalk(line.Clauses).IsRefusal ? new("", Gist: Gist.Vouch)
        : line.Clauses.Select(Claim.DisputedIn).FirstOrDefault(role => role is not null) is { } disputed
            ? new("", Gist: Gist.Suspicion) { Disputed = disputed.Id }
            : new("", Gist: Kind);

    /// <summary>"Ursula, what do you think of Mabel?" is about Mabel, but "whom do you suspect, Ursula?" is about nobody yet.</summary>
    Remark? AskedAbout => asked?.Named.LastOrDefault() is { } other
        && (line.Says("hear.opinion") || (AsksForAJudgement && Kind != Gist.AsksWhom))
        ? new("", other, Gist.AsksOpinion) { IsCharge = asked.Has(Sense.Against) && !asked.Has(Sense.Asks) } : null;

    Remark AboutTheFirst => Kind != Gist.Nothing || line.Says("hear.thanks") ? new("", line.Named[0], Kind)
        // "3 tomorrow, 2 tonight" asks for 2.
        : new("", line.Named.Find(seat => !line.CanWait(seat)) ?? line.Named[0], Gist.Mention)
        {
            IsCall = line.Clauses.TrueForAll(clause =>
                clause.IsBareName && (line.Village.Phase == Phase.Night || !clause.Has(Sense.Later))),
        };

    Gist Kind => line.Clauses.Exists(clause => clause.Has(Sense.TakenBack) && (clause.IsTakenBack || line.Named.Count > 0)) ? Gist.TakenBack
        : line.Says("hear.killer") ? Gist.AsksKiller
        : line.Says("hear.sight") ? Gist.AsksSight
        : line.Says("hear.whom") ? Gist.AsksWhom
        : line.Says("hear.why") ? Gist.AsksWhy
        : line.Says("hear.advice") ? Gist.AsksAdvice
        : line.Says("hear.greeting") && !line.Clauses.Exists(clause => clause.IsFinding) ? Gist.Greeting
        : asked is null && line.Says("hear.thanks") ? Gist.Nothing
        : line.Says("hear.ask") || (line.Named.Count == 0 && line.HasQuestionMark) ? Gist.Question
        : line.Named.Count > 0 && line.Clauses.Exists(clause => clause.IsFinding) ? Gist.News
        // "Are you town"
        : AsksForAJudgement ? Gist.Question : Gist.Nothing;

    bool AsksForAJudgement =>
        asked?.Has(Sense.Evil, Sense.Blame, Sense.Deceit, Sense.Praise, Sense.Against, Sense.For, Sense.Role) == true;
}
