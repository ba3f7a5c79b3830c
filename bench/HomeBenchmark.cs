using static Hollowmere.Game.HomeSceneController;

namespace Hollowmere.Bench;

/// <summary>
/// The longest frame on opening each view of the home scene, and on paging through wares and choices, against a whole repaint.
/// A frame is the clock's step, layout and painting. Every member of <see cref="View"/> is measured, so a new view joins by itself.
/// Each round has a new scene, which builds its views anew; the first only warms the code, and the median of the others counts.
/// </summary>
sealed class HomeBenchmark : Benchmark
{
    const int Rounds = 5, FramesToWatch = 30, AtMost = 5;

    public override IEnumerable<Figure> Run()
    {
        using var r = new Rehearsal();
        var window = r.Canvas!;
        r.OwningEverything();
        var times = new List<(string What, double Longest, double Repaint)>();
        for (var round = 0; round <= Rounds; round++)
        {
            if (round == 1) times.Clear();
            var home = r.Show(new BigHomeSceneController());
            foreach (var view in Enum.GetValues<View>().Where(view => view != View.None).Reverse())
                times.Add(($"opening the view {view}", Longest(() => home.ShowView(view)), Repaint()));

            home.ShowView(View.Customization);
            var wardrobe = r.Settle().Find<CustomizationViewController>();
            times.Add(("paging through the wardrobe's choices", TryOnEverything(wardrobe).Max(), Repaint()));

            home.ShowView(View.Shop);
            times.Add(("paging through all wares", PageThrough(r.Settle().Find<ShopController>()).Max(), Repaint()));
        }
        return [.. times.GroupBy(time => time.What).Select(same => Ratio($"The longest frame on {same.Key} against a whole repaint",
            Median(same.Select(time => time.Longest)), Median(same.Select(time => time.Repaint)), AtMost))];

        IEnumerable<double> PageThrough(ShopController shop)
        {
            foreach (var category in Enumerable.Reverse(r.Services.ShopService.GetCategory()))
            {
                yield return Longest(() => shop.ShowCategory(category.Type));
                while (r.All<ShopCategoryController>().FirstOrDefault() is { } shelves && shelves.CurrentPage < shelves.TotalPages)
                    yield return Longest(() => shelves.SetPage(shelves.CurrentPage + 1));
            }
        }

        IEnumerable<double> TryOnEverything(CustomizationViewController wardrobe)
        {
            foreach (var type in ItemKind.All.Where(kind => kind.Heading != "").Select(kind => kind.Type))
            {
                yield return Longest(() => wardrobe.OnSelectCustomizationType(type));
                var popup = r.Find<CustomizationSelectionPopupController>();
                for (var page = 2; page <= popup.TotalPages; page++) yield return Longest(() => popup.LoadPage(page));
                popup.Close();
            }
        }

        double Longest(Action action)
        {
            // Each view answers for its own frames, not for what those before it have left to be collected. Only the young objects go:
            // full collections, one after the other, give memory back to the system, and the frame would have to fetch it again.
            GC.Collect(0);
            var longest = Frame(action);
            for (var frame = 0; frame < FramesToWatch || r.Clock.IsWorkingInBackground; frame++) longest = Math.Max(longest, Frame(null));
            return longest;
        }

        double Repaint() => Median(Enumerable.Range(0, 9).Select(_ => Frame(null, mustPaint: true)));

        double Frame(Action? action, bool mustPaint = false)
        {
            var (before, backdrop) = (window.Frames, r.Find<HomeSceneController>().Content as Visual);
            // The compositor takes a new frame only when it has shown the last.
            Thread.Sleep(4);
            return Milliseconds(() =>
            {
                action?.Invoke();
                if (mustPaint) backdrop!.InvalidateVisual();
                r.Clock.Step(HandCrank.FrameSeconds);
                if (!SpinWait.SpinUntil(() => window.Paint() > before || !mustPaint, 2000))
                    throw new InvalidOperationException("Nothing was painted.");
            });
        }
    }
}
