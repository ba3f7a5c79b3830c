/*
 * Shows one described prize: the constructor fills the labels, Present springs it up and waits
 * until it has been seen, and Dismiss shrinks it and takes it off the stage. The prize stays up
 * between the two, so whoever runs Present must also run Dismiss.
 */
namespace Hollowmere.Game;

/// <summary>A prize, hanging in its light above the pot.</summary>
public sealed partial class CauldronAwardDisplayController : CauldronBalloonPopController
{
    const double IMAGE_DISPLAY_WAIT_TIME = 3, PopSeconds = 1;

    readonly CauldronAward.PrizeData data;

    public CauldronAwardDisplayController(CauldronAward.PrizeData data)
    {
        InitializeComponent();
        this.data = data;
        TitleLabel.Text = data.TitleLabel;
        TypeLabel.Text = data.TypeLabel;
        AwardNameLabel.Text = data.NameLabel;
        (QuantityLabel.Text, QuantityTag.IsVisible) = (data.QuantityLabel, data.QuantityNum > 1);
    }

    /// <summary>Pops up, and ends when the prize has been seen: after its movie's first pass, or after a few seconds.</summary>
    public IEnumerable<Wait> Present()
    {
        // The pop starts here and is waited for only further down, so a movie loads while the
        // panel grows.
        var pop = TweenIn(PopSeconds);
        if (data.LWFPath == "") ShowImage();
        else
        {
            var (loading, hasPassed) = (LWFContainer.Load(data.LWFPath), false);
            // Frames count from 0, so a movie of 10 has passed at frame 9. The flag stays set even
            // if the movie then starts over.
            LWFContainer.LWF.OnMovieFrame.Listen(clip => hasPassed |= clip.CurrentFrame >= clip.TotalFrames - 1);
            // A load that fails or is cancelled must end this wait too, or the show would hang;
            // the prize then stays up for the same few seconds as an image.
            yield return Wait.Until(() => hasPassed || loading.IsFaulted || loading.IsCanceled);
            if (hasPassed) yield break;
            Logger.LogWarning($"Unable to load the prize's movie {data.LWFPath}. {loading.Exception?.InnerException?.Message}");
        }
        yield return pop;
        yield return Wait.Seconds(IMAGE_DISPLAY_WAIT_TIME);
    }

    public IEnumerable<Wait> Dismiss()
    {
        yield return TweenOut(PopSeconds);
        // Removal comes after the shrinking, which would otherwise not be seen.
        Remove();
    }

    void ShowImage()
    {
        if (data.Image == "") Logger.LogWarning($"Unknown or unsupported award type: {data.Type:D}, id {data.id}");
        if (data.Type == ItemType.Scroll) ScrollImage.Show(Services.CustomizationService.GetScrollData(data.id));
        else ItemImage.File = data.Image;
    }
}
