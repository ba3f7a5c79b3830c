namespace Hollowmere.Game;

/// <summary>Puts the large screen's settings for display and log into effect, at the start and at every change.</summary>
static class DisplaySettings
{
    public static void Follow(IUserService user, ApplicationRoot root, Theatre theatre)
    {
        var (preferences, logger) = (user.Preferences, root.Machine.Log.For("Display"));
        preferences.PlayerLogEnabled.OnChanged.Listen(isWanted => root.SwitchPlayerLog(isWanted, "Big Settings"), root.Lifetime);
        preferences.VSyncEnabled.OnChanged.Listen(isOn => logger.Log($"VSync set to: {(isOn ? 1 : 0)}"), root.Lifetime);
        user.OnUserSettingsChanged.Listen(Apply, root.Lifetime);
        user.OnUserSettingsInformationReceived.Listen(Apply, root.Lifetime);
        Apply();

        void Apply()
        {
            Frames.IsInStepWithDisplay = preferences.VSyncEnabled.Value;
            theatre.SetValue(WorldView.AntiAliasingProperty, root.PlatformConfig.IsWebPlatform() ? 0 : preferences.AntiAliasing.Value);
        }
    }
}
