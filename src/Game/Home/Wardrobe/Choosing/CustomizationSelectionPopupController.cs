using static Hollowmere.Game.Customization;

namespace Hollowmere.Game;

/// <summary>All that the player owns of one kind, a page at a time. A click chooses at once, and the popup stays.</summary>
public sealed partial class CustomizationSelectionPopupController : UIController
{
    const double RowHeight = 253;

    readonly ItemType type;
    readonly List<CustomizationSelectionListItem> cells = [];
    List<ICustomizationData> choices = [];
    SortOrder sorting = SortOrder.Chronological;
    Routine? filling;

    public CustomizationSelectionPopupController(ItemType type)
    {
        InitializeComponent();
        this.type = type;
        if (type.Choices("", sorting).Count <= Cells.Columns) ShowOneRow();
        EmptyNiches.Children.AddRange(Enumerable.Range(0, PageSize).Select(_ => new Border()));
        CloseButton.Click += (_, _) => Close();
        FilterButton.Click += (_, _) => HandleToggleFilter();
        ClearFilterButton.Click += (_, _) => FilterTextInput.Text = "";
        FilterTextInput.TextChanging += (_, _) => InvalidateView();
        AlphabeticalButton.Click += (_, _) => Sort(SortOrder.Alphabetical);
        ChronologicalButton.Click += (_, _) => Sort(SortOrder.Chronological);
        Pager.OnPageWanted.Listen(LoadPage);
    }

    public Signal<ItemType, int> OnSelectCustomizationItem { get; } = new();

    public int TotalPages => (choices.Count + PageSize - 1) / PageSize;

    int PageSize => Cells.Columns * Cells.Rows;

    public void LoadPage(int page)
    {
        Pager.Show(page, TotalPages);
        filling?.Stop();
        filling = Run(Fill([.. choices.Skip((page - 1) * PageSize).Take(PageSize)]));
    }

    protected override void Start()
    {
        HeaderText.Text = l10n(type.GuiTag);
        // While the popup fades in, every frame paints the whole stage. The cells come afterwards, and paint only themselves.
        After(Modal.EntranceSeconds, InvalidateView);
        After(Wait.Until(() => cells.Count > 0), () => FocusSoon(Cells));
    }

    /// <summary>Makes the sheet one row high, and shows above it the character who will wear what is chosen.</summary>
    void ShowOneRow()
    {
        Paper.Height -= RowHeight;
        Cells.Rows = EmptyNiches.Rows = 1;
        Wearer.IsVisible = true;
        Wearer.ShowCharacter(Services.UserService.Selections.character);
    }

    void HandleToggleFilter()
    {
        FilterPanel.IsVisible = !FilterPanel.IsVisible;
        if (FilterPanel.IsVisible && !IsMobilePlatform) FocusSoon(FilterTextInput);
    }

    void Sort(SortOrder order)
    {
        if (order == sorting) return;
        sorting = order;
        AlphabeticalButton.Classes.Set("chosen", order == SortOrder.Alphabetical);
        ChronologicalButton.Classes.Set("chosen", order == SortOrder.Chronological);
        InvalidateView();
    }

    void InvalidateView()
    {
        choices = type.Choices(FilterTextInput.Trimmed, sorting);
        NothingFound.IsVisible = choices.Count == 0;
        LoadPage(1);
    }

    /// <summary>There is only ever one page of cells, and each gets its item in a frame of its own.</summary>
    IEnumerable<Wait> Fill(List<ICustomizationData> page)
    {
        foreach (var spare in cells.Skip(page.Count))
        {
            spare.Show(0, null);
            spare.IsVisible = false;
        }
        foreach (var (index, item) in page.Index())
        {
            if (item != cells.ElementAtOrDefault(index)?.Data) yield return Wait.Frame;
            if (index == cells.Count)
            {
                cells.Add(new(type, SelectData));
                Cells.Children.Add(cells[index]);
            }
            cells[index].Show(item.id, item);
            (cells[index].IsVisible, cells[index].IsChosen) = (true, item == type.Chosen);
        }
    }

    void SelectData(CustomizationSelectionListItem chosen)
    {
        type.Choose(chosen.Id);
        foreach (var cell in cells) cell.IsChosen = cell == chosen;
        if (type == ItemType.Character && Wearer.IsVisible) Wearer.ShowCharacter(chosen.Id);
        OnSelectCustomizationItem.Raise(type, chosen.Id);
    }
}
