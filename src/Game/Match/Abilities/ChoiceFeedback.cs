namespace Hollowmere.Game;

/// <summary>The line that confirms a choice of target.</summary>
static class ChoiceFeedback
{
    /// <param name="isChange">An earlier choice for the same slot is given up.</param>
    /// <param name="variant">The ending of the key, where a menu has decided more than the target.</param>
    public static string For(Target target, int slot, bool isChange, string? variant = null)
    {
        var me = target.GameState.Me!;
        var first = me.AbilityTargets.FirstOrDefault() ?? target.Player;
        var key = $"GUI_ROLE_{me.CurrentRole!.Id}_TARGETING_{(isChange ? "X2" : "X1")}{(slot == 2 ? "_TARGET2" : "")}";
        variant ??= target.Player == me ? "_SELF" : target.IsFixedTarget ? "_FIXED" : "";
        return UIController.l10n(
            MatchMarkup.FirstKnown(key + variant, key),
            ("target", MatchMarkup.SeatName(target.Player)),
            ("target2", MatchMarkup.SeatName(first)),
            ("monstertype", UIController.l10n(first == me ? "GUI_HUD_YOUR_GHOUL" : "GUI_HUD_THE_RISEN")));
    }
}
