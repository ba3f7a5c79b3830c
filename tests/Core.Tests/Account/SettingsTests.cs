using Kind = Hollowmere.Protocol.AccountSettings.Type;

namespace Hollowmere.Core.Tests;

public sealed class SettingsTests
{
    static Server.BaseMessage ServersCopy =>
        new Server.SettingsInformationMessage { Settings = new() { UILanguage = 1, QueueLanguage = 2 } };

    static IEnumerable<(Kind, int)> SentBy(ServiceRig rig) =>
        rig.Sent.OfType<Client.AccountSettingMessage>().Select(message => (message.SettingType, message.Value));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Settings_survive_restarts_whichever_message_comes_first(bool settingsFirst)
    {
        using var folder = new TemporaryFolder();
        using (var first = Start())
        {
            var preferences = first.Services.UserService.Preferences;
            preferences.FontSize.Set(2);
            preferences.VSyncEnabled.Set(false);
            preferences.MusicVolume.Set(0.25f);
            preferences.HidePetsEnabled.Set(true);
            first.Services.UserService.SaveSettings();
        }
        for (var run = 0; run < 2; run++)
        {
            using var rig = Start();
            if (settingsFirst) rig.Hear(ServersCopy, new Server.LoadHomePageMessage());
            else rig.Hear(new Server.LoadHomePageMessage(), ServersCopy);

            Assert.Equivalent(
                new { FontSize = 2, VSyncEnabled = false, MusicVolume = 0.25f, TagIconsNextToNameEnabled = true, QueueLanguage = 2 },
                rig.Services.UserService.Settings);
            Assert.Equal([(Kind.MusicVolume, 25), (Kind.HidePetsEnabled, 0)], SentBy(rig).Distinct());
        }

        ServiceRig Start() => new(settings: new(folder["settings.json"], new Log(new()).For("Settings")));
    }

    [Fact]
    public void A_first_run_has_its_own_defaults_and_nothing_to_tell_the_server()
    {
        using var rig = new ServiceRig();
        rig.Hear(new Server.LoadHomePageMessage());

        Assert.Equivalent(new { FontSize = 1, UILanguage = 1, TagIconsNextToNameEnabled = true }, rig.Services.UserService.Settings);
        Assert.Empty(SentBy(rig));
    }

    [Fact]
    public void After_all_stored_settings_are_cleared_a_login_brings_the_first_runs_defaults()
    {
        using var rig = new ServiceRig();
        rig.Services.UserService.ClearStoredSettings();
        rig.Hear(ServersCopy, new Server.LoadHomePageMessage());

        Assert.Equivalent(new { FontSize = 1, TagIconsNextToNameEnabled = true }, rig.Services.UserService.Settings);
    }

    /// <summary>A visit to a machine in another language chooses nothing, neither there nor back home.</summary>
    [Theory, InlineData(0), InlineData(1), InlineData(2)]
    public void Nobody_chooses_a_queue_language_but_the_player(int chosenElsewhere)
    {
        using var rig = new ServiceRig();
        rig.Services.UserService.Preferences.UILanguage.Set(2);
        rig.Services.UserService.SaveSettings();
        var copy = new Server.SettingsInformationMessage { Settings = new() { UILanguage = 1, QueueLanguage = chosenElsewhere } };
        for (var login = 0; login < 2; login++) rig.Hear(copy, new Server.LoadHomePageMessage(), copy);

        Assert.Equal(chosenElsewhere, rig.Services.UserService.Settings.QueueLanguage);
        Assert.Equal([(Kind.UILanguage, 2)], SentBy(rig).Distinct());
        Assert.False(rig.Settings.HasKey("UserSetting.QueueLanguage"));
    }

    [Fact]
    public void What_is_changed_when_the_server_says_goodbye_is_told_at_the_next_login()
    {
        using var rig = new ServiceRig();
        rig.Hear(new Server.LoadHomePageMessage());
        rig.Services.UserService.Preferences.MusicVolume.Set(0.25f);
        rig.Hear(new Server.DisconnectMessage());
        rig.Services.UserService.SaveSettings();
        Assert.Empty(SentBy(rig));

        rig.Hear(new Server.LoadHomePageMessage());
        Assert.Equal([(Kind.MusicVolume, 25)], SentBy(rig));
    }

    [Fact]
    public void Only_a_real_change_is_told_and_its_own_event_comes_first()
    {
        using var rig = new ServiceRig();
        var (user, told) = (rig.Services.UserService, new List<string>());
        user.OnUserSettingsChanged.Listen(() => told.Add("any"));
        user.Preferences.MusicVolume.OnChanged.Listen(_ => told.Add("volume"));

        user.Preferences.MusicVolume.Set(0.504f);
        user.Preferences.ToasterEnabled.Set(true);
        user.Preferences.MusicVolume.Set(0.52f);

        Assert.Equal(["volume", "any"], told);
        Assert.False(rig.Settings.HasKey("UserSetting.MusicVolume"));
    }

    [Fact]
    public void Each_preference_is_the_field_of_its_name_and_has_a_key_of_its_own()
    {
        using var rig = new ServiceRig();
        var user = rig.Services.UserService;
        foreach (var property in typeof(Preferences).GetProperties())
        {
            var (setting, field) = (property.GetValue(user.Preferences)!, typeof(UserSettings).GetField(property.Name)!);
            object other = field.GetValue(user.Settings) switch { bool isOn => !isOn, int => (object)7, _ => 0.75f };
            setting.GetType().GetMethod("Set")!.Invoke(setting, [other]);
            Assert.Equal(other, field.GetValue(user.Settings));
        }
        user.SaveSettings();

        using var restarted = new ServiceRig(settings: rig.Settings);
        string[] oddKeys = ["EnvironmentalEFfectsEnabled", "TagIconsNextToName", "BigChat"];
        Assert.All(Enum.GetNames<Kind>().Concat(oddKeys), key => Assert.True(rig.Settings.HasKey($"UserSetting.{key}")));
        Assert.Equivalent(user.Settings, restarted.Services.UserService.Settings);
    }
}
