namespace Hollowmere.Bench;

/// <summary>
/// Forty whole matches in one run of the program, each from the home scene through lobby, match and results by clicking.
/// Frames are long, and drawn only where something is clicked. The practice town lives in the same process, and is measured with it.
/// </summary>
sealed class FortyMatchesBenchmark : Benchmark
{
    const int Matches = 40;

    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        r.LogIn();
        var after = Enumerable.Range(0, Matches).Select(_ => MegabytesAfterAMatch(r)).ToList();
        Console.WriteLine($"       Megabytes after each match: {string.Join(' ', after.Select(match => $"{match.Process:0}"))}");
        var (fourth, last) = (after[3], after[^1]);
        yield return new("Memory of the process after forty matches against that after the fourth", last.Process / fourth.Process, 1.1,
            $"[{last.Process:0} MB against {fourth.Process:0} MB; living objects {last.Objects:0} MB against {fourth.Objects:0} MB]");
    }

    static (double Process, double Objects) MegabytesAfterAMatch(Rehearsal r)
    {
        r.Join(GameModeIds.Classic).TakeName("Oda").PlayToTheEnd(frameSeconds: 3).GoHome();
        if (r.Errors.Any()) throw new InvalidOperationException($"A match has gone wrong: {r.Errors.First()}");
        r.Lines.Clear();
        // A player's window goes on drawing at home, and with that lets go of the scenes before.
        for (var second = 0; second < 3; second++)
        {
            r.PointAt(r.Window);
            r.Pass(1, frameSeconds: 0.25);
        }
        // Some matches earn codes for friends, and a popup says so.
        if (r.All<FriendReferralExplainerPopupController>().Any()) r.Press(Key.Escape).Settle();
        var objects = GC.GetTotalMemory(forceFullCollection: true);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        MemorySweeper.ReturnGaps();
        return (Environment.WorkingSet / 1e6, objects / 1e6);
    }
}
