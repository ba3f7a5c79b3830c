namespace Hollowmere.Game.Tests;

public sealed class MenuTests
{
    [AvaloniaFact]
    public void A_change_of_language_relabels_the_open_screen_and_keeps_the_theme()
    {
        using var r = new Rehearsal().WithoutScenery().Open();
        var theme = r.Services.ThemeService;
        var usual = theme.PrimaryTint;
        theme.LoadTheme(1, transition: false);
        var chosen = theme.PrimaryTint;
        Assert.NotEqual(usual, chosen);

        r.Click("MenuButton").Settle().Click("Language2").Settle();
        Assert.True(r.Sees("Wer da?") && r.Sees("Sprache"));
        Assert.Equal(chosen, theme.PrimaryTint);

        r.Click("Language1").Click("Language2").Click("Language1").Settle();
        Assert.True(r.Sees("Who goes there?"));
        Assert.Equal(1, r.Press(Key.Escape).Settings.GetInt("UserSetting.UILanguage"));
        Assert.Empty(r.Errors);
    }

    [AvaloniaFact]
    public void Volumes_work_at_once_and_are_kept_when_the_player_logs_out()
    {
        using var r = new Rehearsal().WithoutScenery().LogIn();
        r.Show(new BurgerMenu());
        r.Click("MenuButton").Settle().Find<Slider>("MusicVolume").Value = 0.25;
        Assert.Equal(0.25f, ApplicationController.ApplicationContext.AudioController.MusicVolume);

        r.Click("LogOutButton").Settle().Press(Key.Enter).UntilScene(Scene.Login);
        Assert.Empty(r.All<Modal>());
        Assert.Equal(0.25f, r.Settings.GetFloat("UserSetting.MusicVolume"));
        Assert.Null(r.Town.Accounts.Find("Maren")!.Visitor);
    }
}
