namespace Hollowmere.PracticeServer;

/// <summary>
/// What a human says to the same listeners, line after line. Many write as they speak: "I checked 2" and then "evil", or "2 is evil" and
/// then "no, I mean 3". So a line that goes on, adds or corrects is read together with those before it.
/// </summary>
sealed class Monologue(Seat speaker, Village village)
{
    /// <summary>After so long nobody remembers what the last line was about.</summary>
    const double SecondsOfMemory = 60;

    /// <summary>What was said so far, and a sigh that begins the next line: "wait", "sorry", "and".</summary>
    string passage = "", beginning = "";

    double lastSaidAt;
    Role? role;

    /// <param name="knownAs">The role that they have claimed before.</param>
    public List<Remark> GoOn(string text, Role? knownAs)
    {
        role = knownAs;
        var line = Read(beginning + text);
        var alone = Understanding.Of(line);
        beginning = line.SaysNothing || IsTakenBack(alone) ? $"{line.Text.TrimEnd('.', '!', ' ')}, " : "";
        // In a league each line is an order, and the last one holds.
        var isForgotten = village.Clock.Time > lastSaidAt + SecondsOfMemory || village.IsPlotting(speaker);
        lastSaidAt = village.Clock.Time;
        if (!isForgotten && Continue(line, alone) is var news && news.Exists(remark => !alone.Exists(remark.SaysTheSameAs)))
        {
            if (beginning == "") passage = $"{passage}\n{line.Text}";
            return news.ConvertAll(remark => remark with { Claim = alone[0].Claim });
        }
        // "I am telling you" ends nothing, but "I watched 2" begins something even if 2 is dead.
        if (line.MentionsAnybody
            || (!line.SaysNothing && alone is not [{ Gist: Gist.Nothing or Gist.TakenBack, About: null, Claim: null }])) passage = line.Text;
        return alone;
    }

    /// <summary>What the passage says with this line, and did not say before it.</summary>
    List<Remark> Continue(HumanLine line, List<Remark> alone)
    {
        var last = Read(passage);
        var before = Understanding.Of(last);
        if (IsTakenBack(alone)) return last.IsObjection ? [] : TakeBack(before);
        // "You" and "liar" answer somebody, and are no result.
        var isResult = IsOpen(last, before) && !line.Says("hear.you");
        if (!isResult && !line.IsObjection && !line.RefersBack && line.ClaimedRole is null) return [];
        var together = Understanding.Of(Read($"{passage}\n{line.Text}"));
        var news = together.FindAll(remark => remark.IsFinding && !before.Exists(said => said.SaysTheSameAs(remark)));
        if (line.IsObjection)
            return [.. news, .. TakeBack(before.Where(said => IsReplaced(said, together) || IsMistaken(said, line, alone)))];
        // "You are lying", after "2 is innocent", is not about 2. But "he is innocent", after "2 is evil", is.
        if (before.Exists(said => news.Exists(remark => !remark.SpeaksFor && said.Contradicts(remark)))) return [];
        // "3 isn't", after "2 is innocent", accuses 3, or answers somebody else and pleads for them.
        if (alone.Find(said => news.Exists(said.Contradicts)) is { } unclear) return [unclear with { Gist = Gist.Mention }];
        var isGuess = !isResult && line.Named.Count == 0 && line.ClaimedRole is null && !line.Clauses.Exists(Testimony.TellsHow);
        return isGuess ? news.ConvertAll(AsAHunch) : news;
    }

    HumanLine Read(string text) => new(text, speaker, village, role);

    /// <summary>"Wrong one!"</summary>
    static bool IsTakenBack(List<Remark> remarks) => remarks is [{ Gist: Gist.TakenBack, About: null }];

    static List<Remark> TakeBack(IEnumerable<Remark> said) =>
        [.. said.Where(remark => remark.IsVerdict).Select(remark => new Remark("", remark.About, Gist.TakenBack))];

    /// <summary>"2 is evil", before "I mean 3"</summary>
    static bool IsReplaced(Remark said, List<Remark> together) =>
        !together.Exists(remark => remark.About == said.About && remark.IsVerdict);

    /// <summary>"2 is evil", before "sorry, 3 is evil"</summary>
    static bool IsMistaken(Remark said, HumanLine line, List<Remark> alone) => line.MeansAnother
        && alone.Exists(remark => remark.IsVerdict && remark.About != said.About && remark.SpeaksFor == said.SpeaksFor);

    /// <summary>Nobody can be sure whom "he is lying" is about, if no result was promised.</summary>
    static Remark AsAHunch(Remark remark) => remark.Gist == Gist.Proof ? remark with { Gist = Gist.Suspicion } : remark;

    /// <summary>"I checked 2" and "2 is" promise a result, "I watched 2, nobody came" does not.</summary>
    static bool IsOpen(HumanLine line, List<Remark> remarks) => remarks is [{ Gist: Gist.News or Gist.Mention, About: { } seat }]
        && line.Clauses[^1] is { Mood: Mood.Stated } last && last.Named.Contains(seat)
        && (Testimony.IsFinding(last) || last.Cues.SkipWhile(cue => cue.Seat != seat).All(cue => cue.SaysLittle || cue.Sense == Sense.Is));
}
