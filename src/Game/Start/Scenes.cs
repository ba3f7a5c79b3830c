namespace Hollowmere.Game;

/// <summary>Which screen stands for which scene.</summary>
static class Scenes
{
    public static Control Create(Scene scene)
    {
        Control screen = scene switch
        {
            Scene.Login => new LoginSceneController(),
            Scene.BigLogin => new BigLoginSceneController(),

            Scene.Home => new HomeSceneController(),
            Scene.BigHome => new BigHomeSceneController(),

            Scene.Lobby or Scene.BigLobby => new LobbySceneController(),

            Scene.PreGame or Scene.BigPreGame => new PreGameSceneController(),

            Scene.Game => new GameSceneUIController(),
            Scene.BigGame => new BigGameSceneUIController(),

            Scene.EndGame or Scene.BigEndGame => new EndGameSceneController(),

            _ => throw new NotSupportedException($"The scene {scene} has no screen."),
        };
        screen.Tag = scene;
        return screen;
    }
}
