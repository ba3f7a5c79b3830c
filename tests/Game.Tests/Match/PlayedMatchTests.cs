/*
 * Joins a Classic game through the services and plays on to the second night, checking a picture
 * for blemishes at each stop. Phases change by themselves here, so the Await calls must follow the
 * order in which they come.
 */
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game.Tests;

public sealed class PlayedMatchTests : HudRig
{
    [AvaloniaFact]
    public void A_night_and_a_day_against_the_bots()
    {
        r.Services.LobbyService.JoinGame(GameModeIds.Classic);
        r.Until(() => r.IsShowing(Scene.Game), within: 120, frameSeconds: 0.5);
        // The search for "suspicious" or "innocent" after the night rests on getting this role.
        r.Services.ChatService.SendMessage("role sheriff");

        Await(Phase.FirstDay, "1-first-day");
        Await(Phase.Night, "2-night");
        Click($"{SeatsOffering("Ability")[0]}");
        Snap("3-chosen");
        Await(Phase.DayTransition, "4-dawn");
        r.Pass(8, 0.5);
        Snap("4-morning");
        Assert.Contains(r.Find<MatchChat>().Box.Messages, line => line.Text.Contains("suspicious") || line.Text.Contains("innocent"));
        Await(Phase.Discussion, "5-discussion");
        Await(Phase.Voting, "6-voting");
        var suspect = Match.Players[SeatsOffering("Vote")[0]];
        Click($"{suspect.Position}:Vote");
        r.Until(() => suspect.VoteCount > 0);
        Snap("7-voted");
        Await(Phase.Night, "8-second-night");
    }

    void Await(Phase phase, string picture)
    {
        // The extra 1.5 lets the screen move on from the change of phase before the picture is
        // taken.
        r.Until(() => Match.CurrentPhase == phase, within: 240, frameSeconds: 0.5).Pass(1.5, 0.25);
        Snap(picture);
    }

    void Snap(string picture) => Assert.Empty(r.Picture($"PlayedMatch/{picture}").Blemishes());
}
