using static Hollowmere.Game.ShopCommonCategoryController;

namespace Hollowmere.Game;

/// <summary>The market: a list of categories, the stall with the wares of the chosen one, and a counter to search and turn pages.</summary>
public sealed partial class ShopController : HomeViewController
{
    List<Shop.Category>? listed;
    Shop.CategoryType currentCategory = Shop.CategoryType.TownPoints;

    /// <param name="showWare">Opens whatever a click on the ware leads to.</param>
    public ShopController(Action<Shop.CommonItemData> showWare)
    {
        InitializeComponent();
        Shelves.TurnBy(Pager);
        Shelves.OnItemSelected.Listen(showWare);
        Shelves.OnPageChanged.Listen(_ => NoItemsPanel.IsVisible = Shelves.TotalPages == 0);
        FilterButton.Click += (_, _) => ShowFilter(!FilterPanel.IsVisible);
        FilterTextInput.TextChanged += (_, _) => Shelves.Filter = FilterTextInput.Trimmed;
        ClearFilterButton.Click += (_, _) => FilterTextInput.Clear();
        HideOwnedToggle.IsCheckedChanged += (_, _) => Shelves.HideOwned = HideOwnedToggle.IsChecked == true;
        ChronologicalButton.Click += (_, _) => Sort(SortOrder.Chronological);
        AlphabeticalButton.Click += (_, _) => Sort(SortOrder.Alphabetical);
    }

    public void ShowCategory(Shop.CategoryType type, int page = 1)
    {
        currentCategory = type;
        foreach (var row in CategoryList.Children) row.Classes.Set("chosen", Equals(row.Tag, type));
        var isRedeeming = type == Shop.CategoryType.RedeemCode;
        if (isRedeeming) RedeemWings.View ??= new ShopRedeemCodeCategoryController();
        (RedeemWings.IsShown, ShelfWings.IsShown, Counter.IsVisible) = (isRedeeming, !isRedeeming, !isRedeeming);
        NoItemsPanel.IsVisible = false;
        if (isRedeeming || Services.ShopService.GetCategory(type) is not { } category) return;
        (Shelves.Columns, Shelves.Rows) = (category.Columns, category.Rows);
        Shelves.Load(category, page);
    }

    protected override void Start()
    {
        var user = Services.UserService;
        Listen(user.OnInventoryUpdatedWithPurchaseResult, _ => Restock());
        Listen(user.OnNameChangeResult, _ => Restock());
        Listen(user.OnInventoryUpdated, Restock);
        Listen(Services.ShopService.Store.OnStoreIsInitialized, Restock);
        ShowFilter(false);
        // The stall first, its wares a frame later: each frame has about half the work.
        After(Wait.Frame, () =>
        {
            ListCategories();
            ShowCategory(currentCategory);
            if (CategoryList.Children.FirstOrDefault(row => Equals(row.Tag, currentCategory)) is { } chosen) FocusSoon(chosen);
        });
    }

    void Restock() => ShowCategory(currentCategory, Shelves.CurrentPage);

    /// <summary>The catalogue is a new one after a change of language.</summary>
    void ListCategories()
    {
        if (listed == Services.ShopService.GetCategory()) return;
        CategoryList.Children.Clear();
        foreach (var category in listed = Services.ShopService.GetCategory())
        {
            var kind = ItemKind.All.FirstOrDefault(kind => kind.Shelf == category.Type);
            var glyph = category.Type == Shop.CategoryType.RedeemCode ? "shop-code" : kind?.Glyph;
            var icon = new Icon { Glyph = glyph ?? "stall-market", Size = 24 };
            var row = new Button
            {
                Name = $"{category.Type}Category",
                Tag = category.Type,
                Content = new DockPanel { HorizontalSpacing = 10, Children = { icon, new TextBlock { Text = category.Name } } },
            };
            row.Click += (_, _) => ShowCategory(category.Type);
            CategoryList.Children.Add(row);
        }
    }

    void ShowFilter(bool isShown)
    {
        FilterPanel.IsVisible = isShown;
        // A search that is still on must not empty the shelves unseen.
        FilterButton.Classes.Set("chosen", isShown || Shelves.HideOwned || Shelves.Filter != "");
        if (isShown && !IsMobilePlatform) FocusSoon(FilterTextInput);
    }

    void Sort(SortOrder order)
    {
        Shelves.Sorting = order;
        ChronologicalButton.Classes.Set("chosen", order == SortOrder.Chronological);
        AlphabeticalButton.Classes.Set("chosen", order == SortOrder.Alphabetical);
    }
}
