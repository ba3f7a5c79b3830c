namespace Hollowmere.Game;

/// <summary>Decides from the services' events which scene is shown. It has no screen of its own, and outlives them all.</summary>
sealed class NavigationController(IServiceLocator services, ApplicationController root)
{
    public void Initialize() => services.ApplicationService.ShowScene(root is null ? Scene.None : Scene.Login);
}
