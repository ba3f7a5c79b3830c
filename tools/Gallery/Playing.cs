using static Hollowmere.Core.GameState;

namespace Hollowmere.Gallery;

/// <summary>Plays real matches against the practice town's bots, by typing and clicking alone.</summary>
public static class Playing
{
    const double LongestMatch = 2 * 3600;

    /// <summary>Goes from the home scene to the lobby of a mode.</summary>
    public static Rehearsal Join(this Rehearsal r, int mode) =>
        HomeStates.Choose(r.Click("PlayButton").Settle(), mode).Click("PlayModeButton").UntilScene(Scene.Lobby);

    /// <summary>Waits in the lobby for the match to open, and takes a name.</summary>
    public static Rehearsal TakeName(this Rehearsal r, string name) => r
        .Until(() => r.IsShowing(Scene.Game), within: 300, frameSeconds: 1).Pass(2, frameSeconds: 0.25)
        .Type("PickNamesInput", name).Click("SubmitButton");

    /// <summary>Takes the first choice that each phase offers, and writes a will on the first day, until the results are shown.</summary>
    /// <param name="watch">Called after every frame of the match.</param>
    public static Rehearsal PlayToTheEnd(this Rehearsal r, double frameSeconds, Action? watch = null)
    {
        var played = Phase.PickNames;
        return r.Until(HasEnded, LongestMatch, frameSeconds).Until(() => r.Offered("LeaveButton") is not null, frameSeconds: 0.5).Settle();

        bool HasEnded()
        {
            if (r.IsShowing(Scene.EndGame)) return true;
            watch?.Invoke();
            var phase = r.Services.GameService.ActiveGameState.CurrentPhase;
            if (phase == played) return false;
            played = phase;
            r.Play(phase);
            return false;
        }
    }

    public static Rehearsal GoHome(this Rehearsal r) => r.Click("LeaveButton").UntilScene(Scene.Home);

    static void Play(this Rehearsal r, Phase phase)
    {
        if (phase == Phase.FirstDay) r.Click("LastWillButton").Settle().Type("Input", "I was in bed.").Click("SealButton").Settle();
        var choice = phase switch
        {
            Phase.Night => "AbilityButton", Phase.Voting => "VoteButton", Phase.Judgement => "GuiltyButton", _ => null,
        };
        if (choice is not null && r.Pass(0.1, 0.1).Offered(choice) is { } button) r.Click(button);
    }

    static Button? Offered(this Rehearsal r, string name) =>
        r.All<Button>().FirstOrDefault(each => each.Name == name && each.IsEffectivelyEnabled);
}
