using Avalonia.Markup.Xaml.Templates;
using static Hollowmere.Game.ShopCommonCategoryController;

namespace Hollowmere.Game;

/// <summary>A category of the market: the icon of its row, and what stands in the stall if its wares lie on no shelves.</summary>
public sealed class ShopCategoryPrefab : Template
{
    public string Glyph { get; set; } = "stall-market";
}

public sealed class ShopCategoryPrefabDictionary : SerializableDictionary<Shop.CategoryType, ShopCategoryPrefab>;

/// <summary>The market: a list of categories, the stall with the wares of the chosen one, and a counter to search and turn pages.</summary>
public sealed partial class ShopController : HomeViewController
{
    List<Shop.Category>? listed;
    Shop.CategoryType currentCategory = Shop.CategoryType.TownPoints;

    public ShopController()
    {
        InitializeComponent();
        Shelves.TurnBy(Pager);
        Shelves.OnItemSelected.Listen(ware => Scene.PopupController.ShowWare(ware));
        Shelves.OnPageChanged.Listen(_ => NoItemsPanel.IsVisible = Shelves.TotalPages == 0);
        FilterButton.Click += (_, _) => ShowFilter(!FilterPanel.IsVisible);
        FilterTextInput.TextChanged += (_, _) => Shelves.Filter = FilterTextInput.Trimmed;
        ClearFilterButton.Click += (_, _) => FilterTextInput.Clear();
        HideOwnedToggle.IsCheckedChanged += (_, _) => Shelves.HideOwned = HideOwnedToggle.IsChecked == true;
        ChronologicalButton.Click += (_, _) => Sort(SortOrder.Chronological);
        AlphabeticalButton.Click += (_, _) => Sort(SortOrder.Alphabetical);
    }

    public ShopCategoryPrefabDictionary CategoryControllers { get; } = [];

    public void ShowCategory(Shop.CategoryType type, int page = 1)
    {
        if (type != currentCategory) OwnStall.View = CategoryControllers.GetValueOrDefault(type)?.Build();
        currentCategory = type;
        foreach (var row in CategoryList.Children)
        {
            row.Classes.Set("chosen", Equals(row.Tag, type));
            row.Classes.Set("silent", Equals(row.Tag, type));
            if (Equals(row.Tag, type)) KeyboardNavigation.SetTabOnceActiveElement(CategoryList, row);
        }
        var hasShelves = ShelfWings.IsShown = Counter.IsVisible = OwnStall.View is null;
        NoItemsPanel.IsVisible = false;
        if (!hasShelves || Services.ShopService.GetCategory(type) is not { } category) return;
        (Shelves.Columns, Shelves.Rows) = (category.Columns, category.Rows);
        // A single shelf hangs at mid-height, where the stall's lamp shines.
        Shelves.Margin = new(0, 0, 0, category.Rows == 1 ? 92 : 0);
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

    /// <summary>Lists the categories, unless they are listed already: after a change of language the catalogue is a new one.</summary>
    void ListCategories()
    {
        if (listed == Services.ShopService.GetCategory()) return;
        listed = Services.ShopService.GetCategory();
        CategoryList.Children.Clear();
        foreach (var category in listed)
        {
            var icon = new Icon { Glyph = (CategoryControllers.GetValueOrDefault(category.Type) ?? new()).Glyph, Size = 24 };
            var row = new Button
            {
                Name = $"{category.Type}Category",
                Tag = category.Type,
                Content = new DockPanel { HorizontalSpacing = 10, Children = { icon, new TextBlock { Text = category.Name } } },
            };
            row.Click += (_, _) =>
            {
                if (category.Type != currentCategory) ShowCategory(category.Type);
            };
            CategoryList.Children.Add(row);
        }
    }

    void ShowFilter(bool isShown)
    {
        FilterPanel.IsVisible = isShown;
        // The button stays lit while a search hides wares, so that nobody wonders where they are.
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
