/*
 * Stages the cauldron scenes, from the home square through the brewing kitchen to the prize.
 * WithBrew sets the account's brew and waits until the client's cauldron shows its progress;
 * InKitchen then clicks through to the kitchen, and TellWitch presses a picture there once it is
 * offered. Prize scenes go through Awarded, which hands the client a completed status with the
 * given prizes, and then wait for the award display or for spoken words. InKitchen must follow
 * WithBrew, which brings the home scene it clicks in.
 */
using Hollowmere.PracticeServer;

namespace Hollowmere.Gallery;

public static class CauldronStates
{
    public static void SquareWhileWaiting(Rehearsal r) => r.WithBrew(potions: 2, isWaiting: true).Settle();

    public static void FirstPotion(Rehearsal r) => r.WithBrew(potions: 0).InKitchen();

    [BothLayouts]
    public static void Offer(Rehearsal r) => r.WithBrew(potions: 2).InKitchen();

    public static void Pouring(Rehearsal r) => r.WithBrew(potions: 2).InKitchen().TellWitch("Pour").UntilFrame("PotionPouringPanel", 34);

    public static void Coin(Rehearsal r) => r.WithBrew(potions: 2).InKitchen().TellWitch("Pour").UntilFrame("DailySpinningCoinPanel", 72);

    [BothLayouts]
    public static void PotionsForSale(Rehearsal r) => r.WithBrew(potions: 3, isWaiting: true).InKitchen();

    public static void Confirmation(Rehearsal r) =>
        r.WithBrew(potions: 3, isWaiting: true).InKitchen().TellWitch("Potion3").UntilOffered("Confirm");

    public static void ShortOfPoints(Rehearsal r)
    {
        // The balance of 50 is heard before the kitchen opens, so that it already stands when
        // Potion3 is confirmed.
        r.WithBrew(potions: 3, isWaiting: true).Hear(new Server.UpdateTownPointsMessage { TownPoints = 50 });
        r.InKitchen().TellWitch("Potion3").TellWitch("Confirm").Settle();
    }

    public static void BackSoSoon(Rehearsal r) => r.WithBrew(potions: 4, type: 2, isWaiting: true).InKitchen();

    public static void LastChance(Rehearsal r) => r.WithBrew(potions: 7).InKitchen();

    public static void Collect(Rehearsal r) => r.WithBrew(potions: 7, type: 3).InKitchen();

    [BothLayouts]
    public static void Prize(Rehearsal r) => r.Awarded(new ProductItem(ItemType.Character, 9, 1)).UntilPrize();

    public static void HouseAsPrize(Rehearsal r) => r.Awarded(new ProductItem(ItemType.House, 2, 1)).UntilPrize();

    public static void SceneryAsPrize(Rehearsal r) => r.Awarded(new ProductItem(ItemType.Background, 2, 1)).UntilPrize();

    public static void FarewellAsPrize(Rehearsal r) => r.Awarded(new ProductItem(ItemType.DeathAnimation, 1, 1)).UntilPrize();

    public static void MeritsAsPrize(Rehearsal r) => r.Awarded(Purchases.Money(CurrencyType.MeritPoints, 150)).UntilPrize();

    public static void AllDone(Rehearsal r) =>
        r.Awarded(new ProductItem(ItemType.Scroll, 60, 3)).UntilSaid("GUI_CAULDRON_ENJOY");

    public static void Help(Rehearsal r) => r.WithBrew(potions: 0).InKitchen().TellWitch("Help").Settle();

    /// <summary>At home, with a brew that has come so far.</summary>
    public static Rehearsal WithBrew(this Rehearsal r, int potions, int type = AccountCauldron.Plain, bool isWaiting = false)
    {
        // A waiting brew has its next potion 20 hours ahead by the rehearsal's clock; otherwise
        // the time is now, so no wait is left.
        r.AtHome().Account().Brew = new() { Potions = potions, Type = type, NextPotionAt = r.Clock.UtcNow.AddHours(isWaiting ? 20 : 0) };
        r.Services.CauldronService.RequestCauldronStatus(isCooldownRequest: false);
        // The account was changed on the server's side only, so the client's own progress is
        // compared with potions before the scene goes on.
        return r.Until(() => r.Services.CauldronService.CurrentCauldron.Progress == potions);
    }

    /// <summary>
    /// Null covers a missing view controller, state machine or state. That and WarmupState are both
    /// waited out, so that callers start from a kitchen past its warm-up.
    /// </summary>
    public static Rehearsal InKitchen(this Rehearsal r) =>
        r.Click("CauldronButton").Until(() => r.KitchenState() is not (null or WarmupState)).Settle();

    public static IState? KitchenState(this Rehearsal r) => r.All<CauldronViewController>().FirstOrDefault()?.CauldronFSM?.GetState();

    /// <summary>
    /// The picture must first exist under this name; the further 0.3 in frames of 0.05 gives it
    /// about six frames before TellWitch clicks.
    /// </summary>
    public static Rehearsal UntilOffered(this Rehearsal r, string button) =>
        r.Until(() => r.All<Panel>().Any(asset => asset.Name == button), what: button).Pass(0.3, frameSeconds: 0.05);

    /// <summary>Clicks a picture of a tile, once it is there.</summary>
    public static Rehearsal TellWitch(this Rehearsal r, string button) => r.UntilOffered(button).Click(button);

    /// <summary>
    /// Uses "at least", because a step may jump past the exact frame: waiting for 34 also ends at
    /// 35. The name is tested first, so the contents of other panels are not looked into.
    /// </summary>
    public static Rehearsal UntilFrame(this Rehearsal r, string panel, int frame) => r.Until(() => r.All<CauldronPanel>()
        .Any(shown => shown.Name == panel && shown.Loader.Contents<LWFLoader>().First().LWF.CurrentFrame >= frame), what: panel);

    public static Rehearsal UntilPrize(this Rehearsal r) =>
        r.Until(() => r.All<CauldronAwardDisplayController>().Any(prize => prize.IsUp)).Pass(1.2, frameSeconds: 0.05);

    /// <summary>A full brew is collected, and yields these.</summary>
    public static Rehearsal Awarded(this Rehearsal r, params List<ProductItem> prizes) =>
        r.WithBrew(potions: 7, type: 2).InKitchen().Hear(new Server.CauldronStatusMessage
        {
            CauldronType = 2, Progress = 7, ProgressTarget = 7, IsCompleted = true, CooldownSeconds = 72_000,
            AvailablePotions = [], Awards = prizes,
        });
}
