namespace Hollowmere.Game;

/// <summary>A role that the player may be dealt, and the lots that they hold for it.</summary>
public sealed record RoleLotEntry(Role LotRole, RoleLotInfo LotRoleLotInfo)
{
    public int Lots => LotRoleLotInfo.Lots;
    public int TotalLots => LotRoleLotInfo.TotalLots;

    /// <summary>Whole per cents; a half goes to the even neighbour.</summary>
    public string Odds => $"{(TotalLots > 0 ? (int)MathF.Round((float)Lots / TotalLots * 100) : 0)}{l10n("GUI_PERCENT_SIGN")}";

    public string LotsInWords => l10n("GUI_REVEAL_LOTS", ("lots", Lots), ("total", TotalLots));

    /// <summary>
    /// The entries in the server's order, without roles that the rules do not know, and with only the first entry for each role.
    /// </summary>
    public static List<RoleLotEntry> ListOf(IEnumerable<RoleLotInfo> lots, GameRules rules) =>
    [
        .. lots.Where(lot => rules.Roles.ContainsKey(lot.RoleId)).DistinctBy(lot => lot.RoleId)
            .Select(lot => new RoleLotEntry(rules.Roles[lot.RoleId], lot)),
    ];
}
