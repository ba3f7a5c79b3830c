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
        beginning = line.SaysNothing || alone is [{ Gist: Gist.TakenBack, About: null }] ? $"{line.Text}, " : "";
        // In a league each line is an order, and the last one holds.
        var isForgotten = village.Clock.Time > lastSaidAt + SecondsOfMemory || village.IsPlotting(speaker);
        lastSaidAt = village.Clock.Time;
        if (!isForgotten && Continue(line, alone) is var news && news.Exists(remark => !alone.Exists(remark.SaysTheSameAs)))
        {
            if (beginning == "") passage = $"{passage}\n{line.Text}";
            return news.ConvertAll(remark => remark with { Claim = alone[0].Claim });
        }
        // "I am telling you" ends nothing.
        if (alone is not [{ Gist: Gist.Nothing or Gist.TakenBack, About: null, Claim: null }]) passage = line.Text;
        return alone;
    }

    /// <summary>What the passage says with this line, and did not say before it.</summary>
    List<Remark> Continue(HumanLine line, List<Remark> alone)
    {
        var last = Read(passage);
        var before = Understanding.Of(last);
        // A result does not begin with "you" or "liar".
        var isOpen = IsOpen(last, before) && !line.Says("hear.you");
        // "Wrong one!"
        if (alone is [{ Gist: Gist.TakenBack, About: null }]) return last.IsCorrection ? [] : TakeBack(before);
        if (!isOpen && !line.IsCorrection && !line.RefersBack && line.ClaimedRole is null) return [];
        var together = Understanding.Of(Read($"{passage}\n{line.Text}"));
        var news = together.FindAll(remark => remark.IsFinding && !before.Exists(said => said.SaysTheSameAs(remark)));
        if (line.IsCorrection)
            return [.. news, .. TakeBack(before.Where(said => !together.Exists(remark => remark.About == said.About && remark.IsVerdict)
                || (line.MeansAnother && alone.Exists(remark => remark.About != said.About && remark.IsVerdict && remark.SpeaksFor == said.SpeaksFor))))];
        // "You are lying", after "2 is innocent", is not about 2. But "he is innocent", after "2 is evil", is.
        if (before.Exists(said => news.Exists(remark => remark.Gist != Gist.Vouch && said.Contradicts(remark)))) return [];
        // "3 isn't", after "2 is innocent", accuses 3, or answers somebody else and pleads for them.
        if (alone.Find(said => news.Exists(said.Contradicts)) is { } unclear) return [unclear with { Gist = Gist.Mention }];
        // Whom "he is lying" is about is a guess, unless the last line has promised a result or this one tells how it was found.
        return isOpen || line.Named.Count > 0 || line.ClaimedRole is not null || line.Clauses.Exists(Testimony.TellsHow) ? news
            : news.ConvertAll(remark => remark.Gist == Gist.Proof ? remark with { Gist = Gist.Suspicion } : remark);
    }

    HumanLine Read(string text) => new(text, speaker, village, role);

    static List<Remark> TakeBack(IEnumerable<Remark> said) =>
        [.. said.Where(remark => remark.IsVerdict).Select(remark => new Remark("", remark.About, Gist.TakenBack))];

    /// <summary>"I checked 2" and "2 is" promise more, "I watched 2, nobody came" does not.</summary>
    static bool IsOpen(HumanLine line, List<Remark> remarks) => remarks is [{ Gist: Gist.News or Gist.Mention, About: { } seat }]
        && line.Clauses[^1] is { Mood: Mood.Stated } last && last.Named.Contains(seat)
        && (Testimony.IsFinding(last) || last.Cues.SkipWhile(cue => cue.Seat != seat).All(cue => cue.SaysLittle || cue.Sense == Sense.Is));
}
