namespace Hollowmere.Game;

/// <summary>Which screen stands for which scene.</summary>
static class Scenes
{
    public static Control Create(Scene scene)
    {
        Control screen = scene switch
        {
            Scene.Login => new LoginSceneController(),

            Scene.Home => new HomeSceneController(),

            Scene.Lobby => new LobbySceneController(),

            Scene.PreGame => new PreGameSceneController(),

            Scene.Game => new GameSceneUIController(),

            Scene.EndGame => new EndGameSceneController(),

            _ => throw new NotSupportedException($"The scene {scene} has no screen."),
        };
        screen.Tag = scene;
        return screen;
    }
}
