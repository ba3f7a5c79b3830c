namespace Hollowmere.Game;

// The lines about goals and changes of role.
public sealed partial class GameSceneChatListener
{
    const double SecondsToMeetTheTraitor = 1;

    void FollowGoals()
    {
        Row<Server.ExecutionerCompletedGoalMessage>("GUI_EXECUTIONER_COMPLETED_GOAL");
        Row<Server.JesterCompletedGoalMessage>("GUI_JESTER_COMPLETED_GOAL");
        Listen(Game.Heard<Server.VIPPlayerMessage>(), guest =>
            Tell(IsMe(guest.Position) ? "GUI_WE_ARE_VIP" : "GUI_VIPTARGET", ("name", SeatName(guest.Position, "blue"))));
        Listen(Game.Heard<Server.LoverTargetMessage>(), lover => Tell("GUI_LOVER_TARGET", ("name", SeatName(lover.Position, "blue"))));
        Listen(Game.Heard<Server.RivalTargetMessage>(), rival => Tell("GUI_RIVAL_TARGET", ("name", SeatName(rival.Position, "blue"))));
        Listen(Game.OnTraitorPlayer, position =>
        {
            var mine = Match.GameMode?.Id == GameModeIds.VethraTraitor ? "GUI_WE_ARE_TRAITOR_VETHRA" : "GUI_WE_ARE_TRAITOR_MAFIA";
            Tell(IsMe(position) ? mine : "GUI_TRAITOR_PLAYER", ("name", SeatName(position, "red")));
        });
        Listen(Game.Heard<Server.DaysLeftToFindTraitorMessage>(), message =>
        {
            var days = message.DaysLeft;
            Tell(days < 2 ? "GUI_DAYS_LEFT_TO_FIND_TRAITOR_DAY" : "GUI_DAYS_LEFT_TO_FIND_TRAITOR_DAY_2", ("daysLeft", $"<b>{days}</b>"));
            Tell("GUI_DAYS_LEFT_TO_FIND_TRAITOR_DAY_3");
        });
        // The traitor is told on the first day that it is they.
        Listen(Game.OnFirstDay, () => After(SecondsToMeetTheTraitor, () =>
        {
            if (Match.HasHiddenTraitor) Tell("GUI_GOAL_FIND_TRAITOR");
        }));

        Listen(Game.Heard<Server.HasNecronomiconMessage>(), book =>
        {
            var nights = book.NightsUntilNecronomicon;
            if (book.HasNecronomicon) Tell("GUI_VETHRA_HAS_NECRONOMICON");
            else if (nights > 0) Tell(nights == 1 ? "GUI_XNIGHT_UNTIL_NECRONOMICON" : "GUI_XNIGHTS_UNTIL_NECRONOMICON", ("number", nights));
        });
        Listen(Game.Heard<Server.VethraGotNecronomiconMessage>(), book =>
        {
            if (!book.IsFirstPossession) TellOf(book.LostPosition, "GUI_HAS_NECRONOMICON2");
            TellOf(book.GainedPosition, book.IsFirstPossession ? "GUI_HAS_NECRONOMICON" : "GUI_HAS_NECRONOMICON3");
        });
    }

    void FollowRoleChanges()
    {
        Row<Server.MafiosoPromotedMessage>("GUI_PROMOTED_TO_21");
        Row<Server.MafiaPromotedMessage>("GUI_PROMOTED_TO_23");
        Row<Server.ExecutionerConvertedMessage>("GUI_EXECUTIONER_CONVERTED_TO_27");
        Row<Server.GuardianAngelPromotedMessage>("GUI_GUARDIAN_ANGEL_CONVERTED_TO_29");
        Row<Server.VampireHunterPromotedMessage>("GUI_VAMPIRE_HUNTER_PROMOTED1", "GUI_VAMPIRE_HUNTER_PROMOTED2");
        Finding<Server.PestilenceConversionMessage>("GUI_ROLE_52_FEEDBACK1");
        Listen(Game.Heard<Server.TellTownAmnesiacChangedRoleMessage>(), message =>
            Tell("GUI_AMNESIAC_REMEMBERED_ROLE_X", ("role", RoleName(message.Role))));
    }
}
