using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>What a newcomer should do right now, in a sentence; null when there is nothing to do but be who one is.</summary>
static class Advice
{
    /// <param name="variant">What a menu has decided besides the target: see <see cref="ChoiceFeedback"/>.</param>
    public static string? Now(GameState match, Player me, string? variant)
    {
        if (match.CurrentPhase == Phase.EndGame) return null;
        if (!me.IsAlive && me.HasWon) return $"{l10n("GUI_ADVICE_WON")} {OnAbility(match, me, variant) ?? l10n("GUI_ADVICE_WON_STAY")}";
        if (!me.IsAlive) return OnAbility(match, me, variant) ?? l10n("GUI_ADVICE_DEAD");
        var isAccused = match.PlayerOnTrial == me;
        return match.CurrentPhase switch
        {
            Phase.Night when match.IsJailed => l10n("GUI_ADVICE_JAILED"),
            Phase.Night => OnAbility(match, me, variant) ?? ForAnIdleNight(match, me),
            Phase.Discussion => OnAbility(match, me, variant) ?? l10n("GUI_ADVICE_DISCUSS"),
            Phase.Voting => me.VoteTarget is { } suspect && me.CanVoteFor(match, suspect) ?
                l10n("GUI_ADVICE_VOTED", ("name", MatchMarkup.SeatName(suspect))) : l10n("GUI_ADVICE_VOTE"),
            Phase.DefenseTransition or Phase.Defense or Phase.Judgement when isAccused && me.IsJester => l10n("GUI_ADVICE_LOOK_GUILTY"),
            Phase.DefenseTransition or Phase.Defense => l10n(isAccused ? "GUI_ADVICE_DEFEND" : "GUI_ADVICE_LISTEN"),
            Phase.Judgement or Phase.LastWords when isAccused && me.Tags.IsSet(PlayerTag.Blackmailed) =>
                l10n("GUI_CHAT_YOU_ARE_BLACKMAILED"),
            Phase.Judgement => l10n(isAccused ? "GUI_ADVICE_AWAIT" : "GUI_ADVICE_JUDGE"),
            Phase.LastWords when isAccused => l10n("GUI_ADVICE_LAST_WORDS"),
            _ => OnAbility(match, me, variant),
        };
    }

    static string ForAnIdleNight(GameState match, Player me) => me switch
    {
        _ when match.LostTarget is { } lost => l10n("GUI_ADVICE_LOST_TARGET", ("name", MatchMarkup.SeatName(lost))),
        { IsMedium: true } when match.Players.Any(player => !player.IsAlive) => l10n("GUI_ADVICE_MEDIUM"),
        { IsJailor: true, FixedTarget: null } => l10n("GUI_ADVICE_EMPTY_CELL"),
        { IsJailor: true } => l10n(match.NightNumber == 1 ? "GUI_ADVICE_QUESTION_FIRST" : "GUI_ADVICE_QUESTION"),
        _ => l10n("GUI_ADVICE_SLEEP"),
    };

    static string? OnAbility(GameState match, Player me, string? variant)
    {
        var (role, seats) = (me.CurrentRole!, match.Players.Select(player => new Target(match, player)).ToList());
        var open = seats.Where(seat => seat.Offers(TargetEventType.Ability)).OrderBy(seat => seat.Player == me).FirstOrDefault();
        // Nothing comes of a choice that was left half made. It may be a forgery that was late, and not its target.
        if (match.AreDeedsDone && (me.AbilityTargets.Count < role.TargetBehaviors.Count || role.Id == RoleIds.Forger))
            return l10n($"GAME_{(int)Notice.ChoiceTooLate}");
        if (role.SecondTargetingMenuInPlace && me.AbilityTargets.Count == 1 && open is not null)
            return l10n("GUI_ADVICE_SECOND", ("verb", l10n(open.VerbKey)));
        // The server tells at once of what cannot be undone, so there is nothing to add.
        if (role.SingleTargetMode == Role.SingleTargetMenuMode.Instant && me.AbilityTargets.Count > 0) return null;
        if (seats.Exists(seat => seat.Offers(TargetEventType.CancelAbility)) && me.AbilityTargets[^1] is { } last)
            return ChoiceFeedback.For(new(match, last), me.AbilityTargets.Count, isChange: false, variant);
        // A choice that cannot be taken back any more has been carried out: it is too late for another.
        if (open is null || (match.InNightAbilityPhase() && me.AbilityTargets.Count > 0)) return null;
        // A trap can only be taken down once it is set, and that is seldom wise.
        if (me.IsTrapper && open.Player == me) return l10n("GUI_ROLE_48_FEEDBACK4");
        if (!(open.Player == me || open.IsFixedTarget) || !SingleTargetMenuController.IsUsable(match, me))
            return l10n(KeyOfChoosing(match, me), ("verb", l10n(open.VerbKey)));
        var isFinal = role.SingleTargetMode == Role.SingleTargetMenuMode.Instant;
        return l10n(isFinal ? "GUI_ADVICE_ONCE" : "GUI_ADVICE_BUTTON", ("verb", SingleTargetMenuController.VerbOf(role)));
    }

    /// <summary>
    /// How to say that the player can choose a target. Nobody is pressed to use up what is counted; but where there is a big button, the
    /// count is that button's, and not the choice's.
    /// </summary>
    static string KeyOfChoosing(GameState match, Player me) =>
        !match.InNightAbilityPhase() ? "GUI_ADVICE_CHOOSE_BY_DAY"
        : me is { AbilitiesRemaining: not Player.NotCounted, CurrentRole.SingleTargetMenuEnabled: false } ? "GUI_ADVICE_CHOOSE_SPARINGLY"
        : "GUI_ADVICE_CHOOSE";
}
