/*
 * Steps the clock through two showings of an overlay and measures the band, the panel and the
 * signal that it has opened.
 */
namespace Hollowmere.Game.Tests;

public class TextOverlayTests
{
    [AvaloniaFact]
    public void The_band_widens_then_opens_at_each_showing_and_stops_when_hidden()
    {
        using var r = new Rehearsal();
        var (panel, opened) = (new Border { Width = 400 }, 0);
        var overlay = new TextOverlayController { Content = panel };
        overlay.OnAnimatedIn.Listen(() => opened++);
        var wings = r.Show(new Wings { IsShown = false, View = overlay });

        // Hiding after 0.6 seconds catches the panel partly open, so the two seconds that follow
        // must not finish the opening.
        wings.IsShown = true;
        r.Pass(0.6, 0.02);
        Assert.Equal(2 * Theatre.StageSize.Width, overlay.Bounds.Width);
        Assert.InRange(panel.Bounds.Height, 1, 249);
        wings.IsShown = false;
        r.Pass(2, 0.1);
        Assert.Equal(0, opened);

        // The second showing starts over: the band is narrow again and the panel has no height
        // until the band has widened.
        wings.IsShown = true;
        r.Pass(0.1, 0.02);
        Assert.InRange(overlay.Bounds.Width, 1, Theatre.StageSize.Width * 1.5);
        Assert.Equal(0, panel.Bounds.Height);
        r.Pass(1.4, 0.02);
        Assert.Equal(new Size(400, 250), panel.Bounds.Size);
        Assert.Equal(1, opened);
        Assert.Equal(wings.Bounds.Width / 2, panel.TranslatePoint(new(200, 0), wings)!.Value.X);
    }
}
