namespace Hollowmere.Gallery;

/// <summary>Loads one movie, which plays at once.</summary>
public sealed class LwfTestController(string path) : TestScene
{
    protected override void Start() => Content = new LWFLoader { File = path, Margin = new(30) };
}
