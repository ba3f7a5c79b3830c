using Avalonia.Media.Imaging;

namespace Hollowmere.Bench;

/// <summary>A message comes, its row is chosen, and the inspector is drawn: with a long list and with a short one.</summary>
sealed class InspectorBenchmark : Benchmark
{
    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        using var target = new RenderTargetBitmap(new(620, 720));
        var network = r.OpenWorkshop().LogIn().Services.NetworkService;
        var message = Server.BaseMessage.Parse(new Server.UpdateTownPointsMessage { TownPoints = 5 }.Serialize()[..^1])!;
        var window = r.Workshop!;

        // In turns, so that a busy machine slows both alike. The first turn warms up.
        var turns = Enumerable.Range(0, 20).Select(_ => (Many: MedianFrame(10_000), Few: MedianFrame(100))).ToList()[1..];
        yield return Ratio("The inspector takes and shows a message after 10,000, against after 100",
            Median(turns.Select(turn => turn.Many)), Median(turns.Select(turn => turn.Few)), atMost: 1.5);

        double MedianFrame(int count)
        {
            window.Content = new Workbench(r.Window.Theatre.Scenes);
            var list = r.TurnTo("InspectorTab").Find<ListBox>();
            for (var heard = 0; heard < count; heard++) network.OnAnyMessage.Raise(message);
            r.Settle();
            return Median(Enumerable.Range(0, 12).Select(_ => Milliseconds(() =>
            {
                network.OnAnyMessage.Raise(message);
                list.SelectedIndex = list.ItemCount - 1;
                window.UpdateLayout();
                target.Render((Control)window.Content);
            })));
        }
    }
}
