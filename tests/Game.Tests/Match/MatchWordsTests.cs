/*
 * Raises game events for many combinations of role, plan, duel, trap and kill count, then checks
 * the lines they leave in the match log, once for each of two language ids. The loops change one
 * shared player, so state must be set before the event that reads it. The lines are judged
 * together at the end.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

public class MatchWordsTests
{
    [AvaloniaTheory, InlineData(1), InlineData(2)]
    public void Whatever_a_role_can_bring_about_has_its_words(int languageId)
    {
        using var r = new Rehearsal(languageId: languageId);
        var log = r.Seat().FirstDay().Night().Find<MatchChat>().Log.Lines;
        var (game, words) = (r.Services.GameService, r.Services.LocalizationService);
        var (me, rules) = (game.ActiveGameState.Me!, game.ActiveGameRules);

        foreach (var role in rules.Roles.Values.Where(role => role.Type is not null))
        {
            me.CurrentRole = role;
            // The player's own property is the loop counter, so the night is raised with 0, 1 and
            // 2 abilities left.
            for (me.AbilitiesRemaining = 0; me.AbilitiesRemaining < 3; me.AbilitiesRemaining++) game.OnNight.Raise(1);
            // Pairs counts from 1, so Info runs from 0 to 3, giving 48 messages per role.
            foreach (var (plan, info) in Pairs(12, 4))
                game.Heard<MafiaTargetingMessage>().Raise(
                    new() { TargetInfo = { Role = role.Id, Target = 1, TargetBehavior = plan, Info = info - 1 } });
            if (role.Faction > Factions.Town) Assert.True(words.StringExists($"GUI_FACTION_TARGETING_{role.Id}_INSTEAD"), $"{role}");
        }
        foreach (var (attack, defense) in Pairs(3, 3))
            foreach (var isChallenged in (bool[])[true, false])
            {
                me.Tags.Set(PlayerTag.RecentlyDueled, isChallenged);
                game.Heard<PirateDuelOutcomeMessage>().Raise(
                    new() { Attack = (PirateDuelAttack)attack, Defense = (PirateDuelDefense)defense });
            }
        foreach (var status in Enum.GetValues<TrapStatus>()) game.Heard<TrapperTrapReadyMessage>().Raise(new() { Status = status });
        for (var kills = 0; kills <= 4; kills++) game.Heard<JuggernautKillsMessage>().Raise(new() { Kills = kills });
        game.ActiveGameState.Players[0].DeathInfo = new() { How = [.. rules.Killers.Keys] };
        game.OnPlayerDied.Raise(game.ActiveGameState.Players[0]);
        game.OnNight.Raise(2);

        // A line fails if it holds "en:" or "de:" before a capital, a %name% still unfilled, or
        // nothing at all.
        Assert.All(log.Messages, line => Assert.DoesNotMatch(@"\b(en|de):[A-Z]|%\w+%|^$", line.PlainText));
        Assert.Empty(r.Errors);
    }

    static IEnumerable<(int, int)> Pairs(int firsts, int seconds) =>
        from first in Enumerable.Range(1, firsts) from second in Enumerable.Range(1, seconds) select (first, second);
}
