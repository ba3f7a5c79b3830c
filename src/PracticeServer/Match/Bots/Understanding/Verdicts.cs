namespace Hollowmere.PracticeServer;

/// <summary>What one line says of everybody whom it accuses or defends.</summary>
/// <param name="areFindings">Whether the speaker's role finds things out.</param>
sealed class Verdicts(bool areFindings)
{
    readonly Dictionary<Seat, Remark> each = [];

    public IReadOnlyDictionary<Seat, Remark> Each => each;

    /// <summary>Accusations come first.</summary>
    public List<Remark> InOrder => [.. each.Values.OrderBy(remark => remark.Gist == Gist.Vouch)];

    /// <param name="takesBack">Whether the speaker corrects what they have said before.</param>
    public void Note(Remark remark, bool takesBack = false)
    {
        if (!each.TryGetValue(remark.About!, out var before)) each[remark.About!] = remark;
        else if ((before.Gist == Gist.Vouch) == (remark.Gist == Gist.Vouch))
            each[remark.About!] = (remark.Gist == Gist.Proof ? remark : before) with { IsCharge = before.IsCharge || remark.IsCharge };
        // Blame outweighs praise, but no hunch outweighs what a Constable has found out: "2 is innocent, or the Ringleader".
        else if (before.Gist == Gist.Vouch ? remark.Gist == Gist.Proof || !areFindings : takesBack) each[remark.About!] = remark;
    }

    /// <summary>Of several callers any may be the murderer.</summary>
    public void NoteCallers(List<Seat> callers, Gist blame) =>
        callers.ForEach(caller => Note(new("", caller, callers.Count > 1 ? Gist.Suspicion : blame)));
}
