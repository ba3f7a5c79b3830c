namespace Hollowmere.Game;

/// <summary>What lasts for one run of the application, over all its scenes: the part of the root that screens may touch.</summary>
public abstract class ApplicationRoot
{
    protected ApplicationRoot(Machine machine)
    {
        (ApplicationContext, Machine) = (this, machine);
        AudioController = new(machine.Sound, machine.Clock, name => GlobalServiceLocator.Instance!.AssetService.GetAudioClip(name),
            machine.Log.For("Audio"));
        AudioController.OnUnreadable.Listen(name => GlobalServiceLocator.Instance?.AssetService.Discard(name + PlatformConfig.AudioType));
    }

    public static ApplicationRoot ApplicationContext
    {
        get => field ?? throw new InvalidOperationException("The application has not begun.");
        private set;
    }

    public Machine Machine { get; }
    public PlatformConfig PlatformConfig => Machine.Config;
    public AudioController AudioController { get; }

    /// <summary>
    /// The texts of the game. Until there are services they have a source of their own, because a start may have to say something before
    /// that.
    /// </summary>
    public ILocalizationService Words => GlobalServiceLocator.Instance?.LocalizationService
        ?? (field ??= new LocalizationService(Machine.Settings, Machine.Log.For("LocalizationService")));

    public abstract UserReportingScript BugReports { get; }

    /// <summary>Lasts over all scenes, until a reload or the end of the program.</summary>
    public abstract CancellationToken Lifetime { get; }

    /// <summary>The mode of the lobby that was entered last; -1 once its match has begun.</summary>
    public int CurrentLobbyGameModeId { get; set; } = -1;

    public DateTime LeftLobbyDateTime { get; set; }

    /// <summary>A local test logs in by itself, but only once.</summary>
    public int TestLoginCount { get; set; }

    /// <summary>The log stays on, whatever the player wants, while the server's flags say so.</summary>
    /// <param name="where">Heads the line that tells of it.</param>
    public void SwitchPlayerLog(bool isWanted, string where)
    {
        var (services, logger) = (GlobalServiceLocator.Instance!, Machine.Log.For("ApplicationController"));
        var isOn = isWanted
            || services.LocalizationService.GetClientXmlFlagSetting(ClientXMLFlags.ClientXmlFlag.OverridePlayerLoggingToEnabled);
        var level = isOn ? 2 : 0;
        Machine.Log.IsEnabled = isOn;
        services.NetworkService.Profile.NetworkLogLevel = level;
        logger.Log($"{where} - Player Log enabled set to: {isOn}");
        logger.Log($"{where} - Setting Network Log Level to {level}.");
    }

    /// <summary>Throws this root away at the end of the frame, and starts anew.</summary>
    public abstract void Reload();

    public abstract void Dispose();
}
