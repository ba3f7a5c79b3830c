namespace Hollowmere.PracticeServer;

/// <summary>
/// Makes what sense it can of a human's line, which <see cref="HumanLine"/> has cut into clauses: whom it accuses or defends
/// (<see cref="Judgements"/>), or else which roles it gives somebody (<see cref="Testimony"/>). What bots cannot follow is
/// <see cref="SmallTalk"/>, and changes nobody's mind.
/// </summary>
static class Understanding
{
    public static List<Remark> Of(string text, Seat speaker, Village village) => Of(new(text, speaker, village));

    /// <returns>
    /// One remark for each who is accused or defended, accusations first; else one for each whose possible roles it lists; else
    /// a single one.
    /// </returns>
    public static List<Remark> Of(HumanLine line)
    {
        var remarks = new Judgements(line).All();
        if (remarks.Count == 0) remarks = new Testimony(line).Clues;
        if (remarks.Count == 0) remarks = [new SmallTalk(line).Remark];
        return remarks.ConvertAll(remark => remark with { Claim = line.ClaimedRole?.Id, CanWait = line.CanWait(remark.About) });
    }

    public static bool Names(string line, Seat seat, Village village) =>
        Phrases.Says(line, Vocabulary.Of(village.Setup.BotLines).NamesOf(seat));
}
