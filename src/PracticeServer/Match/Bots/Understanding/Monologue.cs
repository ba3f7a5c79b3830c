namespace Hollowmere.PracticeServer;

/// <summary>
/// What a human says to the same listeners, line after line. Many write as they speak: "I checked 2" and then "evil", or "2 is evil" and
/// then "no, I mean 3". So a line that goes on or corrects is read together with those before it.
/// </summary>
sealed class Monologue(Seat speaker, Village village)
{
    /// <summary>After so long nobody remembers what the last line was about.</summary>
    const double SecondsOfMemory = 30;

    string passage = "";
    double lastSaidAt;

    /// <param name="role">The role that the listeners know them by.</param>
    public List<Remark> GoOn(string line, Role? role)
    {
        var alone = Understanding.Of(line, speaker, village, role);
        // In a league each line is an order, and the last one holds.
        var isForgotten = village.Clock.Time > lastSaidAt + SecondsOfMemory || village.IsPlotting(speaker);
        lastSaidAt = village.Clock.Time;
        if (!isForgotten && Continue(line, alone[0], role) is { Count: > 0 } news)
            return news.ConvertAll(remark => remark with { Claim = alone[0].Claim });
        passage = line;
        return alone;
    }

    /// <summary>What the passage says with this line, and did not say before it.</summary>
    List<Remark> Continue(string line, Remark alone, Role? role)
    {
        var before = Understanding.Of(passage, speaker, village, role);
        // "Wrong one!"
        if (alone is { Gist: Gist.TakenBack, About: null }) return TakeBack(before);
        // "You are lying", after "2 is innocent", neither goes on nor corrects, and is not about 2.
        if (!IsOpen(before) && !new HumanLine(line, speaker, village).IsCorrection) return [];
        passage = $"{passage}\n{line}";
        var together = Understanding.Of(passage, speaker, village, role);
        return
        [
            .. together.Where(remark => remark.IsFinding && !before.Exists(said => said.About == remark.About && said.Gist == remark.Gist)),
            .. TakeBack(before.Where(said => !together.Exists(remark => remark.About == said.About && remark.IsVerdict))),
        ];
    }

    static List<Remark> TakeBack(IEnumerable<Remark> said) =>
        [.. said.Where(remark => remark.IsVerdict).Select(remark => new Remark("", remark.About, Gist.TakenBack))];

    /// <summary>"I checked 2" and "2 is" promise more, "I watched 2, nobody came" does not.</summary>
    bool IsOpen(List<Remark> remarks) => remarks is [{ Gist: Gist.News or Gist.Mention, About: { } seat }]
        && new HumanLine(passage, speaker, village).Clauses[^1] is { Mood: Mood.Stated } last && last.Named.Contains(seat)
        && (Testimony.IsFinding(last) || last.Cues.SkipWhile(cue => cue.Seat != seat).All(cue => cue.SaysLittle || cue.Sense == Sense.Is));
}
