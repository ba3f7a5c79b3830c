namespace Hollowmere.Game;

/// <summary>The line that confirms a choice of target.</summary>
static class ChoiceFeedback
{
    /// <param name="isChange">An earlier choice is given up.</param>
    /// <param name="variant">The ending of the key, where a menu has decided more than the target.</param>
    /// <param name="actionType">What the first target is sent to do; if null, what its role does.</param>
    public static string For(Target target, int slot, bool isChange, string? variant = null, string? actionType = null)
    {
        var me = target.GameState.Me!;
        var first = me.AbilityTargets.FirstOrDefault() ?? target.Player;
        var key = $"GUI_ROLE_{me.CurrentRole!.Id}_TARGETING_{(isChange ? "X2" : "X1")}{(slot == 2 ? "_TARGET2" : "")}";
        variant ??= target.Player == me ? "_SELF" : target.IsFixedTarget ? "_FIXED" : "";
        return l10n(
            FirstKnown(key + variant, key),
            ("target", MatchMarkup.SeatName(target.Player)),
            ("target2", MatchMarkup.SeatName(first)),
            ("actiontype", actionType ?? ActionOf(first, me)),
            ("monstertype", l10n(first == me ? "GUI_GHOUL" : "GUI_ZOMBIE")));
    }

    /// <summary>What somebody raised from the dead will do. Whoever raises themselves sends a ghoul.</summary>
    public static string ActionOf(Player raised, Player me) => l10n(FirstKnown(
        $"GUI_ROLE_ABILITY_VERB_{raised.CurrentRole?.Id}{(raised == me ? "_GHOUL" : "")}", "GUI_ZOMBIE_ACTION_VERB")).ToLowerInvariant();
}
