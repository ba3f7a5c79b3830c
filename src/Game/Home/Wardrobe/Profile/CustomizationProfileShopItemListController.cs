using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>Every scroll, or every taunt: first those that are for sale. It is built anew at each showing, a card a frame.</summary>
public sealed class CustomizationProfileShopItemListController(ItemType itemType, Action<Shop.CommonItemData> buy) : UIController
{
    /// <summary>The cards of taunts are as tall as the popup, because there are only four, which stand side by side.</summary>
    readonly double cardHeight = itemType == ItemType.Scroll ? 186 : 426;

    readonly List<CustomizationProfileShopListItem> cells = [];

    protected override void Start()
    {
        Listen(Services.ShopService.OnProductPurchaseResult, _ => cells.ForEach(cell => cell.ShowStock()));
        Run(Fill());
    }

    IEnumerable<Wait> Fill()
    {
        var grid = new UniformGrid { Columns = 4, VerticalAlignment = Avalonia.Layout.VerticalAlignment.Top };
        KeyboardNavigation.SetTabNavigation(grid, KeyboardNavigationMode.Once);
        cells.Clear();
        Content = new Border
        {
            Background = Palette.Brush("Night"), CornerRadius = new(10), Padding = new(5), Child = new ScrollViewer { Content = grid },
        };
        foreach (var item in Services.CustomizationService.GetCommonData(itemType).Values.Where(item => item.id >= 0)
            .OrderByDescending(item => Services.ShopService.ItemExists(item.ShopCategoryType, item.id))
            .ThenBy(item => item.Name, Alphabet.Order).ThenBy(item => item.id))
        {
            yield return Wait.Frame;
            cells.Add(new(item, buy) { Height = cardHeight });
            grid.Children.Add(cells[^1]);
        }
    }
}
