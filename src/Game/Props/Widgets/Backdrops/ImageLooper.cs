/*
 * Puts one file after another into a single picture, by a routine that is stopped before another
 * starts or a chosen image is shown.
 */
namespace Hollowmere.Game;

/// <summary>Shows its pictures in turn, or one of them. Empty entries are passed over.</summary>
public sealed class ImageLooper : UIController
{
    Routine? looping;
    int index = -1;

    public ImageLooper() => Content = ImageDisplay;

    public Picture ImageDisplay { get; } = new();
    public List<string> SpriteList { get; } = [];
    public double DisplayTimeSeconds { get; set; } = 1;
    public bool AutoStartLooping { get; set; }

    public void StartLooping()
    {
        StopLooping();
        looping = Run(Loop());
    }

    public void StopLooping() => looping?.Stop();

    public void ShowSpecificImage(int index)
    {
        StopLooping();
        // This index counts empty entries too, unlike the loop's; an empty or missing one leaves
        // the picture unchanged.
        if (SpriteList.ElementAtOrDefault(index) is { Length: > 0 } file) ImageDisplay.File = file;
    }

    protected override void Start()
    {
        if (AutoStartLooping) StartLooping();
    }

    IEnumerable<Wait> Loop()
    {
        while (SpriteList.FindAll(file => !string.IsNullOrEmpty(file)) is { Count: > 0 } files)
        {
            // The index outlives a stop, so a restart goes on with the next file; of three, 2 is
            // followed by 0.
            index = (index + 1) % files.Count;
            ImageDisplay.File = files[index];
            if (files.Count == 1) yield break;
            yield return Wait.Seconds(DisplayTimeSeconds);
        }
    }
}
