/*
 * Binds arrows and dots to a set of shelves. Clicks only ask the shelves for a page; the display
 * changes when the shelves announce the page they settled on, so both stay in step.
 */
using Avalonia.Controls.Shapes;

namespace Hollowmere.Game;

/// <summary>Two arrows and a dot for each page. It hides when there is nothing to turn.</summary>
public sealed partial class ShopPager : UIController
{
    public ShopPager() => InitializeComponent();

    /// <summary>
    /// Call it once for each pager, as every call adds another set of handlers.
    /// </summary>
    public void Follow(ShopCategoryController shelves)
    {
        // No check of the range is needed, because SetPage clamps the number.
        PreviousButton.Click += (_, _) => shelves.SetPage(shelves.CurrentPage - 1);
        NextButton.Click += (_, _) => shelves.SetPage(shelves.CurrentPage + 1);
        shelves.OnPageChanged.Listen(page =>
        {
            // Dots are added and removed at the end only, since each keeps the page number it was
            // made with: going from 5 pages to 3 drops 5, then 4.
            var pips = PipContainer.Children;
            while (pips.Count > shelves.TotalPages) pips.RemoveAt(pips.Count - 1);
            while (pips.Count < shelves.TotalPages) pips.Add(Pip(shelves, pips.Count + 1));
            foreach (var (index, pip) in pips.Index()) pip.Classes.Set("current", index + 1 == page);
            (IsVisible, PreviousButton.IsEnabled, NextButton.IsEnabled) = (pips.Count > 1, page > 1, page < pips.Count);
        });
    }

    static Button Pip(ShopCategoryController shelves, int page)
    {
        var pip = new Button { Name = $"page{page}", Classes = { "bare" }, Focusable = false, Content = new Ellipse() };
        pip.Click += (_, _) => shelves.SetPage(page);
        return pip;
    }
}
