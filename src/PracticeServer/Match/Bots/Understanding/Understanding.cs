namespace Hollowmere.PracticeServer;

/// <summary>
/// Makes what sense it can of a human's line. <see cref="Vocabulary"/> knows its words, <see cref="Sentence"/> cuts them into clauses, and
/// <see cref="Claim"/>, <see cref="Testimony"/> and <see cref="Opinions"/> find what these say. What bots cannot follow is small talk, and
/// changes nobody's mind.
/// </summary>
static class Understanding
{
    public static List<Remark> Of(string text, Seat speaker, Village village) => Of(new(text, speaker, village));

    /// <returns>One remark for each who is accused or defended, accusations first; else one, about whoever is named first.</returns>
    public static List<Remark> Of(HumanLine line)
    {
        var remarks = new Judgements(line).InOrder;
        if (remarks.Count == 0) remarks = new Testimony(line).Clues;
        if (remarks.Count == 0) remarks = [new SmallTalk(line).Remark];
        return remarks.ConvertAll(remark => remark with { Claim = line.ClaimedRole?.Id, CanWait = line.CanWait(remark.About) });
    }

    public static bool Names(string line, Seat seat, Village village) =>
        Phrases.Says(line, Vocabulary.Of(village.Setup.BotLines).NamesOf(seat));
}
