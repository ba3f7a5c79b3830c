using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>Every scroll, or every taunt: first those that are for sale. It is built anew at each showing, a row a frame.</summary>
public sealed class CustomizationProfileShopItemListController(ItemType itemType, Action<Shop.CommonItemData> buy) : UIController
{
    readonly List<CustomizationProfileShopListItem> rows = [];

    protected override void Start()
    {
        Listen(Services.ShopService.OnProductPurchaseResult, _ => rows.ForEach(row => row.ShowStock()));
        Run(Fill());
    }

    IEnumerable<Wait> Fill()
    {
        var grid = new UniformGrid
        {
            Classes = { $"{itemType}" }, Columns = itemType == ItemType.Scroll ? 2 : 1,
            VerticalAlignment = Avalonia.Layout.VerticalAlignment.Top,
        };
        KeyboardNavigation.SetTabNavigation(grid, KeyboardNavigationMode.Once);
        rows.Clear();
        Content = new ScrollViewer { Content = grid };
        foreach (var item in Services.CustomizationService.GetCommonData(itemType).Values.Where(item => item.id >= 0)
            .OrderByDescending(item => Services.ShopService.ItemExists(item.ShopCategoryType, item.id))
            .ThenBy(item => item.Name, Alphabet.Order).ThenBy(item => item.id))
        {
            yield return Wait.Frame;
            rows.Add(new(item, buy));
            grid.Children.Add(rows[^1]);
        }
    }
}
