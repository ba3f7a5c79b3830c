/*
 * Picks the day's file once, at the start, and shows it in one picture, or lays it over the usual
 * one and fades it in.
 */
namespace Hollowmere.Game;

/// <summary>A picture, and the ones that take its place on feast days.</summary>
public sealed class DatedImageController : UIController
{
    const double FadeSeconds = 1.5;

    public string? File { get; set; }
    public List<Dated> DatedImageList { get; } = [];
    public bool DoFadeFromDefault { get; set; }

    protected override void Start()
    {
        var today = Dated.Today(DatedImageList);
        if (today is null || !DoFadeFromDefault) Content = new Picture { File = today ?? File };
        else Run(Crossfade(new() { File = File }, new() { File = today, Opacity = 0 }));
    }

    IEnumerable<Wait> Crossfade(Picture usual, Picture festive)
    {
        Content = new Panel { Children = { usual, festive } };
        // Fading any sooner could use up the time before there is a picture to see.
        yield return Wait.Until(() => festive.IsShowing);
        yield return Wait.For(festive.FadeIn(FadeSeconds));
        // Only after the fade, since until then the usual picture shows through.
        usual.File = null;
    }
}
