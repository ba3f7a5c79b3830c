/*
 * Keeps the offer up until the brew is sold a special potion or collected, then leads to the
 * pouring or the prizes. Perform loops on the polled fields of Cauldron, which the button handlers
 * and the server's statuses change. Each paid choice runs Confirm, which swaps the offer for a
 * question and returns on a cancel or a decision.
 */
using static Hollowmere.Game.CauldronConstants;

namespace Hollowmere.Game;

/// <summary>A plain brew has had its potion. The witch offers those that choose the prize; a full brew can be collected as it is.</summary>
public sealed class ComeBackNonSpecializedState : BaseCauldronState
{
    /// <summary>
    /// Taken when the state is built, because later statuses overwrite Progress. PourPaidPotion
    /// uses it to set her stirring where the visit began with an empty pot.
    /// </summary>
    readonly bool isNewCauldron = Cauldron.Progress == 0;
    readonly bool isInitializingNew;
    readonly CauldronPanel offer;

    public ComeBackNonSpecializedState(CauldronViewController controller, CauldronStateContext context, bool isInitializingNew)
        : base(controller, context)
    {
        this.isInitializingNew = isInitializingNew;
        offer = AddPanel("PotionSpecializationBalloonPanel", ASSET_Balloon,
            Cauldron.Progress >= DAYS_OF_A_BREW ? "LastDayNonSpecializedBrew" : "ComeBackTomorrowNonSpecialized");
    }

    /// <summary>
    /// A full brew has no further potion to wait for, so the end of a cooldown must not take the
    /// offer away.
    /// </summary>
    protected override bool ReturnsAfterCooldown => !IsFull;

    /// <summary>
    /// Whether a potion has been sold, or the brew collected. The only sign of a sale is that the brew is plain no more.
    /// </summary>
    static bool IsDecided => Cauldron.IsComplete || Cauldron.CauldronType != DEFAULT_BREW;

    protected override IEnumerable<Wait> Perform()
    {
        if (isInitializingNew) SetTheScene();
        while (!IsDecided)
        {
            // After a cancelled question the offer is down and has to be said again. If the
            // question had no buttons, the offer never left.
            if (!offer.IsUp) Say(offer);
            yield return Wait.Until(() => IsDecided || Cauldron.PurchaseConfirmationProductId is not ("" or CANCEL));
            if (!IsDecided) yield return Wait.For(Confirm(Cauldron.PurchaseConfirmationProductId));
        }

        // Copied before the balloon pops out, since a status arriving during that wait could
        // replace the awards.
        var awards = Cauldron.Awards;
        if (offer.IsUp) yield return offer.PopOut();
        if (!Cauldron.IsComplete)
        {
            yield return Wait.For(PourPaidPotion());
            awards = Cauldron.Awards;
        }
        // After a sale the brew is no longer plain, so AfterPouring leads to collecting if it is
        // full, or else to the specialised goodbye.
        NextState = Cauldron.IsComplete ? NextAward(awards) : AfterPouring();
    }

    IEnumerable<Wait> Confirm(string product)
    {
        Logger.Log($"Cauldron - player has selected potion {product} - showing purchase confirmation");
        var question = AddPanel("PurchaseConfirmationBalloonPanel", ASSET_PurchaseConfirmation, product);
        yield return Wait.Until(() => question.IsSettled);
        // A question without buttons could never be left.
        if (question.Loader.Buttons.Any())
        {
            yield return offer.PopOut();
            yield return Wait.Seconds(0.2);
            Say(question);
            yield return Wait.Until(() => IsDecided || Cauldron.PurchaseConfirmationProductId == CANCEL);
            yield return question.PopOut();
            if (!IsDecided)
            {
                Logger.Log("Cancelled potion purchase");
                yield return Wait.Seconds(0.2);
            }
        }
        // A product id left in PurchaseConfirmationProductId would end the wait in Perform at once
        // and ask the same question again.
        Cauldron.ForgetPotionChoice();
        question.Remove();
    }

    IEnumerable<Wait> PourPaidPotion()
    {
        Logger.Log("Cauldron has been specialized.");
        if (isNewCauldron) Witch.PlayStirring();
        var pouring = AddPanel("PotionPouringPanel", ASSET_PaidPouring, $"{Cauldron.CauldronType}");
        yield return Wait.Until(() => pouring.IsSettled);
        yield return Witch.Summon(isFirst: false);
        yield return Wait.For(Pour(pouring));
    }
}
