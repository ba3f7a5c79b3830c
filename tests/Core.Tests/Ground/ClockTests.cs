namespace Hollowmere.Core.Tests;

public class ClockTests
{
    readonly Clock clock = new(new DateTime(2026, 3, 1, 9, 3, 1));
    readonly List<string> told = [];

    [Fact]
    public void A_frame_keeps_its_order()
    {
        clock.AtEndOfFrame(() => told.Add("end"));
        clock.After(Wait.EndOfFrame, () => told.Add("late routine"));
        clock.OnLayout.Listen(() => told.Add("layout"));
        clock.OnUpdate.Listen(() => told.Add("update"));
        clock.After(Wait.Frame, () => told.Add("routine"));
        clock.OnPoll.Listen(() => told.Add("poll"));
        clock.InBackground(() => 1).ContinueWith(_ => told.Add("background"), TaskContinuationOptions.ExecuteSynchronously);

        clock.Turn();

        Assert.Equal(["background", "poll", "routine", "update", "layout", "late routine", "end"], told);
    }

    [Fact]
    public void A_routine_runs_at_once_and_waits_for_seconds_conditions_and_nested_steps()
    {
        clock.Run(Outer());
        clock.Pass(2);
        Assert.Equal(["start 0", "inner 60", "end 70"], told);

        IEnumerable<Wait> Outer()
        {
            yield return Wait.Until(() => true);
            told.Add($"start {clock.Frame}");
            yield return Wait.For(Inner());
            yield return Wait.Until(() => clock.Frame == 70);
            told.Add($"end {clock.Frame}");
        }

        IEnumerable<Wait> Inner()
        {
            yield return Wait.Seconds(1);
            told.Add($"inner {clock.Frame}");
        }
    }

    [Fact]
    public void Routines_and_listeners_end_with_their_lifetime()
    {
        using var life = new CancellationTokenSource();
        clock.After(1, () => told.Add("routine"), life.Token);
        clock.OnUpdate.Listen(life.Cancel);
        clock.OnUpdate.Listen(() => told.Add("listener"), life.Token);

        clock.Pass(2);

        Assert.Empty(told);
    }

    [Fact]
    public void A_routine_that_throws_is_logged_and_ends_alone()
    {
        new Log(clock).OnLine.Listen(line => told.Add(line.Level.ToString()));
        clock.After(0, () => throw new InvalidOperationException());
        clock.After(0, () => told.Add("other"));

        clock.Pass(1);

        Assert.Equal(["Exception", "other"], told);
    }

    [Fact]
    public void A_listener_that_throws_keeps_no_other_from_its_frame()
    {
        new Log(clock).OnLine.Listen(line => told.Add(line.Level.ToString()));
        clock.OnUpdate.Listen(() => throw new InvalidOperationException());
        clock.OnUpdate.Listen(() => told.Add("other"));

        clock.Turn();

        Assert.Equal(["Exception", "other"], told);
    }

    [Fact]
    public void A_logger_writes_time_and_name_unless_it_is_off()
    {
        var log = new Log(clock);
        log.OnLine.Listen(line => told.Add(line.Text));
        var logger = log.For("T");

        logger.Log("Adding taunt id 7");
        logger.IsEnabled = false;
        logger.LogError("unheard");

        Assert.Equal(["[09:03:01][T] Adding taunt id 7"], told);
    }
}
