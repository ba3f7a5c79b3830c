namespace Hollowmere.Game;

/// <summary>One thing to choose, in its niche. A scroll also tells how many are owned, and its odds.</summary>
public sealed partial class CustomizationSelectionListItem : UIController
{
    Routine? loading;

    public CustomizationSelectionListItem(ItemType type, Action<CustomizationSelectionListItem> clicked)
    {
        InitializeComponent();
        Toggle.Classes.Add(type == ItemType.Scroll ? "scroll" : $"{type}");
        Toggle.Click += (_, _) => clicked(this);
    }

    /// <summary>The item's id. It has one even if the catalogue lacks the item and the cell is blank.</summary>
    public int Id { get; private set; }

    public ICustomizationData? Data { get; private set; }

    public bool IsChosen { get => Toggle.Classes.Contains("chosen"); set => Toggle.Classes.Set("chosen", value); }

    public void Show(int id, ICustomizationData? item)
    {
        (Id, LoadingText.Text) = (id, $"{l10n("GUI_LOADING")}...");
        if (item is not null && item == Data) return;
        (Data, LoadingText.IsVisible) = (item, item is not null);
        this.StandsFor(item?.Name);
        NameText.Text = item is CustomizationScrollData { id: UserSelections.NO_SCROLL } ? "" : item?.Name;
        Footer.IsVisible = item is CustomizationScrollData { id: not UserSelections.NO_SCROLL };
        if (item is CustomizationScrollData scroll)
        {
            var owned = Services.UserService.Inventory.GetOwnedCountOfItem(ItemType.Scroll, id);
            OwnedText.Text = l10n("GUI_SCROLL_CELL_QUANTITY", ("quantity", owned));
            OddsText.Text = owned > 0 ? l10n("GUI_SCROLL_ODDS_DESCRIPTION", ("odds", scroll.Odds)) : "";
            Toggle.Classes.Set("spent", owned == 0 && id != UserSelections.NO_SCROLL);
        }
        Tile.Show(item);
        loading?.Stop();
        if (item is not null) loading = After(Wait.Until(() => Tile.HasLoaded), () => LoadingText.IsVisible = false);
    }
}
