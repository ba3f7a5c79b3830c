/*
 * Raises a wish for a page and waits: a click moves nothing here until Show is called. Show
 * matches the dots to the page count and remembers the page from which the arrows count. By
 * disabling the arrows at the ends it keeps their wishes between 1 and the last page.
 */
using Avalonia.Controls.Shapes;

namespace Hollowmere.Game;

/// <summary>Two arrows and a dot for each page, counted from 1. It hides when there is nothing to turn.</summary>
public sealed partial class Pager : UIController
{
    int currentPage;

    public Pager()
    {
        InitializeComponent();
        PipLeft.Click += (_, _) => OnPageWanted.Raise(currentPage - 1);
        PipRight.Click += (_, _) => OnPageWanted.Raise(currentPage + 1);
    }

    public Signal<int> OnPageWanted { get; } = new();

    public void Show(int page, int totalPages)
    {
        var pips = PipContainer.Children;
        while (pips.Count > totalPages) pips.RemoveAt(pips.Count - 1);
        while (pips.Count < totalPages) pips.Add(Pip(pips.Count + 1));
        // Index() counts from 0 and pages from 1, so for page 3 the dot at index 2 becomes current
        // and stops taking clicks.
        foreach (var (index, pip) in pips.Index())
        {
            var isCurrent = index + 1 == page;
            pip.Classes.Set("current", isCurrent);
            pip.IsHitTestVisible = !isCurrent;
        }
        currentPage = page;
        IsVisible = pips.Count > 1;
        PipLeft.IsEnabled = page > 1;
        PipRight.IsEnabled = page < pips.Count;
    }

    Button Pip(int page)
    {
        var pip = new Button { Name = $"page{page}", Classes = { "bare" }, Focusable = false, Content = new Ellipse() };
        pip.Click += (_, _) => OnPageWanted.Raise(page);
        return pip;
    }
}
