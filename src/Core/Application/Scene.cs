namespace Hollowmere.Core;

public enum Scene
{
    None, Reload, Loading, Login, BigLogin, Home, BigHome, Lobby, BigLobby, PreGame, BigPreGame, Game, BigGame, EndGame, BigEndGame,
}

/// <summary>From the gate on, scenes come in pairs: the phone's, and right after it the large screen's.</summary>
public static class ScenePairs
{
    /// <summary>The member by which a pair is asked for.</summary>
    public static Scene Plain(this Scene scene) => IsPaired(scene) && (scene - Scene.Login) % 2 == 1 ? scene - 1 : scene;

    public static Scene In(this Scene scene, ScreenLayout layout) =>
        IsPaired(scene) && layout == ScreenLayout.Desktop ? scene.Plain() + 1 : scene.Plain();

    static bool IsPaired(Scene scene) => scene is >= Scene.Login and <= Scene.BigEndGame;
}

/// <summary>Puts scenes on the screen. Requests are carried out at the end of a frame, in the order in which they were made.</summary>
public interface ISceneLoader
{
    /// <summary>Shows the scene in place of all others.</summary>
    void Load(Scene scene, Action loaded);

    /// <summary>Shows the scene together with those that are there.</summary>
    void LoadAdditive(Scene scene, Action loaded);

    void Unload(Scene scene);
}
