namespace Hollowmere.Game;

/// <summary>The picture of a popup: one of the three in a folder, chosen by the second in which the popup opens.</summary>
public sealed class Vignette : UIController
{
    const int Choices = 3;

    readonly ImageLooper looper = new() { Height = 170, ImageDisplay = { Stretch = Stretch.UniformToFill } };

    public Vignette() => Content = looper;

    public string Folder { set => looper.SpriteList.AddRange(Enumerable.Range(1, Choices).Select(n => $"pictures/{value}/{n}.webp")); }

    protected override void Start() => looper.ShowSpecificImage(new Random(Clock.Now.Second).Next(Choices));
}
