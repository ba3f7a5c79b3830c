namespace Hollowmere.Core;

/// <summary>What a price is in.</summary>
public enum CurrencyType { TownPoints = 1, USD = 2, MeritPoints = 3 }
