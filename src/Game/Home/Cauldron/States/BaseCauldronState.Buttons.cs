/*
 * Turns clicks in the witch's balloons into orders or stored choices. AddPanel passes a click here
 * only while its panel is up, and HandleXmlAssetActivation picks the handler by action name.
 * Nothing here changes the state: orders go out through View.Order, and a paid choice or a cancel
 * is left in Cauldron.PurchaseConfirmationProductId. The running Perform of a state polls the
 * Cauldron for these changes and moves on by itself.
 */
using static Hollowmere.Game.CauldronConstants;
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

// The buttons in the witch's balloons.
public abstract partial class BaseCauldronState
{
    void HandleXmlAssetActivation(XmlAsset.Event click)
    {
        Logger.Log($"Cauldron : Handle event '{click.action}'");
        // While an order is pending, the guarded cases fail and the click is dropped without a
        // sound. Cancel has no guard, so it still works then.
        switch (click.action)
        {
            case "PurchasePotionConfirmationCancel":
                Audio.PlaySoundEffect(CauldronSound.Click);
                Cauldron.PurchaseConfirmationProductId = CANCEL;
                break;
            case "PurchasePotion" when !View.Order.IsPending:
                OnPurchasePotionClick(click.data);
                break;
            case "PurchasePotionConfirmation" when !View.Order.IsPending:
                OnPurchasePotionConfirmationClick(click.data);
                break;
            case "Collect" when !View.Order.IsPending:
                Audio.PlaySoundEffect(CauldronSound.Click);
                View.Order.Send(Services.CauldronService.CauldronComplete);
                break;
        }
    }

    void OnPurchasePotionClick(string data)
    {
        Logger.Log($"onPurchasePotionClick eventData: {data}");
        // The added commas make three parts, however few the page has written.
        var parts = $"{data},,".Split(',');
        // The order is product, potion, bucket. "a,12,3" splits into five parts, of which the last
        // two are ignored; "a" alone leaves the potion empty and stops at the first warning.
        var (product, potion, bucket) = (parts[0], parts[1], parts[2]);
        if (data == "") Logger.Log("Bad data in eventData passed to onPurchasePotionClick()");
        else if (potion == "") Logger.LogWarning("Bad PotionId in eventData passed to onPurchasePotionClick()");
        else if (bucket == "") Logger.LogWarning("Bad BucketId in eventData passed to onPurchasePotionClick()");
        else if (potion != FREE_POTION && !(int.TryParse(potion, out var id) && Cauldron.Potions.Contains(id)))
        {
            // Reached by a potion id that is not a number as well as by one missing from
            // Cauldron.Potions. The free potion skips this test.
            Audio.PlaySoundEffect(CommonSound.Error);
            View.Tell("", l10n("GUI_CAULDRON_ALREADY_OWNED"), IconType.WARNING);
        }
        else
        {
            Audio.PlaySoundEffect(CauldronSound.Click);
            // A free potion is ordered at once. For a paid one only the product id is stored,
            // which ends the wait in ComeBackNonSpecializedState and brings up its question.
            if (product == FREE_POTION_PRODUCT_ID) PurchasePotion(product);
            else Cauldron.PurchaseConfirmationProductId = product;
        }
    }

    void OnPurchasePotionConfirmationClick(string product)
    {
        Audio.PlaySoundEffect(CauldronSound.Click);
        // Potion is null both when there is no catalogue and when no entry matches, so one check
        // below covers the two.
        var potion = Services.ShopService.GetCommonData(Shop.CategoryType.Potion)?.Values
            .FirstOrDefault(one => one.PaidProductId == product);
        if (product == "") Logger.LogError("Missing data in eventData passed to onPurchasePotionConfirmationClick()");
        else if (potion is null or { id: -1 }) Logger.LogError($"Unable to find a matching potion in Shop for product ID: {product}");
        else if (Services.UserService.HasEnoughCurrencyForPurchase(potion, CurrencyType.TownPoints, 1)) PurchasePotion(product);
        else OfferTheShop(potion.PaidCurrency - Wares.Purse(CurrencyType.TownPoints));
    }

    void OfferTheShop(int shortfall)
    {
        var message = l10n("GUI_NOT_ENOUGH_TOWN_POINTS_EXT", ("amount", $"<color=yellow>{shortfall}</color>"));
        var question = View.ShowDialog(l10n("GUI_NOT_ENOUGH_TOWN_POINTS"), message, Preset.YES_NO, IconType.DEFAULT).AutoClose();
        question.OnButtonActivated.Listen(answer =>
        {
            if (answer == DialogDetails.Button.YES) View.NavigateToShop();
        });
    }

    /// <summary>
    /// Orders a potion. It is marked as a purchase that the player has begun, because the home scene tells only of the refusal of such a
    /// one.
    /// </summary>
    void PurchasePotion(string product)
    {
        // Set before the order is sent, so that it already holds when an answer comes.
        Services.ShopService.IsActivelyPurchasing = true;
        View.Order.Send(() => Services.CauldronService.PurchasePotion(product));
    }
}
