namespace Hollowmere.Game;

/// <summary>The leaves or snow that drift through the town. A background names its weather, and only the kinds listed here exist.</summary>
public sealed record Weather(string Name, int Pictures, Particles Particles)
{
    static readonly Weather[] Kinds =
    [
        new("blossom", 2, new(Count: 60, Reach: new(15.5f, 8.5f), Wind: new(1, -0.5f)) { Sway = 0.4f, Spin = 80, SmallestScale = 0.8f }),
        new("leaves", 3, new(Count: 36, Reach: new(15.5f, 8.5f), Wind: new(0.7f, -0.8f)) { Sway = 0.5f, Spin = 110, SmallestScale = 0.7f }),
        new("snow", 2, new(Count: 170, Reach: new(15.5f, 8.5f), Wind: new(-0.2f, -1)) { Sway = 0.25f, Spin = 50 }),
        new("mist", 1, new(Count: 16, Reach: new(18, 5), Wind: new(0.25f, 0)) { Middle = new(0, -1.5f), SmallestScale = 0.7f }),
    ];

    public static Weather? Named(string name) => Array.Find(Kinds, kind => kind.Name == name);

    /// <summary>Sets in when its pictures have come, and lasts for the set's lifetime.</summary>
    public void Start(TownSet set, Random random)
    {
        var files = Enumerable.Range(1, Pictures).Select(number => $"pictures/weather/{Name}-{number}.webp");
        set.When(Task.WhenAll(files.Select(file => set.Assets.Get(file, PictureFile.DecodeSprite))), pictures =>
            (Particles with { Layer = Sorting.Weather }).Start(set.World, pictures, random, set.Lifetime));
    }
}
