/*
 * Tests how a movie is parsed, played, fitted and drawn. A small JSON movie is loaded into a bare
 * QuorvLWF, which is moved on by Advance with seconds or by KeepTime from a Clock's OnUpdate. The
 * frames that the player tells are counted from 1. One test puts views in a headless window and
 * counts the bytes of the pictures that the movie holds for them.
 */
using System.Numerics;
using System.Text;

namespace Hollowmere.Game.Tests;

public class MovieTests
{
    /// <summary>Six frames at ten a second, of a red square.</summary>
    static Movie Square() => Movie.Parse(Encoding.UTF8.GetBytes("""
        {"v":"5.7.0","fr":10,"ip":0,"op":6,"w":100,"h":100,"markers":[{"cm":"bow","tm":3,"dr":0}],"layers":[{"ty":4,"ip":0,"op":6,"ks":{},
         "shapes":[{"ty":"rc","p":{"k":[50,50]},"s":{"k":[20,20]}},{"ty":"fl","c":{"k":[1,0,0]}}]}]}
        """));

    /// <summary>
    /// A start of 0 means the first frame and an end of 0 the last. A negative end counts back, so
    /// -2 gives 6 - 2 = 4, and an end beyond the movie stops at 6. The looping rows tell nine
    /// frames: the first, and eight more in 0.8 seconds.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, true, "1 2 3 4 5 6 1 2 3")]
    [InlineData(2, 5, 4, true, "2 3 4 5 4 5 4 5 4")]
    [InlineData(0, -2, 0, false, "1 2 3 4")]
    [InlineData(0, 1, 0, false, "1")]
    [InlineData(3, 3, 3, true, "3 3 3 3 3 3 3 3 3")]
    [InlineData(5, 99, 0, false, "5 6")]
    public void Every_frame_is_told_however_slow_the_machine(int start, int end, int loopTo, bool looping, string frames)
    {
        // One long step must tell the same frames as 48 steps of a sixtieth of a second.
        foreach (var steps in new[] { 1, 48 })
        {
            var (player, told) = (new QuorvLWF(), new List<int>());
            player.OnMovieFrame.Listen(movie => told.Add(movie.CurrentFrame));
            player.Play(start, end, loopTo, looping);
            // Play came before there was a movie, so the player has to keep the range until the
            // load. Nothing is told before time first moves.
            player.LoadLWF(Square(), autoPlay: false);
            Assert.Empty(told);

            for (var step = 0; step < steps; step++) player.Advance(0.8 / steps);
            Assert.Equal(frames, string.Join(' ', told));
        }
    }

    [Fact]
    public void A_listener_who_jumps_at_the_end_keeps_the_movie_playing()
    {
        var player = new QuorvLWF { Looping = false };
        player.LoadLWF(Square());
        // Half a second leads from frame 1 to the end. The marker's time counts from 0, so 3 is
        // frame 4, and after the jump the player may not stop although it does not loop.
        player.OnMovieFrame.Listen(movie => { if (movie.CurrentFrame == 6) movie.GoTo(movie.Movie!.Labels["bow"]); });
        player.Advance(0.5);
        Assert.Equal(4, player.CurrentFrame);
        Assert.True(player.IsPlaying);
    }

    /// <summary>
    /// Content of 400 x 400 in a space of 200 x 100 gives the ratios 0.5 and 0.25: Fit takes the
    /// smaller, Fill the larger, and Stretch one for each axis.
    /// </summary>
    [Theory]
    [InlineData(FitBehavior.Fit, 0.25f, 0.25f)]
    [InlineData(FitBehavior.FitX, 0.5f, 0.5f)]
    [InlineData(FitBehavior.FitY, 0.25f, 0.25f)]
    [InlineData(FitBehavior.Fill, 0.5f, 0.5f)]
    [InlineData(FitBehavior.Stretch, 0.5f, 0.25f)]
    [InlineData(FitBehavior.Center, 1, 1)]
    public void Fitting(FitBehavior fit, float x, float y) => Assert.Equal(new Vector2(x, y), fit.Scale(new(400, 400), new(200, 100)));

