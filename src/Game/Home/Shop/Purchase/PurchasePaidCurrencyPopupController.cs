namespace Hollowmere.Game;

/// <summary>Says how many town points are missing, and offers the purses that would make up for them.</summary>
public sealed partial class PurchasePaidCurrencyPopupController : UIController
{
    const double ShelfWidth = 784, PreferredWidth = 184;

    readonly int paidCurrencyNeeded;

    public PurchasePaidCurrencyPopupController(
        int paidCurrencyNeeded, Func<Shop.CommonItemData, PurchaseProductController?> showPurchasePanel)
    {
        InitializeComponent();
        this.paidCurrencyNeeded = paidCurrencyNeeded;
        BlurbText.Text = l10n("GUI_NOT_ENOUGH_TOWN_POINTS_EXT", ("amount", $"<color=yellow>{paidCurrencyNeeded}</color>"));
        CloseButton.Click += (_, _) => Close();
        Packs.TurnBy(Pager);
        Packs.OnItemSelected.Listen(pack => showPurchasePanel(pack)?.OnPurchaseClicked.Listen((_, _) => Close()));
    }

    protected override void Start()
    {
        if (Services.ShopService.GetCategory(Shop.CategoryType.TownPoints) is not { } category) return;
        (Packs.Columns, Packs.Rows) = (Math.Min(category.Columns, (int)(ShelfWidth / PreferredWidth)), 1);
        // The shelf starts after this popup, and can only be filled then.
        After(Wait.EndOfFrame, () => Packs.Load(paidCurrencyNeeded, category, page: 1));
    }
}
