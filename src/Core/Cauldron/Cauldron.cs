namespace Hollowmere.Core;

/// <summary>The cauldron as the server last described it.</summary>
public sealed class Cauldron
{
    public const uint COOLDOWN_UNSET = 0, COOLDOWN_REQ_SENT = 1, COOLDOWN_RESPONSE_RECEIVED = 2;

    public int CauldronType { get; set; } = -1;
    public int Progress { get; set; } = -1;
    public int ProgressTarget { get; set; } = -1;
    public int DailyPotionsRemaining { get; set; } = -1;
    public bool IsComplete { get; set; }

    /// <summary>Seconds.</summary>
    public int TimeToNextFreePotion { get; set; } = -1;

    /// <summary>In UTC.</summary>
    public DateTime NextPotionAt { get; set; }

    /// <summary>The ids of the potions for sale.</summary>
    public List<int> Potions { get; set; } = [];

    public List<ProductItem> Awards { get; set; } = [];

    /// <summary>Kept by the cauldron's view while it asks whether to buy.</summary>
    public string PurchaseConfirmationProductId { get; set; } = "";

    /// <summary>Whether the last request was made because the wait for a free potion ran out, and whether it has been answered.</summary>
    public uint DataUpdatedByCooldownExpFlag { get; set; }

    public void ForgetPotionChoice() => PurchaseConfirmationProductId = "";

    public bool IsPrizeReadyToClaim() => Progress == ProgressTarget && !IsComplete && DailyPotionsRemaining == 0;
}
