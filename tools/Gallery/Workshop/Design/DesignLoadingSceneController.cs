namespace Hollowmere.Gallery;

/// <summary>Stands in for the login scene, which would empty the inventory. It comes on stage when the services are ready.</summary>
public sealed partial class DesignLoadingSceneController : UIController
{
    public DesignLoadingSceneController(bool makesParties)
    {
        InitializeComponent();
        if (makesParties) AutoPartyController.Start(Services, Root.Lifetime);
    }
}

/// <summary>Logs in once, as whoever the login scene remembers.</summary>
public sealed class DesignModeLoginController : UIController
{
    protected override void Start()
    {
        var (username, password) = new RememberedCredentials(Root.Machine.Settings, Logger).Read();
        Listen(Services.UserService.OnLoginStatusReceived, status => Logger.LogWarning($"The login was refused: {status}"));
        Services.UserService.LogInAsTester(username, password);
    }
}

/// <summary>Asks for a party at every login. The answer comes a frame after the home scene has forgotten the last one.</summary>
static class AutoPartyController
{
    public static void Start(IServiceLocator services, CancellationToken lifetime) =>
        services.UserService.OnLoginCompleted.Listen(services.FriendService.CreateParty, lifetime);
}
