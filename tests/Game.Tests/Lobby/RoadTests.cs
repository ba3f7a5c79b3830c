using static Hollowmere.Protocol.RoleIds;

namespace Hollowmere.Game.Tests;

/// <summary>From the gate to nightfall by mouse and keyboard alone, against the practice town.</summary>
public class RoadTests
{
    [AvaloniaFact]
    public void A_newcomer_logs_in_and_hosts_a_game()
    {
        using var r = new Rehearsal();
        r.Open().Type("UsernameField", "Maren").Type("PasswordField", Rehearsal.Password).Click("LoginButton").UntilScene(Scene.Home);
        HomeStates.Choose(r.Click("PlayButton").Settle(), GameModeIds.Custom).Click("PlayModeButton").UntilScene(Scene.Lobby);

        r.Pick(Sheriff, Doctor, Godfather, Lookout).Click("AddButton").Click("RemoveButton").Click("SilentVotingToggle").Press(Key.Escape);
        Assert.Equal([Sheriff, Doctor, Godfather, Lookout], r.RoleRows());
        r.Say("Good evening!").Until(() => r.ChatLines().Contains("Maren: Good evening!"));
        Assert.Contains("Votes will be cast in silence.", r.ChatLines());
        StartWithEverybodyThere();

        // The screen has no way to call a start off; the town does so when the role list changes under it.
        r.Services.LobbyService.AddRole(Medium);
        r.Until(() => !r.IsCounting());
        Assert.Contains(r.ChatLines(), line => line.Contains("called off"));
        StartWithEverybodyThere();

        r.Say("role Doctor").Until(() => r.ChatLines()[^1].Contains("you will be dealt Doctor")).Picture("Lobby/Road");
        Assert.Single(r.ChatLines(), line => line.Contains("Curious about a role?"));
        r.Until(() => r.IsShowing(Scene.PreGame), frameSeconds: 0.25);
        Assert.Empty(r.Errors);

        void StartWithEverybodyThere()
        {
            r.Pass(1, 0.25).Until(() => r.All<UserListItem>().Count() == r.RoleRows().Length);
            r.Click("StartGameButton").Until(() => r.IsCounting());
        }
    }
}