    [Fact]
    public void Movies_begun_apart_turn_together_and_ask_only_for_the_frames_that_they_need()
    {
        var (clock, early, late) = (new Clock(), new QuorvLWF(), new QuorvLWF());
        foreach (var player in new[] { early, late })
        {
            clock.OnUpdate.Listen(() => player.KeepTime(clock, isSeen: true));
            player.LoadLWF(Square());
            clock.Step(0.03);
        }
        foreach (var frame in new[] { 2, 3, 4 })
        {
            // The step is just as long as the players let the clock wait. It must turn both,
            // though they began 0.03 seconds apart.
            clock.Step(clock.NextStepWithin);
            Assert.Equal(frame, early.CurrentFrame);
            Assert.Equal(frame, late.CurrentFrame);
            Assert.False(clock.IsBusy);
        }
    }

    [Theory, InlineData(false, true), InlineData(true, false)]
    public void A_movie_that_is_stopped_or_hidden_leaves_the_clock_at_rest(bool isPlaying, bool isSeen)
    {
        var (clock, player) = (new Clock(), new QuorvLWF());
        clock.OnUpdate.Listen(() => player.KeepTime(clock, isSeen));
        player.LoadLWF(Square());
        if (!isPlaying) player.Stop();
        clock.Step(0.03);
        Assert.Equal(double.PositiveInfinity, clock.NextStepWithin);
    }

    [Fact]
    public void What_is_no_movie_is_refused() => Assert.Throws<InvalidDataException>(() => Movie.Parse("<html>"u8.ToArray()));

    /// <summary>The square as a puppet's paper, with a wide bar under it. Only the paper has a cut edge, of five pixels.</summary>
    static Movie Puppet() => Movie.Parse(Encoding.UTF8.GetBytes("""
        {"v":"5.7.0","fr":10,"ip":0,"op":6,"w":100,"h":100,"assets":[{"id":"paper","layers":[{"ty":4,"ip":0,"op":6,"ks":{},
         "shapes":[{"ty":"rc","p":{"k":[50,50]},"s":{"k":[20,20]}},{"ty":"fl","c":{"k":[1,0,0]}}]}]}],
         "layers":[{"ty":0,"refId":"paper","w":100,"h":200,"ip":0,"op":6,"ks":{},"sy":[]},{"ty":4,"ip":0,"op":6,"ks":{},
         "shapes":[{"ty":"rc","p":{"k":[50,60]},"s":{"k":[60,2]}},{"ty":"fl","c":{"k":[0,0,0]}}]}]}
        """));

    /// <summary>
    /// The square takes 20 x 20 pixels of four bytes, once for both views. In the puppet the paper
    /// with its edge spans 35 to 65 both ways, and the bar 20 to 80 across and 59 to 61 down, so
    /// together they take 60 x 30.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false, 20, 20)]
    [InlineData(true, 60, 30)]
    public void Views_share_trimmed_pictures_and_the_last_one_lets_them_go(bool isPuppet, int width, int height)
    {
        var (movie, panel) = (isPuppet ? Puppet() : Square(), new Panel());
        var window = new Window { Content = panel };
        Frames.Clock = new();
        for (var i = 0; i < 2; i++) panel.Children.Add(new MovieView { Width = 100, Height = 100 });
        foreach (var view in panel.Children.Cast<MovieView>()) view.LWF.LoadLWF(movie, autoPlay: false);
        window.Show();
        Frames.Clock.Step(1);
        // Running the toolkit's jobs is not enough: it paints nothing while an earlier test's last frame waits for the drawing timer.
        Avalonia.Headless.HeadlessWindowExtensions.CaptureRenderedFrame(window)!.Dispose();
        Assert.Equal(width * height * 4, movie.BytesInMemory);

        panel.Children.RemoveAt(0);
        Assert.NotEqual(0, movie.BytesInMemory);
        window.Close();
        Assert.Equal(0, movie.BytesInMemory);
    }
}
