/*
 * Sets up the landscape and the gallows as two pairs of day and night pictures, and runs the
 * weather over them. The constructor makes it all within the given TownSet, and the two
 * transitions then fade both pairs together. The weather has a life of its own inside the set's,
 * so that the player's setting can stop and restart it while the town stands. Presses on the
 * landscape are reported only after AddMouseDetection has found a picture.
 */
using System.Numerics;

namespace Hollowmere.Game;

/// <summary>The landscape, its gallows and its weather.</summary>
public sealed class BackgroundController
{
    readonly TownSet set;
    readonly Weather? weather;
    readonly Random random;
    CancellationTokenSource? weatherLife;

    public BackgroundController(TownSet set, BackgroundData data, bool isMobile, Setting<bool> environmentalEffects, Random random)
    {
        (this.set, this.random) = (set, random);
        Landscape = new(set, 0,
            Backdrop(data.DayFile, data.DayFileMobile1, data.DayFileMobile2),
            Backdrop(data.NightFile, data.NightFileMobile1, data.NightFileMobile2));
        // With NightFadesIn at 1 the night gallows appear as the day ones fade: at a daylight of
        // 0.25 their alpha is 0.75. The landscape leaves it at 0, so its night picture is opaque
        // as soon as the dusk begins.
        Gallows = new(set, Sorting.GallowsOfTheFirstDay,
            Prop(data.DayLynchFile, data.DayLynchPosition, data.DayLynchScale),
            Prop(data.NightLynchFile, data.NightLynchPosition, data.NightLynchScale)) { NightFadesIn = 1 };

        weather = Weather.Named(data.EnvironmentFile);
        // An empty name simply means no weather, so only a name that is not found is worth a
        // warning.
        if (weather is null && data.EnvironmentFile != "")
            set.Logger.LogWarning($"Background {data.Id} asks for the weather \"{data.EnvironmentFile}\", which is unknown.");
        ShowWeather(environmentalEffects.Value);
        environmentalEffects.OnChanged.Listen(ShowWeather, set.Lifetime);

        Sprite Backdrop(string whole, string main, string secondary) => set.KeepWhileSeen(new() { Layer = Sorting.Background }, (own, it) =>
        {
            // The two halves are used only if both are named; with one missing, a phone gets the
            // whole picture too.
            if (isMobile && main != "" && secondary != "") own.AddStitched(it, main, secondary);
            else own.Add(it, whole, mayBeCompressed: true);
        });

        Sprite Prop(string file, Vector3 place, Vector3 scale) => set.Add(
            new() { Layer = Sorting.CharHousePet, Pivot = Sprite.TopLeft, Position = TownSet.Flat(place), Scale = TownSet.Flat(scale) },
            file);
    }

    public DayAndNight Landscape { get; }
    public DayAndNight Gallows { get; }
    public bool HasWeather => weatherLife is not null;

    public Signal onMousePress { get; } = new();
    public Signal onMouseRelease { get; } = new();

    /// <summary>The landscape has come, and presses on it are reported from now on.</summary>
    public Signal onBackgroundLoaded { get; } = new();

    /// <summary>Reports presses on the landscape, which always fills the view. Does nothing before its picture has come.</summary>
    public void AddMouseDetection()
    {
        // One picture of the two is enough to go on.
        if (Landscape is { Day.Picture: null, Night.Picture: null }) return;
        (set.World.IsHitTestVisible, set.World.Background) = (true, Brushes.Transparent);
        set.World.PointerPressed += (_, _) => onMousePress.Raise();
        set.World.PointerReleased += (_, _) => onMouseRelease.Raise();
        onBackgroundLoaded.Raise();
    }

    public void TransitionToDay(float duration)
    {
        Landscape.TransitionToDay(duration);
        Gallows.TransitionToDay(duration);
    }

    /// <summary>
    /// Puts back gallows that RemoveGallows has hidden and moves them to their later order.
    /// TransitionToDay does neither, so gallows taken down by day stay away through a dawn without
    /// a nightfall.
    /// </summary>
    public void TransitionToNight(float duration)
    {
        (Gallows.IsVisible, Gallows.Order) = (true, Sorting.Gallows);
        Landscape.TransitionToNight(duration);
        Gallows.TransitionToNight(duration);
    }

    /// <summary>Takes the gallows down until nightfall.</summary>
    public void RemoveGallows() => Gallows.IsVisible = false;

    void ShowWeather(bool isEnabled)
    {
        // The old weather ends before a new one starts, so two never run at once.
        weatherLife?.Cancel();
        weatherLife = isEnabled && weather is not null ? CancellationTokenSource.CreateLinkedTokenSource(set.Lifetime) : null;
        // The weather gets a copy of the set with the shorter life; it ends with the setting or
        // with the town, whichever comes first.
        if (weatherLife is not null) weather!.Start(set with { Lifetime = weatherLife.Token }, random);
    }
}
