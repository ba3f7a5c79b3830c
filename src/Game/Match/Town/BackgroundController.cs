using System.Numerics;

namespace Hollowmere.Game;

/// <summary>The landscape, its gallows and its weather.</summary>
public sealed class BackgroundController
{
    readonly TownSet set;
    readonly Weather? weather;
    readonly Random random;
    CancellationTokenSource? weatherLife;

    public BackgroundController(TownSet set, BackgroundData data, Setting<bool> environmentalEffects, Random random)
    {
        (this.set, this.random) = (set, random);
        Landscape = new(set, 0, Backdrop(data.DayFile), Backdrop(data.NightFile));
        Gallows = new(set, Sorting.Gallows,
            Prop(data.DayLynchFile, data.DayLynchPosition, data.DayLynchScale),
            Prop(data.NightLynchFile, data.NightLynchPosition, data.NightLynchScale));

        weather = Weather.Named(data.EnvironmentFile);
        if (weather is null && data.EnvironmentFile != "")
            set.Logger.LogWarning($"Background {data.Id} asks for the weather \"{data.EnvironmentFile}\", which is unknown.");
        ShowWeather(environmentalEffects.Value);
        environmentalEffects.OnChanged.Listen(ShowWeather, set.Lifetime);

        Sprite Backdrop(string file) => set.Add(new() { Layer = Sorting.Background }, file, mayBeCompressed: true);

        Sprite Prop(string file, Vector3 place, Vector3 scale) => set.Add(
            new() { Layer = Sorting.CharHousePet, Pivot = Sprite.TopLeft, Position = TownSet.Flat(place), Scale = TownSet.Flat(scale) },
            file);
    }

    public DayAndNight Landscape { get; }
    public DayAndNight Gallows { get; }
    public bool HasWeather => weatherLife is not null;

    public void TransitionToDay(float duration)
    {
        Landscape.TransitionToDay(duration);
        Gallows.TransitionToDay(duration);
    }

    public void TransitionToNight(float duration)
    {
        Gallows.IsVisible = true;
        Landscape.TransitionToNight(duration);
        Gallows.TransitionToNight(duration);
    }

    /// <summary>They are put up again at nightfall.</summary>
    public void RemoveGallows() => Gallows.IsVisible = false;

    void ShowWeather(bool isEnabled)
    {
        weatherLife?.Cancel();
        weatherLife = isEnabled && weather is not null ? CancellationTokenSource.CreateLinkedTokenSource(set.Lifetime) : null;
        if (weatherLife is not null) weather!.Start(set.World, Sorting.Weather, set.Assets, random, weatherLife.Token);
    }
}
