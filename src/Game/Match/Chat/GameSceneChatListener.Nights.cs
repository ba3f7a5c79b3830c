namespace Hollowmere.Game;

// The lines of the night that only this player gets: findings, and what was done to them.
public sealed partial class GameSceneChatListener
{
    void BeginNight(int night)
    {
        Chat.TurnPage("GUI_NIGHT_NUMBER", night);
        foreach (var (text, style) in queuedNightMessages) Chat.Write(text, style);
        queuedNightMessages.Clear();
        if (Match.Me is not { CurrentRole: { } role } me) return;
        if (me.IsAlive && me.Tags.IsSet(PlayerTag.VigilanteKilledTown))
        {
            Tell("GUI_VIGILANTE_KILLED_TOWN");
            return;
        }
        var countsUses = me.RoleHas(RoleTag.NightAbility) && !me.RoleHas(RoleTag.NightAbilityIsSilent);
        if (countsUses && me is { IsAlive: true, AbilitiesRemaining: >= 0 })
        {
            var ending = me.AbilitiesRemaining switch { 0 => "NIGHT_NONE", 1 => "NIGHT", _ => "NIGHT_PLURAL" };
            Tell(FirstKnown($"GUI_ROLE_{role.Id}_{ending}", $"GUI_ROLE_ANY_{ending}"), ("number", me.AbilitiesRemaining));
        }
        if (Match.NightNumber == 1 && me.RoleHas(RoleTag.DeferredAbilityUse)) Tell($"GUI_ROLE_{role.Id}_MUST_WAIT");
    }

    void AdviseOnTheNight()
    {
        if (Match is not { CurrentPhase: GameState.Phase.Night, Me: { CurrentRole: { } role, AbilityTargets.Count: 0 } me }) return;
        if (me.IsAlive && Match.NightNumber == 1) Chat.Box.AddMessage(l10n($"GUI_ROLE_SELECTED_DESC_{role.Id}"), ChatStyle.Info);
        // The news of a trap that is set is the same sentence, and may stand there already.
        if (adviceFor(me) is { } advice && Chat.Box.Messages.All(line => line.Text != advice)) Chat.Box.AddMessage(advice, ChatStyle.Info);
    }

    void HoldBackForTheNight()
    {
        Listen(Game.Heard<Server.BeingJailedMessage>(), _ => Queue("GUI_YOU_WERE_JAILED"));
        Listen(Game.Heard<Server.JailedTargetMessage>(), prisoner =>
        {
            Queue("GUI_YOU_JAILED_SOMEONE");
            if (prisoner.HasKilledTown) Queue("GUI_JAILOR_CANT_KILL_AGAIN");
        });
        Listen(Game.Heard<Server.MafiaWasJailedMessage>(), teammate =>
            Queue("GUI_XWAS_HAULED_OFF_TO_JAIL", ("name", SeatName(teammate.Position))));
        Listen(Game.Heard<Server.MediumTalkingToUsMessage>(), _ => Queue("GUI_MEDIUM_IS_TALKING_TO_YOU"));
        Listen(Game.Heard<Server.MediumCommunicatingMessage>(), _ => Queue("GUI_YOU_ARE_TALKING_TO_THE_LIVING"));
        Listen(Game.Heard<Server.VampiresCanConvertMessage>(), tonight =>
            Queue(tonight.CanConvert ? "GUI_VAMP_CAN_BITE_TONIGHT" : "GUI_VAMP_CANT_BITE_TONIGHT"));
        Listen(Game.Heard<Server.TrapperTrapReadyMessage>(), trap => Queue($"GUI_ROLE_48_FEEDBACK{(int)trap.Status + 1}"));
    }

    void FollowNightResults()
    {
        Finding<Server.TrackerNightAbilityMessage>("GUI_ROLE_47_FEEDBACK1");
        Finding<Server.AmbusherNightAbilityMessage>("GUI_ROLE_51_NOTIFICATION");
        Finding<Server.GuardianAngelProtectionMessage>("GUI_ROLE_54_PROTECTION");
        Finding<Server.VampireVisitedMessage>("GUI_VAMPIRE_VISITED_MESSAGE2");
        Finding<Server.PlagueSpreadMessage>("GUI_PLAGUED_TARGET");
        Listen(Game.Heard<Server.LookoutNightAbilityMessage>(), caller => Chat.Learn(
            caller.Position == GameState.Anonymous ? "GUI_MULTI_VISITED_YOUR_TARGET" : "GUI_THEY_VISITED_YOUR_TARGET", NameIn(caller)));
        Listen(Game.Heard<Server.SpyNightInfoMessage>(), overheard =>
            Array.ForEach(overheard.SpyMessageIds, id => Chat.Learn($"GAME_SPY_RESULT_{id}")));
        Listen(Game.Heard<Server.SpyNightAbilityMessage>(), visit =>
            Chat.Learn(MatchMarkup.Numbered("GUI_SPY_NIGHT_ABILITY_MESSAGE_", visit.Type), ("name", SeatName(visit.Position))));
        Listen(Game.Heard<Server.TrapperNightAbilityMessage>(), caught =>
            Chat.Learn("GUI_ROLE_48_FEEDBACK1", ("role", RoleName(caught.RoleId))));
        Listen(Game.Heard<Server.TellJanitorTargetsRoleMessage>(), cleaned =>
            Chat.Learn("GUI_JANITOR_KNOWS_ROLE_X", ("role", RoleName(cleaned.Role))));
        Listen(Game.Heard<Server.TellJanitorTargetsWillMessage>(), _ =>
        {
            Chat.Learn("GUI_JANITOR_KNOWS_WILL1");
            Chat.Learn("GUI_JANITOR_KNOWS_WILL2");
        });
        Listen(Game.Heard<Server.PsychicNightAbilityMessage>(), vision =>
        {
            if (vision.Positions.Count is not (2 or 3)) return;
            Chat.Learn(vision.Positions.Count == 2 ? "GUI_ROLE_49_FEEDBACK2" : "GUI_ROLE_49_FEEDBACK1",
                [.. vision.Positions.Select((position, index) => ($"name{index + 1}", (object?)SeatName(position)))]);
        });
        Listen(Game.Heard<Server.JuggernautKillsMessage>(), growth =>
        {
            if (growth.Kills <= 3) Chat.Learn($"GUI_ROLE_53_FEEDBACK{growth.Kills}");
        });
        Listen(Game.Heard<Server.PirateDuelOutcomeMessage>(), duel =>
        {
            var side = Match.Me?.Tags.IsSet(PlayerTag.RecentlyDueled) == true ? 'D' : 'A';
            Chat.Learn($"GUI_PIRATE_DUEL_RESULTS_{side}{(int)duel.Attack}{(int)duel.Defense}");
        });
    }
}
