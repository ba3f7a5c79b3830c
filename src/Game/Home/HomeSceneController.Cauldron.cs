namespace Hollowmere.Game;

// The wait for the next potion, which goes on whichever view shows.
public partial class HomeSceneController
{
    bool isWaitingForPotion, isAskingAfterCooldown;

    bool IsCauldronActive() => Services.CauldronService.CurrentCauldron.IsPrizeReadyToClaim() || Math.Round(CauldronTimer.Seconds) <= 0;

    /// <summary>
    /// To be called after the timer has started: both set the time at each status, and the scene's value has to come last.
    /// </summary>
    void WatchCauldron()
    {
        Listen(Services.CauldronService.OnCauldronStatus, HandleCauldronDataReceived);
        Listen(CauldronTimer.OnCauldronTimerZero, RequestCauldronOnCooldown);
        Services.CauldronService.RequestCauldronStatus(isCooldownRequest: false);
    }

    void HandleCauldronDataReceived(Cauldron cauldron)
    {
        if (isAskingAfterCooldown && cauldron.DataUpdatedByCooldownExpFlag == Cauldron.COOLDOWN_RESPONSE_RECEIVED)
        {
            Logger.Log("Playing Witch Cackle sound");
            PlaySound(CauldronSound.Cackle);
        }
        isAskingAfterCooldown = false;
        CauldronTimer.Seconds = Services.CauldronService.CooldownTimeRemaining;
        Square.CauldronIcon.Show(IsCauldronActive(), CauldronTimer.Seconds);
        // A wait that the server has cut short ends like one that has run out.
        if (CauldronTimer.Seconds > 0) isWaitingForPotion = true;
        else RequestCauldronOnCooldown();
    }

    void RequestCauldronOnCooldown()
    {
        if (!isWaitingForPotion) return;
        Logger.Log("Requesting cauldron on cooldown");
        (isWaitingForPotion, isAskingAfterCooldown) = (false, true);
        Services.CauldronService.RequestCauldronStatus(isCooldownRequest: true);
    }
}
