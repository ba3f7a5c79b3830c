namespace Hollowmere.Core;

public enum Scene { None, Reload, Loading, Login, Home, Lobby, PreGame, Game, EndGame }

/// <summary>Puts scenes on the screen. Requests are carried out at the end of a frame, in the order in which they were made.</summary>
public interface ISceneLoader
{
    /// <summary>Shows the scene in place of all others.</summary>
    void Load(Scene scene, Action loaded);

    /// <summary>Shows the scene together with those that are there.</summary>
    void LoadAdditive(Scene scene, Action loaded);

    void Unload(Scene scene);
}
