/*
 * Judges the lettering of one label at a time by its size and contrast on screen. Faults takes
 * boxes, font sizes and inks from Lettering, cuts each box down with Seen, skips it if IsCovered,
 * and has Compare work out the contrast from the picture's pixels. Places and hits come from the
 * live window but colours from the picture, so the window must not change between the capture and
 * the check. Labels of a sort that Lettering does not know yield nothing.
 */
using System.Runtime.InteropServices;
using Avalonia.Media.Immutable;
using Avalonia.Media.Imaging;
using Avalonia.VisualTree;

namespace Hollowmere.Gallery;

/// <summary>
/// Tells which words of a picture are too small, or too much like what lies under them. The ground is measured in the picture itself,
/// the ink is what the label asks for.
/// </summary>
sealed class Legibility(Window window, WriteableBitmap picture)
{
    /// <summary>
    /// How much contrast large letters need, and from which size on they are large: as the Web Content Accessibility Guidelines have it.
    /// </summary>
    const double ContrastOfLarge = 3, Large = 24, LargeIfBold = 18.5;

    /// <summary>
    /// Serves for both pixels and contrast: where 3 is wanted, 2.96 still passes.
    /// </summary>
    const double Tolerance = 0.05;

    public IEnumerable<string> Faults(Control label)
    {
        foreach (var (box, hands, isBold) in Lettering(label))
        {
            var place = label.TransformToVisual(window) ?? Matrix.Identity;
            // The root of the determinant is the scale of lengths: halving both directions gives
            // 0.25 and so 0.5, and a font of 20 counts as 10 px. Abs allows for mirrored labels.
            var scale = Math.Sqrt(Math.Abs(place.GetDeterminant()));
            var seen = Seen(label, box.TransformToAABB(place));
            // Slivers left by clipping are skipped, as too little of a letter shows to judge it.
            if (seen.Width < 3 || seen.Height < 6 || IsCovered(label, seen)) continue;
            foreach (var (fontSize, ink) in hands.Distinct())
            {
                var size = fontSize * scale;
                if (size < RichText.SmallestFontSize - Tolerance) yield return $"is only {size:0.#} px high";
                // The size has been judged by now. Only contrast is waived for disabled labels and
                // for inks that are transparent or not of one colour.
                if (ink is not ISolidColorBrush { Color.A: > 0 } solid || !label.IsEffectivelyEnabled) continue;
                if (Compare(solid, label, seen) is not { } found) continue;
                // "And" binds before "or": 20 px in bold counts as large and needs 3, while 20 px
                // in normal weight needs the full ReadableContrast.
                var wanted = size >= Large || isBold && size >= LargeIfBold ? ContrastOfLarge : Palette.ReadableContrast;
                if (found.Contrast < wanted - Tolerance)
                    yield return $"is too pale, {found.Contrast:0.0} : 1 ({solid.Color} on {found.Ground}, {size:0} px)";
            }
        }
    }

    /// <summary>
    /// RichLines gives a box for each row and is never taken as bold, so its letters count as large
    /// only from 24 px on.
    /// </summary>
    static IEnumerable<(Rect Box, IEnumerable<(double, IBrush?)> Hands, bool IsBold)> Lettering(Control label) => label switch
    {
        RichText { Outline: null, Material.OutlineColor: null } rich =>
            [(new(rich.Bounds.Size), Inked(rich), rich.FontWeight >= FontWeight.SemiBold)],
        RichLines lines => lines.HandsInSight.Select(row => (row.Box, row.Hands, false)),
        TextBlock plain => [(new(plain.Bounds.Size), [(plain.FontSize, plain.Foreground)], plain.FontWeight >= FontWeight.SemiBold)],
        _ => [],
    };

    /// <summary>
    /// With a gradient, each corner's colour is tested as an ink of its own, so one pale corner is
    /// enough for a fault.
    /// </summary>
    static IEnumerable<(double, IBrush?)> Inked(RichText label) => label.Gradient is not { } corners ? label.Hands
        : from hand in label.Hands
          from ink in new[] { corners.TopLeft, corners.TopRight, corners.BottomLeft, corners.BottomRight }
          select (hand.FontSize, (IBrush?)new ImmutableSolidColorBrush(ink));

    /// <summary>What is left of a place when all that clips it has been taken off.</summary>
    Rect Seen(Visual label, Rect box)
    {
        // Each clipping ancestor is measured in its own coordinates and has to be brought into the
        // window's first. If nothing is left, the empty box fails the smallest size in Faults.
        foreach (var around in label.GetVisualAncestors().Where(each => each.ClipToBounds))
            if (around.TransformToVisual(window) is { } place) box = box.Intersect(new Rect(around.Bounds.Size).TransformToAABB(place));
        return box;
    }

