/*
 * Makes a new screen for a scene at each call, choosing by layout between a phone control and a
 * big one for login, home and game.
 */
namespace Hollowmere.Game;

/// <summary>Which screen stands for which scene.</summary>
static class Scenes
{
    public static Control Create(Scene scene, ScreenLayout layout)
    {
        // Any layout other than Phone gets the big screens.
        var isPhone = layout == ScreenLayout.Phone;
        Control screen = scene switch
        {
            Scene.Login => isPhone ? new LoginSceneController() : new BigLoginSceneController(),
            Scene.Home => isPhone ? new HomeSceneController() : new BigHomeSceneController(),
            Scene.Lobby => new LobbySceneController(),
            Scene.PreGame => new PreGameSceneController(),
            Scene.Game => isPhone ? new GameSceneUIController() : new BigGameSceneUIController(),
            Scene.EndGame => new EndGameSceneController(),
            _ => throw new NotSupportedException($"The scene {scene} has no screen."),
        };
        // The tag lets a holder of the control read back its scene.
        screen.Tag = scene;
        return screen;
    }
}
