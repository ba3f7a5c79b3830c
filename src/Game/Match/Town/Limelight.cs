namespace Hollowmere.Game;

/// <summary>For a trial the town goes dim, but for one beam on the gallows. Its picture is kept only while it shines.</summary>
public sealed class Limelight(TownSet set)
{
    const double FadeSeconds = 1;

    CancellationTokenSource? shining;
    Sprite? beam;
    Routine? fade;

    public bool IsOn { get; private set; }

    public void Switch(bool on)
    {
        if (on == IsOn) return;
        IsOn = on;
        shining ??= CancellationTokenSource.CreateLinkedTokenSource(set.Lifetime);
        beam ??= (set with { Lifetime = shining.Token }).Add(
            new() { Layer = Sorting.CharHousePet, Order = Sorting.Limelight, PixelsPerUnit = 50, Alpha = 0 },
            "pictures/town/limelight.webp");
        fade?.Stop();
        fade = set.Run(Fade(beam, shining));
    }

    IEnumerable<Wait> Fade(Sprite sprite, CancellationTokenSource life)
    {
        var start = sprite.Alpha;
        yield return Wait.For(Frames.Clock.Over(FadeSeconds, share => sprite.Alpha = float.Lerp(start, IsOn ? 1 : 0, (float)share)));
        if (IsOn) yield break;
        life.Cancel();
        life.Dispose();
        (shining, beam) = (null, null);
    }
}
