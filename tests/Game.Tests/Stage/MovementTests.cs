/*
 * Checks movements by their values at chosen moments. Fades and the drawer run on a clock that the
 * test moves by hand, while the typewriter and the letter curve are simply asked for a given time
 * or position.
 */
namespace Hollowmere.Game.Tests;

public class MovementTests
{
    [AvaloniaFact]
    public void A_fade_takes_over_from_the_one_before()
    {
        // Frames.Clock is static, so it must be replaced before the first fade starts.
        var (clock, card) = (Frames.Clock = new(), new Panel());

        card.FadeOut(1);
        clock.Pass(0.5);
        card.FadeIn(1);
        Assert.Equal(0.5, card.Opacity, 3);
        clock.Pass(2);

        // The abandoned fade-out must not hide the card when its own second is over.
        Assert.True(card.IsVisible);
        Assert.Equal(1, card.Opacity);
    }

    [AvaloniaTheory, InlineData(Drawer.Side.Left, -400), InlineData(Drawer.Side.Right, 1280)]
    public void A_drawer_comes_from_beyond_its_edge_and_turns_back_where_it_is(Drawer.Side side, double closedAt)
    {
        using var r = new Rehearsal();
        var drawer = new Drawer { DrawerSide = side, Width = 400, SlideTime = 1 };
        var stage = r.Show(new Panel());

        stage.Children.Add(new Panel { Children = { drawer } });
        drawer.Show();
        // Lays out without passing time, so that the starting place can be read.
        r.Window.UpdateLayout();
        Assert.Equal(closedAt, Left());
        r.Pass(0.3);
        var reached = Left();
        drawer.Toggle();
        Assert.Equal(reached, Left());
        r.Pass(0.8);
        Assert.Equal(closedAt, Left());
        // Back at its edge after 0.8 seconds, but hidden only later, by 1.1 seconds.
        Assert.True(drawer.IsVisible);
        r.Pass(0.3);
        Assert.False(drawer.IsVisible);
        drawer.Toggle();
        r.Pass(1.1);
        // Open, either side's drawer stands in the middle: (1280 - 400) / 2 = 440.
        Assert.Equal(440, Left());

        double Left() => drawer.TranslatePoint(default, stage)!.Value.X;
    }

    /// <summary>
    /// The delay counts once and the duration repeats: at 11.6 seconds, 10.6 have passed since the
    /// delay, 0.6 into the second round, which makes one letter. An interval of 0 shows everything
    /// at once.
    /// </summary>
    [Theory, InlineData(0.5, 1.2, 0), InlineData(0.5, 1.5, 1), InlineData(0.5, 3.5, 5)]
    [InlineData(0.5, 11.6, 1), InlineData(0, 1.1, int.MaxValue)]
    public void The_typewriter_waits_writes_and_begins_again(double interval, double seconds, int letters) =>
        Assert.Equal(letters, new TextBlitter { delay = 1, interval = interval, duration = 10 }.LettersAt(seconds));

    /// <summary>
    /// Positions before 0 and after 1 get the values of the ends, and the curve is even about its
    /// peak of 100 at 0.5.
    /// </summary>
    [AvaloniaFact]
    public void Warped_letters_follow_their_curve_and_hold_its_ends() =>
        Assert.Equal([0, 0, 73.125, 100, 73.125, 0],
            ((double[])[-1, 0, 0.25, 0.5, 0.75, 2]).Select(new TextWarper().LiftAt).Select(y => Math.Round(y, 3)));
}
