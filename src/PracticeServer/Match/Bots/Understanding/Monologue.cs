namespace Hollowmere.PracticeServer;

/// <summary>
/// What a human says to the same listeners, line after line. Many write as they speak: "I checked 2" and then "evil", or "2 is evil" and
/// then "no, 3". So a line that says too little by itself is read together with those before it. Whatever else is said in passing changes
/// nothing.
/// </summary>
sealed class Monologue(Seat speaker, Village village)
{
    /// <summary>After so long nobody remembers what the last line was about.</summary>
    const double SecondsOfMemory = 60;

    /// <summary>In letters. All of it is read again with each line.</summary>
    const int LongestPassage = 600;

    /// <summary>What was said so far, and a sigh that begins the next line: "wait", "sorry", "and".</summary>
    string passage = "", beginning = "";

    /// <summary>Whom the last line that judged anybody accused or cleared.</summary>
    List<Remark> lastVerdicts = [];

    double lastSaidAt;
    Seat? lastAccused;
    Role? role;

    /// <param name="knownAs">The role that they have claimed before.</param>
    public List<Remark> GoOn(string text, Role? knownAs)
    {
        role = knownAs;
        var isForgotten = village.Clock.Time > lastSaidAt + SecondsOfMemory || passage.Length + beginning.Length > LongestPassage;
        // A trial begins a new talk. In a league each line is an order, and the last one holds.
        if (isForgotten || IsNewTrial || village.IsPlotting(speaker))
            (passage, beginning, lastVerdicts) = (AboutTheAccused, "", []);
        (lastSaidAt, lastAccused) = (village.Clock.Time, Accused);
        var line = Read(beginning + text);
        // In a trial "he is evil" is about the accused, unless the speaker has named somebody else since.
        if (Accused is { } he && line.JudgesThem && Read(passage).Named.LastOrDefault() == he) line = Read(AboutTheAccused + line.Text);
        var remarks = Hear(line);
        if (remarks.Exists(remark => remark.IsVerdict)) lastVerdicts = remarks;
        return remarks;
    }

    /// <summary>Whoever else stands trial.</summary>
    Seat? Accused => village.OnTrial == speaker ? null : village.OnTrial;

    /// <summary>
    /// Whether somebody has been put on trial of whom the speaker has not just spoken: what was said of the accused can still be corrected.
    /// </summary>
    bool IsNewTrial => Accused is { } he && he != lastAccused && !Read(passage).Named.Contains(he);

    /// <summary>"3?"</summary>
    string AboutTheAccused => Accused is { } he ? $"{he.Position + 1}?\n" : "";

    List<Remark> Hear(HumanLine line)
    {
        var alone = Understanding.Of(line);
        // "Wrong one!"
        var isTakenBack = alone is [{ Gist: Gist.TakenBack, About: null }];
        beginning = line.SaysNothing || isTakenBack ? $"{line.Text.TrimEnd('.', '!', ' ')}, " : "";
        if (isTakenBack && lastVerdicts.Count > 0) return TakeBack(lastVerdicts);
        if (Continue(line, alone) is var news && news.Exists(remark => !alone.Exists(remark.SaysTheSameAs)))
        {
            passage = $"{passage}\n{line.Text}";
            return news.ConvertAll(remark => remark with { Claim = alone[0].Claim });
        }
        // "I am telling you" ends nothing, but "I watched 2" begins something even if 2 is dead.
        if (line.Clauses.Exists(clause => clause.NamesAnybody)) passage = line.Text;
        // "I checked him" and "I am the Constable" leave it open who he is.
        else if (line.FoundThemOut || line.ClaimedRole is not null) passage = $"{passage}\n{line.Text}";
        else if (!line.SaysNothing && alone is not [{ Gist: Gist.Nothing, About: null }]) passage = AboutTheAccused + line.Text;
        return alone;
    }

    /// <summary>What the passage says with this line, and did not say before it.</summary>
    List<Remark> Continue(HumanLine line, List<Remark> alone)
    {
        var soFar = Read(passage);
        var before = Understanding.Of(soFar);
        // "3 is inocent" can be corrected. "Sorry, guilty!", in the trial of 3, is only a vote.
        var isCorrected = line.IsCorrection && soFar.Clauses.Exists(clause => clause.Mood == Mood.Stated && clause.NamesAnybody);
        var isAwaited = soFar.PromisesAResult || before.Exists(remark => remark.IsVerdict) || line.FoundThemOut || isCorrected;
        // "3 is evil", after "I checked 3"
        var isAboutTheSame = line.Named is [var one] && soFar.Named.Contains(one);
        if (!isAwaited || !(line.GoesOn || isAboutTheSame)) return [];
        var together = Understanding.Of(Read($"{passage}\n{line.Text}"));
        var news = together.FindAll(remark => remark.IsFinding && !before.Exists(said => said.SaysTheSameAs(remark)));
        if (line.IsObjection) return [.. news, .. TakeBack(before.FindAll(said => IsReplaced(said) || IsMistaken(said)))];
        // "3 isn't", after "2 is innocent", accuses 3, or answers somebody else and pleads for them.
        if (alone.Find(said => news.Exists(said.Contradicts)) is { } unclear) return [unclear with { Gist = Gist.Mention }];
        // "Good" and "he isn't", after "2 is evil", answer somebody else. After "I checked him" they are the result.
        var isResult = soFar.PromisesAResult || line.Clauses.Exists(clause => clause.TellsHow);
        return !isResult && before.Exists(said => news.Exists(said.Contradicts)) ? [] : news;

        // "2 is evil", before "I mean 3"
        bool IsReplaced(Remark said) => !together.Exists(remark => remark.About == said.About && remark.IsVerdict);

        // "2 is evil", before "sorry, 3 is evil"
        bool IsMistaken(Remark said) => line.IsCorrection
            && alone.Exists(remark => remark.About != said.About && remark.SaysTheSameAs(said with { About = remark.About }));
    }

    static List<Remark> TakeBack(List<Remark> said) =>
        [.. said.Where(remark => remark.IsVerdict).Select(remark => new Remark("", remark.About, Gist.TakenBack))];

    HumanLine Read(string text) => new(text, speaker, village, role);
}
