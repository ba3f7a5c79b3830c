/*
 * Stages the match screen by day and night with its panels, papers and role card, in both layouts.
 * Most scenes start from ThirdDay, which plays two nights and leaves seats 3, 10 and 0 dead, with
 * a will found on seat 3; the others seat the player themselves. Phases must follow the order of a
 * match, such as Voting before Defense before Judgement. Where the layouts differ, a scene asks
 * IsPhone and takes another way to the same view.
 */
using Hollowmere.Protocol.Server;
using static Hollowmere.Gallery.MatchChatStates;
using static Hollowmere.Gallery.MatchStates;

namespace Hollowmere.Gallery;

[BothLayouts]
public static class HudStates
{
    /// <summary>
    /// Four voters stand against seat 8 and one against seat 5. None of them is among ThirdDay's
    /// dead.
    /// </summary>
    public static void Voting(Rehearsal r) => ThirdDay(r).Voting().Votes(against: 8, 1, 4, 7, 11).Votes(against: 5, 13).Pass(4, 0.5);

    /// <summary>
    /// The question of leaving, which says what that costs. It costs the dead nothing, and this player has died while it was open.
    /// </summary>
    public static void Leaving(Rehearsal r) =>
        r.Seat(RoleIds.Doctor).FirstDay().OpenMenu().Click("LeaveGameEntry").Settle()
            .Hear(Death(MatchScript.MySeat, RoleIds.Doctor)).Discussion().Settle();

    /// <summary>The role card with as much on it as it ever has to say.</summary>
    public static void Turncoat(Rehearsal r) => r.LogIn().Seat(RoleIds.Framer, GameModeIds.MafiaTraitor).FirstDay()
        .Hear(new TraitorMessage { Position = 10 }).Night().Settle();

    /// <summary>All panels put away; on the phone, the other tab of each.</summary>
    public static void DrawersShut(Rehearsal r)
    {
        ThirdDay(r, RoleIds.Jailor).Voting().Votes(against: 8, 1, 4).ClickInRow(8, "VoteButton");
        if (r.IsPhone) r.Click("RoleListToggle").Click("GraveyardToggle");
        else r.Click("HideRoleListButton").Click("HideGraveyardButton").Click("HideRoleCardButton").Settle();
    }

    /// <summary>A big chat under the role list alone; on the phone, the soft keyboard.</summary>
    public static void MakingRoom(Rehearsal r)
    {
        ThirdDay(r);
        // The phone makes room for its keyboard, so a paper is opened and its input clicked first;
        // the other layout has a big chat to set instead.
        if (r.IsPhone) r.Click("LastWillButton").Settle().Click("Input").SoftKeyboard(true).Settle();
        else
        {
            r.Services.UserService.Preferences.BigChatEnabled.Set(true);
            r.Click("HideGraveyardButton").Settle();
        }
    }

    /// <summary>
    /// The ability is used by day, before the vote begins, so its mark is already on row 4 during
    /// the trial.
    /// </summary>
    public static void OnTrial(Rehearsal r) => ThirdDay(r, RoleIds.Jailor).ClickInRow(4, "AbilityButton").Voting().Defense();

    /// <summary>An ally on trial, with marks, among allies, all with names as long as they may be.</summary>
    public static void LongNames(Rehearsal r)
    {
        r.Seat(RoleIds.Hypnotist, names: MatchScript.LongNames).Hear(Mafia).FirstDay().Night().Dawn(14).Hear(Death(14, RoleIds.Lookout))
            .Discussion();
        // Seat 6 carries both marks because it is the one put on trial below.
        foreach (var tag in new[] { PlayerTag.Disconnected, PlayerTag.Necronomicon })
            r.Services.GameService.ActiveGameState.Players[6].Tags.Set(tag);
        r.Services.GameService.ActiveGameState.Players[8].Tags.Set(PlayerTag.GoalTarget);
        r.Voting().Defense(6);
    }

    public static void AtAGrave(Rehearsal r) => ThirdDay(r).ToTheGraves().ClickInRow(3, "ActivationButton");

