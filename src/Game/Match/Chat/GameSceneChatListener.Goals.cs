namespace Hollowmere.Game;

// The lines about goals and changes of role.
public sealed partial class GameSceneChatListener
{
    void FollowGoals()
    {
        Row(Game.OnExecutionerCompletedGoal, "GUI_EXECUTIONER_COMPLETED_GOAL");
        Row(Game.OnJesterCompletedGoal, "GUI_JESTER_COMPLETED_GOAL");
        Listen(Game.OnVIPTarget, position =>
            Tell(IsMe(position) ? "GUI_WE_ARE_VIP" : "GUI_VIPTARGET", ("name", SeatName(position, "blue"))));
        Listen(Game.OnLoverTarget, position => Tell("GUI_LOVER_TARGET", ("name", SeatName(position, "blue"))));
        Listen(Game.OnRivalTarget, position => Tell("GUI_RIVAL_TARGET", ("name", SeatName(position, "blue"))));
        Listen(Game.OnTraitorPlayer, position =>
        {
            if (IsMe(position)) Game.SetPlayerTag(position, PlayerTag.Traitor);
            var mine = Match.GameMode?.Id == GameModeIds.VethraTraitor ? "GUI_WE_ARE_TRAITOR_VETHRA" : "GUI_WE_ARE_TRAITOR_MAFIA";
            Tell(IsMe(position) ? mine : "GUI_TRAITOR_PLAYER", ("name", SeatName(position, "red")));
        });
        Listen(Game.OnDaysLeftToFindTraitor, days =>
        {
            Tell(days < 2 ? "GUI_DAYS_LEFT_TO_FIND_TRAITOR_DAY" : "GUI_DAYS_LEFT_TO_FIND_TRAITOR_DAY_2", ("daysLeft", $"<b>{days}</b>"));
            Tell("GUI_DAYS_LEFT_TO_FIND_TRAITOR_DAY_3");
            traitorClock.UpdateClock(days);
            ShowTraitorClock();
        });
        Listen(Game.OnFirstDayTransition, () =>
        {
            if (Match.GameMode?.Id is GameModeIds.VethraTraitor or GameModeIds.MafiaTraitor) ShowTraitorClock();
        });

        Row(Game.OnVethraGotNecronomicon, "GUI_HAS_NECRONOMICON");
        Listen(Game.OnHasNecronomicon, (has, nights) =>
        {
            if (has) Tell("GUI_VETHRA_HAS_NECRONOMICON");
            else if (nights > 0) Tell(nights == 1 ? "GUI_XNIGHT_UNTIL_NECRONOMICON" : "GUI_XNIGHTS_UNTIL_NECRONOMICON", ("number", nights));
        });
        Listen(Game.OnNecronomiconChangedHands, (former, heir) =>
        {
            TellOf(former, "GUI_HAS_NECRONOMICON2");
            TellOf(heir, "GUI_HAS_NECRONOMICON3");
        });
    }

    void ShowTraitorClock()
    {
        traitorClock.SetColor(Match.GetTraitorColorRole(Game.ActiveGameRules).Color);
        traitorClock.ShowClock();
    }

    void FollowRoleChanges()
    {
        Row(Game.OnMafiosoPromoted, "GUI_PROMOTED_TO_21");
        Row(Game.OnMafiaPromoted, "GUI_PROMOTED_TO_23");
        Row(Game.OnExecutionerConverted, "GUI_EXECUTIONER_CONVERTED_TO_27");
        Row(Game.OnGuardianAngelPromoted, "GUI_GUARDIAN_ANGEL_CONVERTED_TO_29");
        Row(Game.OnVampireHunterPromoted, "GUI_VAMPIRE_HUNTER_PROMOTED1", "GUI_VAMPIRE_HUNTER_PROMOTED2");
        Row(Game.OnPestilenceConversion, "GUI_ROLE_52_FEEDBACK1");
        Listen(Game.OnTellTownAmnesiacChangedRole, role => Tell("GUI_AMNESIAC_REMEMBERED_ROLE_X", ("role", MatchMarkup.RoleName(role))));
    }
}
