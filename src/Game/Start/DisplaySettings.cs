namespace Hollowmere.Game;

/// <summary>Puts the large screen's settings for display and log into effect, at the start and at every change.</summary>
sealed class DisplaySettings(Theatre theatre) : Listener
{
    protected override void Start()
    {
        var (user, preferences) = (Services.UserService, Services.UserService.Preferences);
        Listen(preferences.PlayerLogEnabled.OnChanged, isWanted => Root.SwitchPlayerLog(isWanted, "Big Settings"));
        Listen(preferences.VSyncEnabled.OnChanged, isOn => Logger.Log($"VSync set to: {(isOn ? 1 : 0)}"));
        Listen(user.OnUserSettingsChanged, Apply);
        Listen(user.OnUserSettingsInformationReceived, Apply);
        Apply();

        void Apply()
        {
            Frames.IsInStepWithDisplay = preferences.VSyncEnabled.Value;
            theatre.SetValue(WorldView.AntiAliasingProperty, Root.PlatformConfig.IsWebPlatform() ? 0 : preferences.AntiAliasing.Value);
        }
    }
}
