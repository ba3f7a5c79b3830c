using static Hollowmere.Protocol.UserSelections;

namespace Hollowmere.Game;

/// <summary>Moves scrolls between the player's chest and the three places in his pocket, which holds one for a role at most.</summary>
public sealed partial class CustomizationScrollPopupController : UIController
{
    readonly List<CustomizationSelectionListItem> equippedItems = [], ownedItems = [];
    int selectedId = NO_SCROLL;

    public CustomizationScrollPopupController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
        ActionButton.Click += (_, _) => OnActionButtonClick();
        equippedItems.AddRange(Equipped.Select(_ => new CustomizationSelectionListItem(ItemType.Scroll, Select)));
        Slots.Children.AddRange(equippedItems);
    }

    static int[] Equipped => Services.UserService.Selections.scrolls;

    static IEnumerable<int> OwnedIds =>
        Services.UserService.Inventory[ItemType.Scroll].Where(entry => entry.Value > 0).Select(entry => entry.Key);

    protected override void Start()
    {
        InvalidateView();
        Run(FillChest([.. OwnedIds]));
    }

    static CustomizationScrollData? Find(int id) => Services.CustomizationService.GetScrollData(id);

    static bool CanEquip(int id) => id >= 0 && Find(id) is { } scroll && Equipped.Contains(NO_SCROLL)
        && !Equipped.Any(other => other != NO_SCROLL && Find(other)?.Role == scroll.Role);

    /// <summary>The keys of what is said of a scroll, and of what can be done with it, if anything.</summary>
    static (string Instruction, string? Action) AdviceOn(int id)
    {
        if (id != NO_SCROLL && Equipped.Contains(id))
            return (OwnedIds.Contains(id) ? "GUI_SCROLL_SELECTION_UNEQUIP_SCROLL" : "GUI_SCROLL_SELECTION_SPENT",
                "GUI_SCROLL_SELECTION_UNEQUIP_LABEL");
        // Of an empty place, for which the catalogue has an entry too, there is nothing to say; nor of a scroll that it lacks.
        if (id == NO_SCROLL || Find(id) is null) return ("GUI_SCROLL_SELECTION_SELECT_SCROLL", null);
        if (!Equipped.Contains(NO_SCROLL)) return ("GUI_SCROLL_SELECTION_MAX_EQUIPPED", null);
        if (!CanEquip(id)) return ("GUI_SCROLL_SELECTION_TOO_SIMILAR_SCROLL", null);
        return ("GUI_SCROLL_SELECTION_EQUIP_SCROLL", "GUI_SCROLL_SELECTION_EQUIP_LABEL");
    }

    /// <summary>A cell a frame, so that a full chest opens without a jolt.</summary>
    IEnumerable<Wait> FillChest(List<int> ids)
    {
        foreach (var id in ids)
        {
            yield return Wait.Frame;
            var cell = new CustomizationSelectionListItem(ItemType.Scroll, Select) { IsVisible = !Equipped.Contains(id) };
            ownedItems.Add(cell);
            Owned.Children.Add(cell);
            cell.Show(id, Find(id));
        }
    }

    void InvalidateView()
    {
        foreach (var (cell, id) in equippedItems.Zip(Equipped)) cell.Show(id, Find(id));
        foreach (var cell in ownedItems) cell.IsVisible = !Equipped.Contains(cell.Id);
        NoScrollsNotice.IsVisible = !OwnedIds.Except(Equipped).Any();
        Select(null);
    }

    void Select(CustomizationSelectionListItem? selected)
    {
        foreach (var cell in equippedItems.Concat(ownedItems)) cell.IsChosen = cell == selected;
        selectedId = selected?.Id ?? NO_SCROLL;
        var (instruction, action) = AdviceOn(selectedId);
        var scroll = selectedId == NO_SCROLL ? "" : l10nItem($"{ItemType.Scroll:D}", selectedId);
        InstructionText.Text = l10n(instruction, ("scroll", scroll));
        (ActionButton.IsVisible, ActionButton.Content) = (action is not null, action is null ? null : l10n(action));
    }

    void OnActionButtonClick()
    {
        var slots = Equipped.ToList();
        if (slots.Remove(selectedId)) slots.Add(NO_SCROLL);
        else if (CanEquip(selectedId)) slots[slots.IndexOf(NO_SCROLL)] = selectedId;
        slots.CopyTo(Equipped);
        // The line can break before the sheet is closed.
        Services.UserService.SaveSelections();
        InvalidateView();
    }
}
