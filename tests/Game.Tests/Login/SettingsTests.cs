/*
 * Drives the settings window through a Rehearsal and checks that a change made there takes effect.
 * Each test works the controls and then reads the outcome elsewhere, for example in the stored
 * Settings, the account or the town view, so a control that merely looks changed does not pass.
 * ApplicationRoot.ApplicationContext is shared static state; Reload on it plays the restart, after
 * which a test must wait for the login scene and log in again.
 */
namespace Hollowmere.Game.Tests;

public sealed class SettingsTests
{
    static ApplicationRoot Root => ApplicationRoot.ApplicationContext;

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void Every_switch_changes_a_setting_of_its_own_which_outlasts_a_restart(bool isPhone)
    {
        using var r = (isPhone ? new Rehearsal(layout: ScreenLayout.Phone) : new()).WithoutScenery().LogIn().OpenSettings();
        var before = Values();
        var switches = FlipAll();
        var after = Values();
        var unchanged = after.Intersect(before).ToList();
        // Names make the entries unique, so an entry found in both lists is a setting that no
        // switch moved. Two switches bound to one setting would flip it back: of three switches,
        // two sharing a setting, only one entry changes, and 3 is not 1.
        Assert.True(switches == after.Count - unchanged.Count, $"{switches} switches were flipped, and these stayed: {string.Join(", ", unchanged)}");
        Assert.Equal((isPhone, isPhone), (Frames.IsInStepWithDisplay, r.Machine.Log.IsEnabled));

        Root.Reload();
        r.Settle().UntilScene(Scene.Login).LogIn();
        Assert.Equal(after, Values());
        r.OpenSettings();
        FlipAll();
        Assert.Equal(before, Values());

        List<string> Values() =>
        [
            .. from property in typeof(Preferences).GetProperties()
               let setting = property.GetValue(r.Services.UserService.Preferences) as Setting<bool>
               where setting is not null
               select $"{property.Name} {(setting.Value ? "on" : "off")}",
        ];

        int FlipAll()
        {
            var switches = 0;
            foreach (var tab in r.All<TabItem>().ToList())
            {
                // Toggles are gathered after the click on their tab; one that turned up under two
                // tabs would be flipped twice and spoil the count.
                foreach (var toggle in r.Click(tab).All<ToggleSwitch>().Where(toggle => toggle is not FullScreenSwitch).ToList())
                {
                    r.Click(toggle);
                    switches++;
                }
            }
            return switches;
        }
    }

    [AvaloniaFact]
    public void A_muted_channel_keeps_its_volume_and_a_whisper_is_silence()
    {
        using var r = new Rehearsal().WithoutScenery().Open().OpenSettings();
        var slider = r.Find<Slider>("MusicVolumeSlider");
        slider.Value = 0.25;
        Assert.Equal(0.25f, Root.AudioController.MusicVolume);
        Assert.Equal(0.25f, r.Pass(2, frameSeconds: 0.5).Settings.GetFloat("UserSetting.MusicVolume"));

        r.Services.UserService.Preferences.MusicMuted.Set(true);
        Assert.False(r.Find<ToggleSwitch>("MusicEnabledToggle").IsChecked);
        Assert.False(slider.IsEnabled);
        Assert.Equal(0.25, slider.Value);
        r.Click("MusicEnabledToggle");
        slider.Value = 0.004;
        // No Pass comes before this, so closing the window must be enough to store the value. A
        // missing key would read as 1, which tells a stored 0 from none at all.
        Assert.Equal(0, r.Click("CloseSettingsButton").Settings.GetFloat("UserSetting.MusicVolume", otherwise: 1));
    }

    [AvaloniaFact]
    public void The_town_language_follows_the_interface_until_it_is_chosen()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        var theme = r.Services.ThemeService;
        theme.LoadTheme(1, transition: false);
        var tint = theme.PrimaryTint;

