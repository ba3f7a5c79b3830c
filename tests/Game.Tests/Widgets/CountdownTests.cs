namespace Hollowmere.Game.Tests;

public class CountdownTests
{
    [AvaloniaTheory]
    [InlineData(0, "3 2 1 0 recently finished")]
    [InlineData(3.2, "3 0 recently finished")]
    [InlineData(8, "3 0 finished")]
    public void A_countdown_finishes_once_even_if_its_end_passed_off_stage(double secondsAway, string expected)
    {
        using var r = new Rehearsal();
        var timer = new Witness();
        var stage = r.Show(new Panel { Children = { timer } });

        timer.ScheduleFor(3);
        stage.Children.Clear();
        r.Clock.Turn(secondsAway);
        stage.Children.Add(timer);
        r.Pass(6, frameSeconds: 1);

        Assert.Equal(expected, string.Join(' ', timer.Heard));
    }

    [AvaloniaFact]
    public void Timers_round_up_drain_and_can_be_set_anew_or_stopped()
    {
        using var r = new Rehearsal();
        var (text, bar, popup) = (new TextTimer { KeyForL10nAtZero = "GUI_YES" }, new ProgressTimer(), new PopupTimer());
        r.Show(new Panel { Children = { text, bar, popup } });
        var completed = 0;
        popup.OnCountdownComplete.Listen(() => completed++);

        text.ScheduleAt(r.Clock.UtcNow.AddSeconds(64.2).ToLocalTime());
        (bar.Seconds, popup.Seconds, popup.Seconds) = (10, 1, 4);
        r.Pass(5, frameSeconds: 1);
        Assert.Equal("1:00", text.Text);
        Assert.Equal(0.5, Math.Round(bar.Bar.Value, 3));
        Assert.Equal(1, completed);

        popup.Seconds = 1;
        popup.Stop();
        r.Pass(60, frameSeconds: 20);
        Assert.Equal("Yes", text.Text);
        Assert.Equal(0, bar.Bar.Value);
        Assert.Equal(1, completed);
    }

    [AvaloniaFact]
    public void A_countdown_to_a_past_time_finishes_when_it_next_comes_on_stage()
    {
        using var r = new Rehearsal();
        var timer = new TextTimer { Seconds = 30 };
        timer.ScheduleAt(r.Clock.UtcNow.AddSeconds(-5));
        r.Show(timer);
        Assert.Equal("0", r.Pass(0.1).Find<TextTimer>().Text);
    }

    sealed class Witness : TimedBehavior
    {
        public List<string> Heard { get; } = [];

        protected override void OnTimerUpdated(double timeRemaining) => Heard.Add($"{timeRemaining:0}");

        protected override void OnTimerRecentlyFinished() => Heard.Add("recently");

        protected override void OnTimerFinished() => Heard.Add("finished");
    }
}
