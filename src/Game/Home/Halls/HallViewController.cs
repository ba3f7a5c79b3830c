namespace Hollowmere.Game;

/// <summary>A view with a long list of things to look at.</summary>
public abstract class HallViewController : HomeViewController
{
    const int PiecesPerFrame = 2;

    Routine? dealing;
    Panel? table;

    /// <summary>Fills a panel anew, a few pieces a frame, so that no frame grows long. It is emptied when the view is left.</summary>
    protected void Deal<T>(Panel panel, IEnumerable<T> things, Func<T, Control> make)
    {
        dealing?.Stop();
        table = panel;
        panel.Children.Clear();
        dealing = Run(Steps());

        IEnumerable<Wait> Steps()
        {
            foreach (var handful in things.Chunk(PiecesPerFrame))
            {
                yield return Wait.Frame;
                panel.Children.AddRange(handful.Select(make).ToList());
            }
        }
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        table?.Children.Clear();
    }
}
