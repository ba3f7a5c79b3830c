namespace Hollowmere.Game;

/// <summary>A day picture that lies on its night picture, and fades to let it through.</summary>
public class DayAndNight
{
    readonly TownSet set;
    Routine? fade;

    public DayAndNight(TownSet set, int order, Sprite day, Sprite night)
    {
        (this.set, Day, Night) = (set, day, night);
        (Order, Daylight) = (order, 1);
    }

    public Sprite Day { get; }
    public Sprite Night { get; }

    public int Order { get => Night.Order; set => (Night.Order, Day.Order) = (value, value + 1); }

    /// <summary>The share of the dusk that the night picture takes to appear, where the day picture does not cover it; else 0.</summary>
    public float NightFadesIn { get; init; }

    /// <summary>From 0 by night to 1 by day.</summary>
    public float Daylight
    {
        get => Day.Alpha;
        private set => (Day.Alpha, Night.Alpha) = (value, NightAlpha(value));
    }

    public bool IsVisible { get => Day.IsVisible; set => Day.IsVisible = Night.IsVisible = value; }

    public void TransitionToDay(float duration) => FadeTo(1, duration);

    public void TransitionToNight(float duration) => FadeTo(0, duration);

    float NightAlpha(float daylight)
    {
        if (daylight == 1) return 0;
        return NightFadesIn == 0 ? 1 : Math.Min(1, (1 - daylight) / NightFadesIn);
    }

    void FadeTo(float daylight, float duration) => set.Fade(ref fade, Daylight, daylight, duration, share => Daylight = share);
}
