/*
 * Lets a tester choose how a practice purchase ends. The buttons, Enter and Escape each stand for
 * one ending, which goes through settle to the practice store along with the product. The labels
 * come from the shop's data, or from the open offer if its product id matches, or else are a
 * general name without a price.
 */
using static Hollowmere.Core.PracticeStore;

namespace Hollowmere.Game;

/// <summary>What the practice store shows where a real one would ask for money.</summary>
public sealed partial class PracticeStoreSheet : UIController
{
    readonly Action<Ending> settle;

    /// <param name="offer">The one that is open: the shop lists no offers.</param>
    public PracticeStoreSheet(PracticeStore store, StoreProduct product, PromotionPopup? offer)
    {
        InitializeComponent();
        settle = ending =>
        {
            // An answer that comes after the sheet's lifetime has ended is dropped, so that the
            // store does not get a second ending for the same product.
            if (Lifetime.IsCancellationRequested) return;
            Close();
            store.Settle(product, ending);
        };
        (WareLabel.Text, PriceLabel.Text) = Services.ShopService.GetCommonData(product.Id) is { } ware ? (ware.Name, Wares.Dollars(ware.USD))
            : offer?.ProductId == product.Id ? (offer.Title, offer.Price) : (l10n("GUI_TILL_OFFER"), "");
        PayButton.Click += (_, _) => settle(Ending.Pay);
        CancelButton.Click += (_, _) => settle(Ending.Cancel);
        DeclineButton.Click += (_, _) => settle(Ending.Decline);
        DeferButton.Click += (_, _) => settle(Ending.Defer);
        LoseReceiptButton.Click += (_, _) => settle(Ending.LoseReceipt);
    }

    protected override void Start() => FocusSoon(PayButton);

    protected override bool HandleEnter()
    {
        // Enter pays, in keeping with the pay button, which has the focus at the start.
        settle(Ending.Pay);
        return true;
    }

    protected override bool HandleEscape()
    {
        settle(Ending.Cancel);
        return true;
    }
}
