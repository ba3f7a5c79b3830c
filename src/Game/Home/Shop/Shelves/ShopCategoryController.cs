using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>Shelves that show the wares of one category a page at a time. The tiles stay, and take other wares.</summary>
public abstract class ShopCategoryController : UIController
{
    /// <summary>No column is wider than this, so that a few of them stand close together in the lamp's light.</summary>
    const double WidestColumn = 304;

    readonly UniformGrid planks = new() { Columns = 1 }, itemContainer = new();
    readonly List<ShopItemController> tiles = [];
    List<Shop.CommonItemData> wares = [];

    protected ShopCategoryController() => (Content, ClipToBounds) = (new Panel { Children = { planks, itemContainer } }, false);

    public Shop.Category? Category { get; private set; }
    public int Columns { get; set; } = 4;
    public int Rows { get; set; } = 2;

    public int TotalPages => (wares.Count + Columns * Rows - 1) / (Columns * Rows);

    /// <summary>Counted from 1.</summary>
    public int CurrentPage { get; private set; } = 1;

    /// <summary>Another page is shown, or the same one anew. The number of pages may have changed as well.</summary>
    public Signal<int> OnPageChanged { get; } = new();

    public Signal<Shop.CommonItemData> OnItemSelected { get; } = new();

    public void Load(Shop.Category category, int page)
    {
        Category = category;
        wares = [.. ApplyFilter(Services.ShopService.GetCommonData(category.Type)?.Values ?? [])];
        LayoutGrid();
        SetPage(page);
    }

    public void TurnBy(Pager pager)
    {
        pager.OnPageWanted.Listen(SetPage);
        OnPageChanged.Listen(page => pager.Show(page, TotalPages));
    }

    /// <summary>A page that does not exist gives the nearest that does.</summary>
    public void SetPage(int page)
    {
        CurrentPage = Math.Clamp(page, 1, Math.Max(1, TotalPages));
        var first = (CurrentPage - 1) * Columns * Rows;
        foreach (var (slot, tile) in tiles.Index()) tile.Load(slot < Columns * Rows ? wares.ElementAtOrDefault(first + slot) : null);
        OnPageChanged.Raise(CurrentPage);
    }

    /// <summary>Those of the category's wares that are shown, in their order.</summary>
    protected abstract IEnumerable<Shop.CommonItemData> ApplyFilter(IEnumerable<Shop.CommonItemData> all);

    void LayoutGrid()
    {
        (itemContainer.Columns, itemContainer.Rows, planks.Rows) = (Columns, Rows, Rows);
        itemContainer.MaxWidth = Columns * WidestColumn;
        while (tiles.Count < Math.Min(wares.Count, Columns * Rows))
        {
            var tile = new ShopItemController();
            tile.OnClicked.Listen(OnItemSelected.Raise);
            tiles.Add(tile);
            itemContainer.Children.Add(tile);
        }
        while (planks.Children.Count < Rows) planks.Children.Add(new Plank());
        foreach (var (row, plank) in planks.Children.Index()) plank.IsVisible = row < Rows;
    }
}
