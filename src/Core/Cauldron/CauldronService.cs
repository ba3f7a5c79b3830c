/*
 * Sends the cauldron requests and keeps CurrentCauldron in step with the server's answers. The
 * constructor registers OnServerCauldronStatus, which hands the awards to the user service,
 * overwrites the cauldron field by field and raises OnCauldronStatus last. Claiming and buying
 * only send a message and change nothing here. The wait is stored as a moment in time, so
 * CooldownTimeRemaining runs down by the clock between statuses.
 */
using System.Xml.Linq;

namespace Hollowmere.Core;

public sealed class CauldronService : ICauldronService
{
    readonly INetworkService network;
    readonly IUserService user;
    readonly Clock clock;
    readonly ServiceLogger logger;

    public CauldronService(INetworkService network, IUserService user, Clock clock, ServiceLogger logger)
    {
        (this.network, this.user, this.clock, this.logger) = (network, user, clock, logger);
        network.RegisterCallback<Server.CauldronStatusMessage>(OnServerCauldronStatus);
    }

    public override float CooldownTimeRemaining
    {
        // Cut off at 0, so a moment that has passed, or the default date of a new Cauldron, reads
        // as no wait.
        get => (float)Math.Max(0, clock.SecondsUntil(CurrentCauldron.NextPotionAt));
        set => CurrentCauldron.NextPotionAt = clock.UtcNow.AddSeconds(value);
    }

    public override void Load(XDocument data) => CauldronXml = [.. data.RootNamed("CauldronTiles").Elements("CauldronTileDefinition")
        .Select(one =>
            new CauldronTileDefinition(one.AttributeText("id"), one.AttributeText("filter"), new(one.Required("CauldronTile"))))];

    public override void CauldronComplete() => network.SendMessage(new Client.CauldronCompleteMessage());

    public override void RequestCauldronStatus(bool isCooldownRequest)
    {
        // Set before sending, so that the answer finds it. An ordinary request also clears an
        // earlier mark.
        CurrentCauldron.DataUpdatedByCooldownExpFlag = isCooldownRequest ? Cauldron.COOLDOWN_REQ_SENT : Cauldron.COOLDOWN_UNSET;
        network.SendMessage(new Client.RequestCauldronStatusMessage());
    }

    public override void PurchasePotion(string productId) => network.SendMessage(new Client.PurchaseProductMessage(productId, 1));

    void OnServerCauldronStatus(Server.CauldronStatusMessage status)
    {
        user.TakeAwards(status.Awards);
        var cauldron = CurrentCauldron;
        cauldron.CauldronType = status.CauldronType;
        cauldron.Progress = status.Progress;
        cauldron.ProgressTarget = status.ProgressTarget;
        cauldron.DailyPotionsRemaining = status.ProgressTarget - status.Progress;
        cauldron.IsComplete = status.IsCompleted;
        // Must follow the assignments above, which IsPrizeReadyToClaim reads: at 5 of 5 and not
        // completed, 0 remain, and the wait shown is 0 whatever the server sent.
        cauldron.TimeToNextFreePotion = cauldron.IsPrizeReadyToClaim() ? 0 : status.CooldownSeconds;
        cauldron.Potions = [.. status.AvailablePotions];
        cauldron.Awards = [.. status.Awards];
        // The prize comes wrapped in a pack; the player is shown what is in it.
        var wrapping = cauldron.Awards.FindIndex(award => award.Type == ItemType.Pack);
        // Only the cauldron's own copy loses the pack; status.Awards, which the user service was
        // given, stays whole.
        if (wrapping >= 0) cauldron.Awards.RemoveAt(wrapping);
        Describe(cauldron);
        // Only an answer to a cooldown request moves the flag on; after an ordinary request it
        // stays unset.
        if (cauldron.DataUpdatedByCooldownExpFlag == Cauldron.COOLDOWN_REQ_SENT)
            cauldron.DataUpdatedByCooldownExpFlag = Cauldron.COOLDOWN_RESPONSE_RECEIVED;
        CooldownTimeRemaining = status.CooldownSeconds;
        OnCauldronStatus.Raise(cauldron);
    }

    void Describe(Cauldron cauldron)
    {
        logger.Log($"Cauldron Type: {cauldron.CauldronType} | Progress: {cauldron.Progress} | Progress Target: {cauldron.ProgressTarget}"
            + $" | Daily Potions Remaining: {cauldron.DailyPotionsRemaining} | Is Cauldron Complete: {cauldron.IsComplete}"
            + $" | Next Free Potion: {cauldron.TimeToNextFreePotion}");
        logger.Log($"Potions Available for Purchase: {cauldron.Potions.Count}");
        foreach (var id in cauldron.Potions) logger.Log($"  > Potion ID: {id}");
        if (cauldron.Awards.Count > 0) logger.Log($"Awards: {cauldron.Awards.Count}");
        foreach (var award in cauldron.Awards.Where(award => award.Type != ItemType.Pack))
            logger.Log($"  > Award Type ({award.Type:D}) ID ({award.Id}) Quantity ({award.Quantity})");
    }
}