        Choose(r.OpenSettings(), "UILanguageDropdown", 1);
        Assert.True(r.Sees("Wer da?") && r.Sees("Einstellungen") && r.Sees("Übungsstadt"));
        Assert.True(r.Click("TalkTab").Sees("Mittel"));
        Assert.Equal(tint, theme.PrimaryTint);
        r.LogIn();
        Assert.True(MayTypeUmlauts());
        // 0 means that no town language was chosen, and the interface's is used. Ids run one ahead
        // of the dropdown: position 1 gave language 2, and position 0 below gives 1.
        Assert.Equal((0, 2), (r.Account().Settings.QueueLanguage, r.Account().TownLanguage));

        Assert.DoesNotContain(r.OpenSettings().All<ComboBox>(), box => box.Name == "UILanguageDropdown");
        Choose(r.Click("TalkTab"), "QueueLanguageDropdown", 0).Click("CloseSettingsButton").Settle();
        Assert.False(MayTypeUmlauts());
        Assert.Equal(1, r.Account().Settings.QueueLanguage);

        bool MayTypeUmlauts() => r.Services.LocalizationService.GetValidInputCharacters(defaultCharacters: false, uCaseOnly: false).Contains('ß');
    }

    [AvaloniaFact]
    public void A_town_language_that_was_chosen_on_another_device_holds_here_too()
    {
        using var r = new Rehearsal().WithoutScenery().LogIn();
        // Written straight to the town's account, past the client, as another device would leave
        // it; the client learns of it at the login after the reload.
        r.Account().Settings.QueueLanguage = 2;
        Root.Reload();
        r.Settle().UntilScene(Scene.Login).LogIn();
        Assert.Equal(2, r.Services.LocalizationService.GetQueueLanguageId());
        Assert.Equal("Deutsch", r.OpenSettings("Talk").Find<ComboBox>("QueueLanguageDropdown").SelectedItem);
    }

    [AvaloniaFact]
    public void Plain_clothes_undress_the_others_in_the_next_match()
    {
        using var r = new Rehearsal().WithoutScenery().LogIn();
        r.OpenSettings("Town").Click("HideCustomizationsEnabledToggle").Press(Key.Escape).Settle();
        r.Join(GameModeIds.Classic).Until(() => r.IsShowing(Scene.PreGame), within: 120, frameSeconds: 0.5).Settle();
        var players = r.Services.GameService.ActiveGameState.Players;
        // A negative PetId means no pet; the one pet allowed leaves room for the player's own.
        Assert.Equal([0, 1], players.Select(player => player.CharacterId).Distinct().Order());
        Assert.True(players.Count(player => player.PetId >= 0) <= 1);
    }

    [AvaloniaFact]
    public void Soft_edges_reach_the_town_at_once()
    {
        using var r = new Rehearsal().WithoutScenery().Seat().FirstDay().OpenSettings();
        r.Find<Slider>("AntiAliasSlider").Value = 2;
        Assert.True(r.Sees("4x"));
        Assert.Equal(2, r.All<WorldView>().First().GetValue(WorldView.AntiAliasingProperty));
        Assert.Equal(2, r.Click("CloseSettingsButton").Settings.GetInt("UserSetting.AntiAliasing"));
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void A_phone_asks_before_it_opens_a_page_of_its_platform()
    {
        using var r = new Rehearsal(layout: ScreenLayout.Phone).OnPlatform(Client.Platform.WEB).WithoutScenery().Open();
        var question = r.OpenSettings("Help").Click("ReportBugButton").Settle().Find<DialogController>().Details.message;
        Assert.EndsWith("\n\n" + UIController.l10n("GUI_URL_WEB_REPORT_BUG"), question);
    }

    /// <summary>
    /// The position counts from zero over all items found, so no other dropdown may be open. The
    /// first Settle lets the list appear before an item is looked for.
    /// </summary>
    internal static Rehearsal Choose(Rehearsal r, string dropdown, int position) =>
        r.Click(dropdown).Settle().Click(r.All<ComboBoxItem>().ElementAt(position)).Settle();
}
