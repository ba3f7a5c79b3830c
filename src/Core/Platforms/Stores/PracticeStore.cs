namespace Hollowmere.Core;

/// <summary>
/// Stands in for a platform's store, and takes no money: the player says how each payment ends. A receipt is kept with the settings
/// until the town has answered for it, and handed in again at the buyer's next visit; the town honours each once.
/// </summary>
public sealed class PracticeStore(INetworkService network, StoredSettings settings, Clock clock, Random random) : IPlatformStore
{
    public enum Ending { Pay, Cancel, Decline, Defer, LoseReceipt }

    /// <summary>Parts the product id from the receipt in an order to the practice town.</summary>
    public const char ReceiptMark = '#';

    public const int SecondsToApprove = 10, SecondsToCredit = 20;

    const double SecondsInThePost = 1;

    readonly Dictionary<string, StoreProduct> products = [];
    readonly HashSet<string> underWay = [];
    bool isOpen;
    int buyer;

    /// <summary>The store wants its sheet shown, and <see cref="Settle"/> called.</summary>
    public Signal<StoreProduct> OnPaymentAsked { get; } = new();

    public Signal OnInitialized { get; } = new();
    public Signal<StorePurchase> OnPurchased { get; } = new();
    public Signal<StoreProduct, PurchaseFailureDescription> OnPurchaseFailed { get; } = new();
    public Signal<StoreProduct> OnDeferred { get; } = new();

    public bool CanMakePayments { get; set; } = true;

    string ReceiptsKey => $"PracticeStore.Receipts.{buyer}";

    /// <summary>The buyer's orders that were paid for and not confirmed.</summary>
    string[] Unconfirmed
    {
        get => settings.GetString(ReceiptsKey).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        set
        {
            if (value.Length > 0) settings.SetString(ReceiptsKey, string.Join(' ', value));
            else settings.DeleteKey(ReceiptsKey);
            settings.Save();
        }
    }

    public void Initialize()
    {
        if (isOpen) return;
        isOpen = true;
        OnInitialized.Raise();
        ReportUnconfirmed();
    }

    public void SetBuyer(int accountId)
    {
        buyer = accountId;
        // The report waits until the rest of the login has been read.
        if (isOpen && Unconfirmed.Length > 0) clock.After(SecondsInThePost, ReportUnconfirmed);
    }

    public void AddProduct(StoreProduct product) => products[product.Id] = product;

    public StoreProduct? FindProduct(string productId) => products.GetValueOrDefault(productId);

    public void InitiatePurchase(StoreProduct product)
    {
        if (Unconfirmed.Any(order => order.StartsWith(product.Id + ReceiptMark, StringComparison.Ordinal)))
            OnPurchaseFailed.Raise(product, new(PurchaseFailureReason.ExistingPurchasePending));
        else OnPaymentAsked.Raise(product);
    }

    public void Settle(StoreProduct product, Ending ending)
    {
        if (ending == Ending.Cancel) OnPurchaseFailed.Raise(product, new(PurchaseFailureReason.UserCancelled));
        else if (ending == Ending.Decline) OnPurchaseFailed.Raise(product, new(PurchaseFailureReason.PaymentDeclined));
        else if (ending == Ending.LoseReceipt) OnPurchased.Raise(new(product, Receipt: ""));
        else
        {
            Unconfirmed = [.. Unconfirmed, OrderFor(new(product, $"{random.NextInt64():x}"))];
            if (ending == Ending.Pay) ReportUnconfirmed();
            else
            {
                OnDeferred.Raise(product);
                clock.After(SecondsToApprove, ReportUnconfirmed);
            }
        }
    }

    public IEnumerable<Wait> Credit(StorePurchase purchase, Action onFail)
    {
        var order = OrderFor(purchase);
        var payer = buyer;
        var isAnswered = false;
        underWay.Add(order);
        yield return Wait.Seconds(SecondsInThePost);
        if (purchase.Receipt == "") onFail();
        else if (!IsOver())
        {
            network.OnAnyMessage.Listen(Hear);
            network.SendMessage(new Client.PurchaseProductMessage(order, 1));
            var deadline = clock.Time + SecondsToCredit;
            yield return Wait.Until(() => IsOver() || clock.Time > deadline);
            if (!IsOver()) onFail();
            // The answer may still come, and then confirms the purchase.
            yield return Wait.Until(IsOver);
            network.OnAnyMessage.Forget(Hear);
        }
        underWay.Remove(order);

        bool IsOver() => isAnswered || !network.IsConnected || buyer != payer;

        void Hear(Server.BaseMessage message)
        {
            if (message is not Server.ProductPurchaseResultMessage answer || $"{answer.Result.ProductId}" != purchase.Product.Id) return;
            isAnswered = true;
            Confirm(purchase);
        }
    }

    public void Confirm(StorePurchase purchase) => Unconfirmed = [.. Unconfirmed.Except([OrderFor(purchase)])];

    static string OrderFor(StorePurchase purchase) => $"{purchase.Product.Id}{ReceiptMark}{purchase.Receipt}";

    void ReportUnconfirmed()
    {
        foreach (var order in Unconfirmed.Where(order => network.IsConnected && !underWay.Contains(order)))
            if (order.Split(ReceiptMark) is [var id, var receipt] && FindProduct(id) is { } product)
                OnPurchased.Raise(new(product, receipt));
    }
}