    /// <summary>Whether something lies over a place, as a dialog does, behind which all is dimmed on purpose.</summary>
    bool IsCovered(Visual label, Rect box)
    {
        var inside = box.Deflate(2);
        // One covered spot of the five is enough. From what is hit there, the walk goes up only to
        // the ancestor shared with the label: what lies beyond holds both and so cannot lie
        // between them. The corners are drawn in by 2 so as not to hit a neighbour.
        return new[] { box.Center, inside.TopLeft, inside.TopRight, inside.BottomLeft, inside.BottomRight }.Any(spot =>
            window.InputHitTest(spot) is Visual hit && hit.FindCommonVisualAncestor(label) is { } common
            && hit.GetSelfAndVisualAncestors().TakeWhile(each => each != common).Any(Covers));
    }

    /// <summary>
    /// A background covers from just over half opacity on, so a light tint does not count.
    /// </summary>
    static bool Covers(Visual visual) => visual switch
    {
        Picture or Sheet or Modal => true,
        Border border => border.Background is ISolidColorBrush { Color.A: > 127 },
        Panel panel => panel.Background is ISolidColorBrush { Color.A: > 127 },
        _ => false,
    };

    /// <returns>Nothing if the ink is not to be seen there: something lies over it.</returns>
    (double Contrast, Color Ground)? Compare(ISolidColorBrush ink, Visual label, Rect box)
    {
        var pixels = Pixels(box);
        if (pixels.Count == 0) return null;
        // The commonest colour is taken as the ground. Dropping three bits puts eight neighbouring
        // levels together, 200 to 207 for example, so that a slight shading does not split it.
        var ground = pixels.GroupBy(pixel => (pixel.R >> 3, pixel.G >> 3, pixel.B >> 3)).MaxBy(alike => alike.Count())!.First();
        // Opacity multiplies up the tree: a full ink below a parent at 0.5 shows half of the
        // ground.
        var opacity = label.GetSelfAndVisualAncestors().Aggregate(ink.Opacity * ink.Color.A / 255, (share, each) => share * each.Opacity);
        var shown = Mix(ground, ink.Color, opacity);
        var reach = Distance(ground, shown);
        // Some pixel has to come near the expected colour, or the letters are not there. For black
        // on white the limit lies at 35% of the way: a grey of 89 counts as ink, one of 90 does
        // not.
        if (!pixels.Exists(pixel => Distance(pixel, shown) < 0.35 * reach)) return null;
        // The contrast uses the computed colour, not the pixel found, so that smoothed edges do
        // not make thin letters seem paler.
        return (Palette.Contrast(shown, ground), ground);
    }

    List<Color> Pixels(Rect box)
    {
        using var locked = picture.Lock();
        // Turns window units into picture pixels, with the ratio of the widths serving for both
        // directions. The intersection keeps the copying below inside the picture's memory.
        var area = PixelRect.FromRect(box, picture.PixelSize.Width / window.Width).Intersect(new(picture.PixelSize));
        if (area.Width <= 0 || area.Height <= 0) return [];
        var row = new int[area.Width];
        var found = new List<Color>(area.Width * area.Height);
        for (var y = area.Y; y < area.Bottom; y++)
        {
            // Goes row by row, since RowBytes may be more than the pixels of a row take up. It
            // relies on four bytes a pixel in the order Bgra8888, which a little-endian machine
            // reads as the ARGB number that FromUInt32 expects.
            Marshal.Copy(locked.Address + y * locked.RowBytes + area.X * sizeof(int), row, 0, row.Length);
            found.AddRange(row.Select(pixel => Color.FromUInt32((uint)pixel)));
        }
        return found;
    }

    static Color Mix(Color ground, Color ink, double share)
    {
        return Color.FromRgb(Blend(ground.R, ink.R), Blend(ground.G, ink.G), Blend(ground.B, ink.B));

        // A share of 0 leaves the ground and 1 gives the ink: from 200 towards 0 at 0.5 makes 100.
        byte Blend(byte under, byte over) => (byte)Math.Round(under + (over - under) * share);
    }

    /// <summary>
    /// The straight distance in RGB, from 0 to about 442 between black and white. Alpha plays no
    /// part.
    /// </summary>
    static double Distance(Color one, Color other) =>
        Math.Sqrt(Math.Pow(one.R - other.R, 2) + Math.Pow(one.G - other.G, 2) + Math.Pow(one.B - other.B, 2));
}