    /// <summary>
    /// Seats 4 to 9 die with their seat number serving as role id too, which gives six different
    /// roles. With seats 12 and 14 and the three from ThirdDay, eleven lie in the graveyard.
    /// </summary>
    public static void FullGraveyard(Rehearsal r) => ThirdDay(r)
        .Hear([.. Enumerable.Range(4, 6).Select(seat => Death(seat, seat)), Death(12, RoleIds.VampireHunter), Death(14, RoleIds.Jester)])
        .Discussion().ToTheGraves();

    /// <summary>
    /// Row 3 is the grave for which ThirdDay sends a will; the other two dead have none to open.
    /// </summary>
    public static void FoundWill(Rehearsal r) =>
        ThirdDay(r).ToTheGraves().ClickInRow(3, "ActivationButton").Click("LastWillAction").Settle();

    public static void RaisingTheDead(Rehearsal r) => ThirdDay(r, RoleIds.Retributionist).Night();

    public static void WholeCard(Rehearsal r)
    {
        // The statistic is found at 5 plus the role's id. It must exist, and it is set before the
        // card is opened.
        r.Seat(RoleIds.Veteran).Services.PlayerStatisticsService.GetPlayerStatistic(5 + RoleIds.Veteran)!.value = 7;
        r.Hear(Uses(3)).FirstDay().Click("OwnRoleButton").Settle();
    }

    public static void RandomPlace(Rehearsal r)
    {
        r.Seat().FirstDay();
        if (r.IsPhone) r.Click("RoleListToggle");
        // The second lookup runs only after the first click has settled, so it takes the item that
        // is last by then.
        r.Click(r.All<RoleListItemController>().Last()).Settle().Click(r.All<RoleListItemController>().Last()).Settle();
    }

    /// <summary>
    /// The allies are heard before the first day, so that the faction has members when it is
    /// unfolded.
    /// </summary>
    public static void WhoWinsWithMe(Rehearsal r) =>
        r.Seat(RoleIds.Hypnotist).Hear(Mafia).FirstDay().Click("FactionToggle").Click("VictoryConditionsButton").Settle();

    public static void AllPapersAtTheJudgement(Rehearsal r)
    {
        // The note is typed before the will opens, so that "Input" means the notepad's. The eight
        // lines come from seats 7 to 14, after the ballot is cast.
        ThirdDay(r).Click("NotepadButton").Settle().Click("Input").Type("9 says Medium")
            .Click("LastWillButton").Settle().Click("ChatLogButton").Voting().Defense().Judgement().Settle()
            .Click("BallotGuiltyButton")
            .Hear([.. Enumerable.Range(7, 8).Select(seat => Says(seat, "Guilty, I say, and I have said so since breakfast."))]);
        // Scrolled back last, because the lines above have only just been added to the log.
        r.Find<ChatLogController>().Lines.Lines.ScrollTo(0);
    }

    public static void FullDesk(Rehearsal r) => ThirdDay(r, RoleIds.Jailor).Click("LastWillButton").Click("NotepadButton")
        .Click("DeathNoteButton").ToTheGraves().ClickInRow(3, "ActivationButton").Click("LastWillAction").Settle();

    /// <summary>
    /// The phone keeps the graveyard behind a toggle; in the other layout nothing needs to be
    /// clicked.
    /// </summary>
    public static Rehearsal ToTheGraves(this Rehearsal r) => r.IsPhone ? r.Click("GraveyardToggle") : r;

    /// <summary>
    /// The first night takes the Doctor in seat 3, the second the Mafioso in 10 and the Lookout in
    /// 0. Each Dawn names the same seats as the deaths after it. Scenes depend on these seats, so
    /// check their rows and voters when changing them.
    /// </summary>
    static Rehearsal ThirdDay(Rehearsal r, int role = RoleIds.Investigator) => r.Seat(role).FirstDay()
        .Night().Dawn(3).Hear(Death(3, RoleIds.Doctor))
        .Hear(new TellLastWillMessage { Position = 3, HasLastWill = true, WillText = "I tended Bram. Feed my leeches." })
        .Discussion().Night().Dawn(10, 0).Hear(Death(10, RoleIds.Mafioso), Death(0, RoleIds.Lookout)).Discussion()
        .Hear(Says(8, "I was at home with a pie."), Says(5, "The pie says nothing."), Says(11, "Then who left mud on my stairs?"));
}
