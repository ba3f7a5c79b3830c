namespace Hollowmere.Core.Tests;

public sealed class ApplicationServiceTests : IDisposable
{
    readonly ServiceRig rig = new();
    readonly IApplicationService application;
    readonly List<Scene> announced = [];

    public ApplicationServiceTests()
    {
        application = rig.Services.ApplicationService;
        application.ShowScene(Scene.Home);
        rig.Clock.Turn();
        application.OnSceneLoaded.Listen(announced.Add);
    }

    public void Dispose() => rig.Dispose();

    [Theory]
    [InlineData(true, new[] { Scene.Lobby, Scene.Home })]
    [InlineData(false, new[] { Scene.Home })]
    public void Sent_home_while_the_lobby_loads_the_player_ends_at_home(bool runAsync, Scene[] expected)
    {
        application.ShowScene(Scene.Home);
        application.ShowScene(Scene.Lobby);
        application.ShowScene(Scene.Home, runAsync);
        rig.Clock.Turn();
        Assert.Equal(expected, announced);
        Assert.Equal(Scene.Home, application.CurrentScene);
        Assert.Equal([Scene.Home], rig.Scenes.Shown);
    }

    [Fact]
    public void An_added_scene_becomes_the_current_one_and_only_the_other_can_be_unloaded()
    {
        application.ShowScene(Scene.PreGame);
        application.ShowSceneAdditive(Scene.Game);
        application.ShowSceneAdditive(Scene.Game);
        rig.Clock.Turn();
        Assert.Equal([Scene.PreGame, Scene.Game], rig.Scenes.Shown);
        application.UnloadScene(Scene.Game);
        application.UnloadScene(Scene.PreGame);
        application.ShowScene(Scene.None);
        rig.Clock.Turn();
        Assert.Equal([Scene.Game], rig.Scenes.Shown);
        Assert.Equal([Scene.PreGame, Scene.Game, Scene.None], announced);
    }

    [Theory]
    [InlineData(3, "GUI_DISCONNECTED_3")]
    [InlineData(0, "GUI_DISCONNECTED")]
    public void The_servers_reason_for_a_disconnect_becomes_the_login_notice(int reason, string key)
    {
        List<string?> notices = [];
        application.OnDisconnected.Listen(() => notices.Add(application.LoginMessagel10nKey));
        rig.Hear(new Server.DisconnectMessage { Reason = reason });
        Assert.Equal([key], notices);
    }
}
