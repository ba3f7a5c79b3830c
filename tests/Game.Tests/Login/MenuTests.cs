namespace Hollowmere.Game.Tests;

public sealed class MenuTests
{
    [AvaloniaFact]
    public void Each_scene_has_its_entries()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        Assert.Equal("InviteFBFriends Settings FullScreen Quit", Entries());
        r.LogIn();
        Assert.Equal("Friends Notifications RankedProfile InviteFBFriends Settings FullScreen Logout Quit", Entries());
        r.Hear(LobbyStates.Opening(GameModeIds.Classic, players: 3)).UntilScene(Scene.Lobby);
        Assert.Equal("InviteFBFriends Settings FullScreen LeaveLobby Logout Quit", Entries());
        r.Seat().FirstDay();
        Assert.Equal("InviteFBFriends Settings FullScreen LeaveGame Logout Quit", Entries());

        string Entries()
        {
            var entries = r.OpenMenu().All<Button>().Where(button => button.Classes.Contains("entry")).Select(entry => entry.Name![..^5]);
            var names = string.Join(' ', entries);
            Assert.Empty(r.Click("CloseMenuButton").Settle().All<Modal>());
            return names;
        }
    }

    [AvaloniaTheory, InlineData(false), InlineData(true)]
    public void Escape_opens_the_menu_on_the_large_screen_and_shuts_all_its_drawers(bool isPhone)
    {
        using var r = (isPhone ? new Rehearsal(layout: ScreenLayout.Phone) : new()).WithoutScenery().Open();
        Assert.Equal(!isPhone, r.Press(Key.Escape).Settle().All<BurgerMenuController>().Any());
        if (isPhone) r.OpenMenu();
        Assert.Empty(r.Click("SettingsEntry").Settle().Press(Key.Escape).Settle().All<Modal>());
    }

    [AvaloniaFact]
    public void By_keys_the_menu_is_gone_through_from_top_to_bottom()
    {
        using var r = new Rehearsal().WithoutScenery().Open().Press(Key.Escape).Settle();
        List<string?> way = [r.Keyboard.Name];
        while (way[^1] != "CloseMenuButton") way.Add(r.Press(Key.Tab).Keyboard.Name);
        Assert.Equal("InviteFBFriendsEntry SettingsEntry FullScreenEntry QuitEntry ServerChoice ApplyServerButton CloseMenuButton",
            string.Join(' ', way));

        r.Steer(Key.Tab, r.Find<Button>("SettingsEntry")).Press(Key.Enter).Settle();
        Assert.True(r.Find<BaseSettingsController>().IsKeyboardFocusWithin);
        r.Steer(Key.Tab, r.Find<ComboBox>("UILanguageDropdown")).Press(Key.Tab, KeyModifiers.Shift);
        Assert.IsType<TabItem>(r.Keyboard);
    }

    [AvaloniaFact]
    public void The_arrows_pass_through_the_settings_and_change_none()
    {
        using var r = new Rehearsal().WithoutScenery().Open().OpenSettings();
        r.Steer(Key.Tab, r.Find<ComboBox>("UILanguageDropdown"));
        List<string?> way = [];
        while (r.Press(Key.Down).Keyboard.Name != "AntiAliasSlider" && way.Count < 9) way.Add(r.Keyboard.Name);
        Assert.Equal("MusicEnabledToggle SoundEffectsEnabledToggle EnvironmentalEffectsEnabledToggle FullscreenEnabledToggle VSyncEnabledToggle",
            string.Join(' ', way));
        Assert.Equal((1, 0.5f), (r.Services.LocalizationService.GetUILanguageId(), r.Services.UserService.Settings.MusicVolume));
        Assert.Equal(1, r.Press(Key.Right).Services.UserService.Settings.AntiAliasing);
    }

    [AvaloniaFact]
    public void Who_writes_on_as_the_menu_comes_presses_nothing_and_as_it_goes_is_heard()
    {
        using var r = new Rehearsal().WithoutScenery();
        var chat = LobbyStates.Enter(r, GameModeIds.Classic, players: 3).Find<ChatController>().chatInput;
        r.Type("good").Press(Key.Escape).Type(" grief\n").Settle();
        Assert.Same(r.Window.Theatre.Scenes.Front, r.Find<BurgerMenuController>().Parent);
        r.Pass(2, 0.1).Press(Key.Escape).Type(" evening");
        Assert.Equal("good evening", chat.Text);
    }

    [AvaloniaFact]
    public void Both_switches_follow_the_window_and_quitting_asks_first()
    {
        using var r = new Rehearsal().WithoutScenery().Open().OpenSettings().Click("FullScreenEntry");
        Assert.Equal(WindowState.FullScreen, r.Window.WindowState);
        Assert.Equal([true, true], r.All<FullScreenSwitch>().Select(toggle => toggle.IsChecked));
        r.Window.WindowState = WindowState.Normal;
        Assert.Equal([false, false], r.All<FullScreenSwitch>().Select(toggle => toggle.IsChecked));

        Assert.True(r.Click("QuitEntry").Settle().Press(Key.Escape).Window.IsVisible);
        Assert.False(r.Click("QuitEntry").Settle().Press(Key.Enter).Window.IsVisible);
    }

    [AvaloniaFact]
    public void The_log_tells_what_was_clicked_asked_and_answered()
    {
        using var r = new Rehearsal().WithoutScenery().Open().OpenMenu().Click("QuitEntry").Settle();
        var question = r.Find<DialogController>().Details;
        r.Press(Key.Escape).Settle().Click("QuitEntry").Settle().Press(Key.Enter);

        string[] told = ["User clicked QuitEntry.", question.title + " " + question.message, "User answered: closed it", "User answered: "];
        var log = string.Join('\n', r.Lines);
        Assert.All(told, line => Assert.Contains(line, log));
    }

    [AvaloniaFact]
    public void A_server_that_cannot_be_started_on_offers_the_way_back()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        File.WriteAllText(Path.Combine(r.Machine.Config.DataDirectory, "PTRSharedInfoProfile.json"), "no profile");
        SettingsTests.Choose(r.OpenMenu(), "ServerChoice", ServerSelection.PTR).Click("ApplyServerButton").UntilNotice();
        Assert.Equal(ServerSelection.PTR, r.Settings.GetInt(ServerSelection.Key));
        Assert.True(r.Click("Button2").UntilScene(Scene.Login).OpenMenu().Sees("Environment: Local"));
    }

    [AvaloniaTheory, InlineData("LogoutEntry"), InlineData("ReloadButton")]
    public void A_scene_can_still_send_when_the_player_logs_out_or_reloads(string wayOut)
    {
        using var r = new Rehearsal().WithoutScenery().LogIn();
        var network = r.Services.NetworkService;
        r.Find<HomeSceneController>().Lifetime.Register(
            () => network.SendMessage(new Client.AccountSettingMessage(UserSettings.Type.ChatFilterEnabled, true)));

        r.OpenSettings("Help").Click(wayOut).Settle().Click("Button1").UntilScene(Scene.Login);

        Assert.Empty(r.All<Modal>());
        Assert.True(r.Town.Accounts.Find("Maren") is { Visitor: null, Settings.ChatFilterEnabled: true });
        Assert.Empty(r.Errors);
    }
}
