namespace Hollowmere.Core;

/// <summary>Who the player is, and what is in the purse.</summary>
public sealed class UserInformation
{
    public string Username { get; set; } = "";
    public int AccountId { get; set; }

    public Dictionary<CurrencyType, int> CurrencyTotal { get; } = new() { [CurrencyType.TownPoints] = 0, [CurrencyType.MeritPoints] = 0 };

    /// <summary>By how much the server multiplies earnings at present.</summary>
    public Dictionary<CurrencyType, float> CurrencyMultiplier { get; } =
        new() { [CurrencyType.TownPoints] = 0, [CurrencyType.MeritPoints] = 0 };
}
