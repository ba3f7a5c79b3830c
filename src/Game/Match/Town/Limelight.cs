namespace Hollowmere.Game;

/// <summary>For a trial the town goes dim, but for one beam on the gallows.</summary>
public sealed class Limelight(TownSet set)
{
    const double FadeSeconds = 1;

    readonly Sprite beam = set.KeepWhileSeen(
        new() { Layer = Sorting.CharHousePet, Order = Sorting.Limelight, PixelsPerUnit = 50, Alpha = 0 },
        (own, beam) => own.Add(beam, "pictures/town/limelight.webp"));

    Routine? fade;

    public bool IsOn { get; private set; }

    public void Switch(bool on)
    {
        if (on == IsOn) return;
        IsOn = on;
        set.Fade(ref fade, beam.Alpha, on ? 1 : 0, FadeSeconds, share => beam.Alpha = share);
    }
}
