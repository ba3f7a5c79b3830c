using System.Globalization;

namespace Hollowmere.Game;

/// <summary>
/// One tile on the stage: a balloon, a label or a movie. Nothing waits for a movie that is not there: its cues come at once,
/// and its sounds not at all.
/// </summary>
public sealed class CauldronPanel : CauldronBalloonPopController
{
    readonly List<(int[] Frames, Action Act)> cues = [];
    QuorvLWF? movie;

    public CauldronPanel()
    {
        Content = Loader;
        Loader.OnComplete.Listen(() =>
        {
            Logger.Log($"{Name} Loaded {Loader.LoadedCount} of {Loader.TotalCount} assets ({Loader.FailedCount} Failed)");
            Loader.ShowAllAssets();
            // The buttons do without their usual click, because the states answer them with a sound of the cauldron's own.
            foreach (var picture in Loader.Buttons) picture.Button.Classes.Add("silent");
            movie = Loader.Contents<LWFLoader>().FirstOrDefault()?.LWF;
            movie?.Stop();
            movie?.OnMovieFrame.Listen(GiveCues);
            IsSettled = true;
        });
    }

    public XmlAssetLoader Loader { get; } = new() { RenderTransformOrigin = RelativePoint.TopLeft };

    /// <summary>Whether each asset of the tile has come or failed.</summary>
    public bool IsSettled { get; private set; }

    public void Load(CauldronTile? tile)
    {
        var (scaleX, scaleY) = (Number(tile?.ScaleX) ?? 1, Number(tile?.ScaleY) ?? 1);
        if ((Number(tile?.X), Number(tile?.Y)) is ({ } x, { } y))
            (this[Canvas.LeftProperty], this[Canvas.TopProperty]) = (x * scaleX, y * scaleY);
        Loader.RenderTransform = new ScaleTransform(scaleX, scaleY);
        var page = XmlAsset.AssetList.OfTile(tile?.Assets, Logger);
        // The panel pops from the middle of its paper.
        if (page.Assets is [XmlAsset.ImageAsset { Size: { } paper }, ..])
            RenderTransformOrigin = new(paper.Width * scaleX / 2, paper.Height * scaleY / 2, RelativeUnit.Absolute);
        Loader.Load(page);

        static double? Number(string? text) =>
            double.TryParse(text, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number) ? number : null;
    }

    /// <summary>
    /// Pops up. The keyboard goes to its button only if it has no other: where there is a choice, one of them costs points.
    /// </summary>
    public Wait PopIn()
    {
        Logger.Log($"Popping in {Name}");
        if (Loader.Buttons.ToList() is [var only]) FocusSoon(only.Button);
        return TweenIn(0.2);
    }

    public Wait PopOut()
    {
        Logger.Log($"Popping out {Name}");
        return TweenOut(0.3);
    }

    public void Play(int start, int end, int loopFrame, bool looping)
    {
        Logger.Log($"Playing clip: {Name} | startFrame({start}) endFrame({end}) loopFrame({loopFrame}) looping({looping})");
        IsVisible = true;
        movie?.Play(start, end, loopFrame, looping);
    }

    /// <summary>Plays the whole movie; the wait ends with it.</summary>
    public Wait PlayOnce()
    {
        Play(0, -1, 0, looping: false);
        return Wait.Until(() => movie?.IsPlaying != true);
    }

    /// <summary>Acts once, when the movie next shows this frame.</summary>
    public void Cue(int frame, Action act) => Cue([frame], act);

    public void Cue(int[] anyOfFrames, Action act)
    {
        if (movie is null) act();
        else cues.Add((anyOfFrames, act));
    }

    public void CueSound(int frame, string sound)
    {
        if (movie is not null) Cue(frame, () => PlaySound(sound));
    }

    public void ForgetCues() => cues.Clear();

    /// <summary>A mark beyond the end of a movie that is too short counts as its end.</summary>
    void GiveCues(QuorvLWF clip)
    {
        var (now, last) = (clip.CurrentFrame, clip.TotalFrames - 1);
        foreach (var cue in cues.FindAll(cue => cue.Frames.Any(frame => frame == now || (frame >= last && now >= last))))
            // What an earlier cue of this frame did may have cleared the list.
            if (cues.Remove(cue)) cue.Act();
    }
}
