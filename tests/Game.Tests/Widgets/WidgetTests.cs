namespace Hollowmere.Game.Tests;

public sealed class WidgetTests : IDisposable
{
    readonly Rehearsal r = new();

    public void Dispose() => r.Dispose();

    [AvaloniaFact]
    public void A_tooltip_explains_even_a_disabled_button_and_goes_with_time_the_phase_or_the_button()
    {
        r.Show(new Widgets());
        var button = r.Find<Button>("Shut");
        Action[] endings = [() => r.Pass(4, 0.5), r.Services.GameService.OnGamePhaseChanged.Raise, () => button.IsVisible = false];
        foreach (var end in endings)
        {
            r.PointAt(r.Find<Button>("Pull"));
            r.PointAt(button);
            Assert.True(r.Settle().Sees("Opens at dusk"));
            end();
            Assert.False(r.Pass(0.05).Sees("Opens at dusk"));
        }
    }

    [AvaloniaFact]
    public void A_label_that_is_cut_off_tells_its_whole_text_by_the_pointer()
    {
        var label = r.Show(
            new TextBlock { Text = "Old Bartholomew", Width = 60, Height = 20, TextTrimming = TextTrimming.CharacterEllipsis });
        var pointer = r.PointAt(label);
        var tip = r.Settle().Find<RichText>();
        var before = tip.TranslatePoint(default, r.Window)!.Value;

        Avalonia.Headless.HeadlessWindowExtensions.MouseMove(r.Window, pointer - new Point(12, 0));

        Assert.Equal("Old Bartholomew", tip.PlainText);
        Assert.Equal(before - new Point(12, 0), tip.TranslatePoint(default, r.Settle().Window));
    }

    [AvaloniaFact]
    public void The_preload_bar_runs_one_step_ahead_but_never_past_the_end()
    {
        var bar = r.Show(new PreloadBar());
        (int Done, double Fill)[] steps = [(0, 0.1), (9, 1), (10, 1)];
        foreach (var (done, fill) in steps)
        {
            bar.SetProgress(done, 10, shouldInterpolate: true);
            r.Pass(1.5, 0.5);
            Assert.Equal(fill, bar.FillAmount, 3);
        }
    }

    [AvaloniaFact]
    public void The_keyboard_alone_mutes_reads_hints_and_pulls_the_drawer()
    {
        r.Show(new Widgets());

        Assert.True(r.Press(Key.Tab).Settle().Sees("Hush the music"));
        r.Press(Key.Enter).Services.UserService.Preferences.MusicVolume.Set(0.3f);
        Assert.True(r.Services.UserService.Settings.MusicMuted && r.Find<Control>("MusicMuted").IsVisible);
        Assert.True(r.Press(Key.Tab).Press(Key.Tab).Sees("Nearly everybody who uses a night ability"));
        Assert.True(r.Press(Key.Tab).Press(Key.Tab).Press(Key.Enter).Sees("A drawer"));
    }

    [AvaloniaFact]
    public void A_report_is_filled_in_and_sent_or_dropped_by_keyboard()
    {
        var screen = r.Show(new Toolkit());
        List<string> heard = [];

        Open().Type("Rude\nand").Press(Key.Escape).Type(" very").Press(Key.Tab).Press(Key.Escape).Type(" loud").Press(Key.Tab)
            .Press(Key.Enter);
        Open().Press(Key.Tab, KeyModifiers.Shift).Press(Key.Enter).Press(Key.Down).Press(Key.Down).Press(Key.Enter).Click("SubmitButton");
        Open().Type("a").Press(Key.Back).Press(Key.Escape);
        Open().Type("a").Press(Key.Tab).Press(Key.Tab).Press(Key.Escape).Press(Key.Escape);
        Open().Press(Key.Tab).Press(Key.Tab).Press(Key.Enter);

        Assert.Equal(["Jost 6 0 Rude\nand very loud", "Jost 6 2 ", "dropped", "dropped", "dropped"], heard);
        Assert.Empty(r.All<ReportPlayerController>());

        Rehearsal Open()
        {
            var form = screen.ShowPopup(new ReportPlayerController("Jost", 6));
            form.OnSubmitted.Listen(seat => heard.Add($"{form.GetPlayerName()} {seat} {form.GetReason()} {form.GetDetails()}"));
            form.OnCancelled.Listen(() => heard.Add("dropped"));
            return r.Settle();
        }
    }

    [AvaloniaFact]
    public void Leaving_offers_the_way_to_the_gate_only_after_ten_seconds()
    {
        r.LogIn().Show(new Toolkit()).ShowPopup(new LeavingOverlayController());

        Assert.False(r.Pass(9, 1).Press(Key.Enter).Press(Key.Escape).Sees("Back to the gate"));
        r.Pass(2, 1).Press(Key.Enter).UntilScene(Scene.Login);
    }

    [AvaloniaFact]
    public void Backdrops_take_the_first_fitting_date_and_pass_over_empty_entries()
    {
        r.Show(new Widgets());
        var looper = r.Find<ImageLooper>();

        Assert.Contains("harvest", r.Pass(3, 0.5).Find<ImageLooper>().ImageDisplay.File);
        Assert.Contains(r.All<Picture>(), picture => picture is { File: "pictures/town/green-day.webp", IsShowing: true, Opacity: 1 });

        looper.SpriteList.Clear();
        looper.SpriteList.AddRange(["", ""]);
        looper.StartLooping();
        Assert.Contains("harvest", looper.ImageDisplay.File);
    }

    [AvaloniaFact]
    public void A_picture_that_cannot_be_had_does_not_leave_the_one_before_it()
    {
        var picture = r.Show(new Picture { File = "pictures/houses/thatch-tile-day.webp" });
        Assert.True(r.Until(() => picture.IsShowing).Find<Picture>().IsShowing);
        picture.File = "pictures/houses/nobodys.webp";
        r.Until(() => !picture.IsShowing);
    }

    [AvaloniaTheory, InlineData(0, new[] { 0 }, 1), InlineData(1, new[] { 2, 1 }, 3)]
    [InlineData(3, new[] { 2, 3 }, 1), InlineData(1, new[] { 0, 4 }, 1)]
    public void Hiding_the_chosen_tab_never_shows_a_hidden_one(int chosen, int[] hidden, int expected)
    {
        var tabs = r.Show(new TabControl { Items = { new TabItem(), new TabItem(), new TabItem(), new TabItem() } });
        tabs.SelectedIndex = chosen;

        foreach (var index in hidden) tabs.HideTab(index);

        Assert.Equal(expected, r.Pass(0.05).Find<TabControl>().SelectedIndex);
    }
}
