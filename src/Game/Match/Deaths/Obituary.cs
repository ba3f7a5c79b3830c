namespace Hollowmere.Game;

/// <summary>The words about a death that the stone and the chat log have in common.</summary>
static class Obituary
{
    public static string Gender(Player player) => l10n(Services.CharacterService.GetCharacterGenderStringTableKey(player.CharacterId));

    /// <summary>"_2" tells of the first cause, "_1" of each further one.</summary>
    public static string CauseKey(Player player, int index) => $"GUI_XDIED_REASON{player.DeathInfo!.How[index]}_{(index == 0 ? 2 : 1)}";

    public static string Cause(Player player, int index)
    {
        var killer = Services.GameService.ActiveGameRules.Killers.GetValueOrDefault(player.DeathInfo!.How[index]);
        var name = killer is null ? "?" : MatchMarkup.Bold(killer.Name, killer.NameColor.ToHex());
        return l10n(CauseKey(player, index), ("gender", Gender(player)), ("role", name));
    }

    public static string Role(Player player) => player is { IsRoleKnown: true, DeadRole: { } role }
        ? l10n("GUI_XROLE_WAS_Y", ("name", MatchMarkup.SeatName(player)), ("role", MatchMarkup.RoleName(role)))
        : l10n("GUI_WE_COULD_NOT_DETERMINE_XROLE", ("name", MatchMarkup.SeatName(player)));
}
