/*
 * Fades one picture by its alpha; at 0 KeepWhileSeen lets the loaded picture go, and a rise above
 * 0 fetches it again.
 */
using System.Numerics;

namespace Hollowmere.Game;

/// <summary>A light that comes on and goes out softly.</summary>
public sealed class Limelight(TownSet set, string file, Vector2 place, int order)
{
    const double FadeSeconds = 1;

    readonly Sprite beam = set.KeepWhileSeen(
        new() { Layer = Sorting.CharHousePet, Order = order, Position = place, PixelsPerUnit = 50, Alpha = 0 },
        (own, beam) => own.Add(beam, file));

    Routine? fade;

    public bool IsOn { get; private set; }

    public void Switch(bool on)
    {
        if (on == IsOn) return;
        IsOn = on;
        // Starting from the present alpha, a switch in mid-fade turns back without a jump.
        set.Fade(ref fade, beam.Alpha, on ? 1 : 0, FadeSeconds, share => beam.Alpha = share);
    }
}
