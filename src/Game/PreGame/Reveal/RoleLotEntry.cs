namespace Hollowmere.Game;

/// <summary>A role that the player may be dealt, and the lots that they hold for it.</summary>
public sealed record RoleLotEntry(Role LotRole, RoleLotInfo LotRoleLotInfo)
{
    public int Lots => LotRoleLotInfo.Lots;
    public int TotalLots => LotRoleLotInfo.TotalLots;

    /// <summary>Whole per cents; a half goes to the even neighbour.</summary>
    public string Odds => $"{(TotalLots > 0 ? (int)MathF.Round((float)Lots / TotalLots * 100) : 0)}{l10n("GUI_PERCENT_SIGN")}";

    public string LotsInWords => l10n("GUI_REVEAL_LOTS", ("lots", Lots), ("total", TotalLots));

    /// <summary>In the server's order. A role that the rules do not know is passed over, and so is a second entry for one.</summary>
    public static List<RoleLotEntry> ListOf(IEnumerable<RoleLotInfo> lots, GameRules rules) =>
    [
        .. lots.Where(lot => rules.Roles.ContainsKey(lot.RoleId)).DistinctBy(lot => lot.RoleId)
            .Select(lot => new RoleLotEntry(rules.Roles[lot.RoleId], lot)),
    ];
}
