namespace Hollowmere.Game;

// The lines of the night that only this player gets: findings, and what was done to them.
public sealed partial class GameSceneChatListener
{
    /// <summary>Long enough to learn whether the vigilante has lived to see the morning.</summary>
    const double RemorseSeconds = 20;

    void BeginNight(int night)
    {
        Chat.TurnPage("GUI_NIGHT_NUMBER", night);
        foreach (var (text, style) in queuedNightMessages) Chat.Write(text, style);
        queuedNightMessages.Clear();
        if (Match.Me is not { CurrentRole: { } role } me) return;
        var countsUses = me.RoleHas(RoleTag.NightAbility) && !me.RoleHas(RoleTag.NightAbilityIsSilent);
        if (countsUses && me is { IsAlive: true, AbilitiesRemaining: >= 0 })
        {
            var ending = me.AbilitiesRemaining == 1 ? "NIGHT" : "NIGHT_PLURAL";
            Tell(MatchMarkup.FirstKnown($"GUI_ROLE_{role.Id}_{ending}", $"GUI_ROLE_ANY_{ending}"), ("number", me.AbilitiesRemaining));
        }
        if (Match.NightNumber == 1 && me.RoleHas(RoleTag.DeferredAbilityUse)) Tell($"GUI_ROLE_{role.Id}_MUST_WAIT");
    }

    void AdviseOnTheNight()
    {
        if (Match is not { CurrentPhase: GameState.Phase.Night, Me: { CurrentRole: { } role, AbilityTargets.Count: 0 } me }) return;
        if (me.IsAlive && Match.NightNumber == 1) Chat.Box.AddMessage(l10n($"GUI_ROLE_SELECTED_DESC_{role.Id}"), "info");
        if (adviceFor(me) is { } advice) Chat.Box.AddMessage(advice, "info");
    }

    void HoldBackForTheNight()
    {
        Listen(Game.OnBeingJailed, () => Queue("GUI_YOU_WERE_JAILED"));
        Listen(Game.OnJailedTarget, (_, hasKilledTown) =>
        {
            Queue("GUI_YOU_JAILED_SOMEONE");
            if (hasKilledTown) Queue("GUI_JAILOR_CANT_KILL_AGAIN");
        });
        Listen(Game.OnMafiaWasJailed, position => Queue("GUI_XWAS_HAULED_OFF_TO_JAIL", ("name", SeatName(position))));
        Listen(Game.OnMediumIsTalkingToUs, () => Queue("GUI_MEDIUM_IS_TALKING_TO_YOU"));
        Listen(Game.OnMediumCommunicating, () => Queue("GUI_YOU_ARE_TALKING_TO_THE_LIVING"));
        Listen(Game.OnVampiresCanConvert, can => Queue(can ? "GUI_VAMP_CAN_BITE_TONIGHT" : "GUI_VAMP_CANT_BITE_TONIGHT"));
        Listen(Game.OnTrapperTrapReady, status => Queue($"GUI_ROLE_48_FEEDBACK{(int)status + 1}"));
        Listen(Game.OnVigilanteKilledTown, () => After(RemorseSeconds, () =>
        {
            if (Match.Me?.IsAlive == true) Queue("GUI_VIGILANTE_KILLED_TOWN");
        }));
    }

    void FollowNightResults()
    {
        Row(Game.OnTrackerNightAbility, "GUI_ROLE_47_FEEDBACK1");
        Row(Game.OnAmbusherNightAbility, "GUI_ROLE_51_NOTIFICATION");
        Row(Game.OnGuardianAngelProtection, "GUI_ROLE_54_PROTECTION");
        Row(Game.OnVampireVisited, "GUI_VAMPIRE_VISITED_MESSAGE2");
        Row(Game.OnPlagueSpread, "GUI_PLAGUED_TARGET");
        Listen(Game.OnLookoutNightAbilityMessage, caller =>
            TellOf(caller, caller == GameState.Anonymous ? "GUI_MULTI_VISITED_YOUR_TARGET" : "GUI_THEY_VISITED_YOUR_TARGET"));
        Listen(Game.OnSpyNightInfo, ids => Array.ForEach(ids, id => Tell($"GAME_SPY_RESULT_{id}")));
        Listen(Game.OnSpyNightAbilityMessage, (type, position) => TellOf(position, $"GUI_SPY_NIGHT_ABILITY_MESSAGE_{type}"));
        Listen(Game.OnTrapperNightAbility, role => Tell("GUI_ROLE_48_FEEDBACK1", ("role", RoleName(role))));
        Listen(Game.OnTellJanitorTargetsRole, role => Tell("GUI_JANITOR_KNOWS_ROLE_X", ("role", RoleName(role))));
        Listen(Game.OnTellJanitorTargetsWill, (_, _) =>
        {
            Tell("GUI_JANITOR_KNOWS_WILL1");
            Tell("GUI_JANITOR_KNOWS_WILL2");
        });
        Listen(Game.OnPsychicNightAbility, seen =>
        {
            if (seen.Count is not (2 or 3)) return;
            Tell(seen.Count == 2 ? "GUI_ROLE_49_FEEDBACK2" : "GUI_ROLE_49_FEEDBACK1",
                [.. seen.Select((position, index) => ($"name{index + 1}", (object?)SeatName(position)))]);
        });
        Listen(Game.OnJuggernautKills, kills =>
        {
            if (kills <= 3) Tell($"GUI_ROLE_53_FEEDBACK{kills}");
        });
        Listen(Game.OnPirateDuelOutcome, (attack, defense) =>
        {
            var side = Match.Me?.Tags.IsSet(PlayerTag.RecentlyDueled) == true ? 'D' : 'A';
            Tell($"GUI_PIRATE_DUEL_RESULTS_{side}{(int)attack}{(int)defense}");
        });
    }
}
