/*
 * Shows a timed offer in stages. Start runs FetchPage, which looks up the design, reads its page
 * and hands the assets to the loader; when the loader completes, Present sets the end of the
 * offer, fills in the tokens and reveals the page, and CountDown keeps the time current. Clicks on
 * the page come back as action names, to close or to buy. Buying only sends the request: the popup
 * closes when an eligible result for an offer arrives. A missing design, a failed fetch or a page
 * without a close button ends in GiveUp.
 */
using static Hollowmere.Game.DialogDetails;
using static Hollowmere.Protocol.ProductPurchaseResult;

namespace Hollowmere.Game;

/// <summary>A timed offer: its served page, with the price filled in and the time running down. A useless page closes it.</summary>
public sealed partial class PromotionPopup : UIController
{
    const string CloseAction = "close", BuyAction = "buy";

    readonly IPromotionService.PromotionDetails details;
    float fullPrice;
    /// <summary>
    /// The clock time at which the offer ends. It is set in Present and not at the start, so
    /// loading takes nothing off the player's time.
    /// </summary>
    double expiry;

    public PromotionPopup(IPromotionService.PromotionDetails details)
    {
        InitializeComponent();
        this.details = details;
        Loader.OnLoad.Listen(_ => PreloadBar.SetProgress(Loader.LoadedCount, Loader.TotalCount, shouldInterpolate: true));
        Loader.OnComplete.Listen(Present);
        Loader.OnActivate.Listen((_, click) =>
        {
            if (click.action == CloseAction) Close();
            else if (click.action == BuyAction) Buy();
        });
    }

    public string ProductId => details.ProductId;

    public string Title { get; private set; } = "";

    /// <summary>
    /// Rests on the full price from the page, so it means something only once FetchPage has read
    /// that page.
    /// </summary>
    public string Price => Wares.Dollars(fullPrice, details.Discount);

    /// <summary>
    /// The cast drops the fraction: 59.4 seconds left count as 59, and less than one full second
    /// counts as 0, at which Buy refuses.
    /// </summary>
    int SecondsLeft => (int)(expiry - Clock.Time);

    protected override void Start()
    {
        Logger.Log($"Showing promotion id: {details.PromotionId}");
        PreloadBar.SetProgress(0, 1, shouldInterpolate: false);
        Listen(Services.ShopService.OnProductPurchaseResult, HandleOnProductPurchaseResult);
        Run(FetchPage());
    }

    IEnumerable<Wait> FetchPage()
    {
        yield return Wait.Frame;
        if (Services.PromotionsService.GetPromotionInfo(details.PromotionId) is not { } design)
        {
            GiveUp("the catalogue lacks its design");
            yield break;
        }
        var page = XmlAsset.Fetch(design.file, "Promotion", root => (root.TextOf("Name"), root.FloatOf("USD"), new XmlAsset.AssetList(root.Element("Assets"))));
        yield return Wait.For(page);
        // Must be checked before Result is read, which would throw for a failed task. A cancelled
        // task has no exception, so the reason given to GiveUp may be null.
        if (!page.IsCompletedSuccessfully)
        {
            GiveUp(page.Exception?.GetBaseException().Message);
            yield break;
        }
        Logger.Log($"[Promotion Popup Init] - {design.file} - Completed");
        (Title, fullPrice, var assets) = page.Result;
        Loader.Load(assets);
    }

    void Present()
    {
        // Checked before anything is revealed, as the player leaves the page by this button. It
        // also takes the focus below.
        if (Loader.Buttons.FirstOrDefault(button => button.ClickEvent?.action == CloseAction) is not { } wayOut)
        {
            GiveUp("its page has no way out");
            return;
        }
        expiry = Clock.Time + details.DurationSeconds;
        FillTokens(TimeUtils.ConvertToHMS(details.DurationSeconds));
        Loader.ShowAllAssets();
        Loader.ScaleAndPositionElements(0.9);
        PreloadBar.IsVisible = false;
        FocusSoon(wayOut.Button);
        if (details.DurationSeconds > 0) Run(CountDown());
    }

    IEnumerable<Wait> CountDown()
    {
        for (var shown = details.DurationSeconds; shown > 0;)
        {
            // Wakes when the whole second changes, so the text is not rewritten at each frame. The
            // real remainder is then taken instead of counting down by one: after a stall the time
            // may go from 10 straight to 7, and a remainder of zero or less writes the expired
            // text and ends the loop.
            yield return Wait.Until(() => SecondsLeft != shown);
            shown = SecondsLeft;
            FillTokens(shown > 0 ? TimeUtils.ConvertToHMS(shown) : l10n("GUI_OFFER_EXPIRED"));
        }
    }

    /// <summary>
    /// Fills in the time and the prices. The time comes first: it changes, so its text is filled anew, with all other tokens open again.
    /// </summary>
    void FillTokens(string time)
    {
        Loader.UpdateTextToken("{TIME_SHORT}", time, alwaysUpdateFromOriginalText: true);
        Loader.UpdateTextToken("{PRICE}", Price);
        Loader.UpdateTextToken("{FULL_PRICE}", Wares.Dollars(fullPrice));
        Loader.UpdateTextToken("{DISCOUNT_PERCENT}", StringUtils.ToPercent(details.Discount).Replace("%", l10n("GUI_PERCENT_SIGN")));
    }

    void Buy()
    {
        // Needed because the page and its buy button stay up after the time has run out.
        if (SecondsLeft < 1)
        {
            Logger.Log("Offer Expired! Cannot purchase.");
            PlaySound(CommonSound.Error);
            this.Tell(l10n("GUI_FLUMMERY"), l10n("GUI_OFFER_HAS_EXPIRED"), IconType.DEFAULT);
            return;
        }
        Logger.Log("Handle Purchase");
        if (Services.NetworkService.VerifySocketConnection()) Services.ShopService.PurchasePromo(details.ProductId, 1);
    }

    void HandleOnProductPurchaseResult(ProductPurchaseResult result)
    {
        // Results of other purchases arrive here too. An offer is known by its source or by a
        // promotion among its items, and any code but Eligible leaves the popup open.
        var isOffer = result.Source == ResultSource.Promo || result.Items.Exists(item => item.Type == ItemType.Promotion);
        if (result.Code == ResultCode.Eligible && isOffer) Close();
    }

    void GiveUp(string? why)
    {
        Logger.LogWarning($"Unable to show promotion id {details.PromotionId}: {why}.");
        Close();
    }
}
