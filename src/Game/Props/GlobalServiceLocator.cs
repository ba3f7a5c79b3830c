namespace Hollowmere.Game;

/// <summary>Where screens find the services.</summary>
public static class GlobalServiceLocator
{
    public static IServiceLocator? Instance { get; private set; }

    public static bool IsReady => Instance is not null;

    public static void Init(IServiceLocator locatorInstance) => Instance = locatorInstance;

    /// <summary>Closes the line first: otherwise the account would stay logged in on a socket that nobody holds.</summary>
    public static void Destroy()
    {
        Instance?.NetworkService.Disconnect(muteNotification: true);
        Instance = null;
    }
}
