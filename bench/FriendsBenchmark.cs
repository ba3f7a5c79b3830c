using Avalonia.Media.Imaging;

namespace Hollowmere.Bench;

/// <summary>A friend comes or goes while the drawer is open: frames from the message to the pixels.</summary>
sealed class FriendsBenchmark : Benchmark
{
    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        using var target = new RenderTargetBitmap(new(1280, 720));
        var panel = r.AtHome().Click("FriendsButton").Settle().Find<FriendsPanelController>();

        // In turns, so that a busy machine slows both alike. The first turn warms up.
        var turns = Enumerable.Range(0, 6).Select(_ => (Many: MedianFrame(500), Few: MedianFrame(5))).ToList()[1..];
        yield return Ratio("One status changes among 500 friends, against one among 5",
            Median(turns.Select(turn => turn.Many)), Median(turns.Select(turn => turn.Few)), atMost: 1.5);

        double MedianFrame(int count)
        {
            var friends = Enumerable.Range(1, count)
                .Select(id => new Friend($"Friend{id * 7919 % 1000}", id, ActivityStatus.Online, id % 9 == 1));
            r.Hear(new Server.FriendListMessage { friends = [.. friends] }).Settle();
            return Median(Enumerable.Range(0, 40).Select(frame => Milliseconds(() =>
            {
                var status = frame % 2 == 0 ? ActivityStatus.Offline : ActivityStatus.Online;
                r.Services.NetworkService.Hear(new Server.FriendUpdateMessage { AccountID = 1, Status = status });
                r.Window.UpdateLayout();
                target.Render(panel);
            })));
        }
    }
}
