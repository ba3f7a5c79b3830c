/*
 * Decodes eight bytes, read as one big-endian number, into sixteen pixels row by row. Paint finds
 * the mode and calls one painter, which picks its fields out of the shared bits with At. All modes
 * but the plane use Choice, two bits a pixel, to select a step or a palette colour.
 */
using System.Buffers.Binary;

namespace Hollowmere.Core;

/// <summary>One block of ETC2 RGB. Its three newer modes hide in colour differences that would overflow.</summary>
readonly struct EtcBlocks(ulong bits)
{
    static readonly int[] SmallSteps = [2, 5, 9, 13, 18, 24, 33, 47], LargeSteps = [8, 17, 29, 42, 60, 80, 106, 183];
    static readonly int[] Distances = [3, 6, 11, 16, 23, 32, 41, 64];

    public static void Decode(ReadOnlySpan<byte> block, Span<Texel> pixels) =>
        new EtcBlocks(BinaryPrimitives.ReadUInt64BigEndian(block)).Paint(pixels);

    void Paint(Span<Texel> pixels)
    {
        // A base of 30 plus a difference of 3 makes 33, which no five-bit channel can hold, so it
        // marks a mode. Red must be tested first, then green, then blue, as the first overflow
        // decides.
        var (r, g, b) = (Shifted(59), Shifted(51), Shifted(43));
        if (At(33, 1) == 0) PaintHalves(pixels, Colour(At(60, 4), At(52, 4), At(44, 4), 4), Colour(At(56, 4), At(48, 4), At(40, 4), 4));
        else if (r is < 0 or > 31) PaintT(pixels);
        else if (g is < 0 or > 31) PaintH(pixels);
        else if (b is < 0 or > 31) PaintPlane(pixels);
        else PaintHalves(pixels, Colour(At(59, 5), At(51, 5), At(43, 5), 5), Colour(r, g, b, 5));
    }

    void PaintHalves(Span<Texel> pixels, Texel first, Texel second)
    {
        for (var i = 0; i < 16; i++)
        {
            // Bit 32 set splits the block into top and bottom, otherwise into left and right.
            var isSecond = (At(32, 1) == 1 ? i / 4 : i % 4) >= 2;
            var choice = Choice(i);
            // With table 2, choices 0 to 3 mean +9, +29, -9 and -29.
            var step = (choice % 2 == 0 ? SmallSteps : LargeSteps)[At(isSecond ? 34 : 37, 3)];
            pixels[i] = (isSecond ? second : first).Brighter(choice < 2 ? step : -step);
        }
    }

    void PaintT(Span<Texel> pixels)
    {
        // Red lies in two pieces around bit 58, which only helps to force the overflow.
        var first = Colour(At(59, 2) << 2 | At(56, 2), At(52, 4), At(48, 4), 4);
        var second = Colour(At(44, 4), At(40, 4), At(36, 4), 4);
        var distance = Distances[At(34, 2) << 1 | At(32, 1)];
        PaintFrom(pixels, [first, second.Brighter(distance), second, second.Brighter(-distance)]);
    }

    void PaintH(Span<Texel> pixels)
    {
        var first = Colour(At(59, 4), At(56, 3) << 1 | At(52, 1), At(51, 1) << 3 | At(47, 3), 4);
        var second = Colour(At(43, 4), At(39, 4), At(35, 4), 4);
        // The order of the two colours supplies the lowest bit of the distance index, so
        // exchanging them changes the distance.
        var order = (first.R, first.G, first.B).CompareTo((second.R, second.G, second.B)) >= 0 ? 1 : 0;
        var distance = Distances[At(34, 1) << 2 | At(32, 1) << 1 | order];
        PaintFrom(pixels, [first.Brighter(distance), first.Brighter(-distance), second.Brighter(distance), second.Brighter(-distance)]);
    }

    void PaintFrom(Span<Texel> pixels, ReadOnlySpan<Texel> palette)
    {
        for (var i = 0; i < 16; i++) pixels[i] = palette[Choice(i)];
    }

    void PaintPlane(Span<Texel> pixels)
    {
        // Six bits for red and blue and seven for green, with some fields in pieces between the
        // bits that force the overflow.
        var origin = Corner(At(57, 6), At(56, 1) << 6 | At(49, 6), At(48, 1) << 5 | At(43, 2) << 3 | At(39, 3));
        var right = Corner(At(34, 5) << 1 | At(32, 1), At(25, 7), At(19, 6));
        var below = Corner(At(13, 6), At(6, 7), At(0, 6));
        for (var i = 0; i < 16; i++)
            pixels[i] = Texel.Clamped(Slope(i, origin.R, right.R, below.R), Slope(i, origin.G, right.G, below.G),
                Slope(i, origin.B, right.B, below.B));

        static Texel Corner(int r, int g, int b) => Texel.Clamped(Texel.Widen(r, 6), Texel.Widen(g, 7), Texel.Widen(b, 6));

        // The right and lower colours belong to column 4 and row 4, just outside the block. From
        // 100 towards 140, column 3 of row 0 gets (120 + 400 + 2) >> 2 = 130.
        static int Slope(int i, int origin, int right, int below) =>
            (i % 4 * (right - origin) + i / 4 * (below - origin) + 4 * origin + 2) >> 2;
    }

    static Texel Colour(int r, int g, int b, int width) =>
        Texel.Clamped(Texel.Widen(r, width), Texel.Widen(g, width), Texel.Widen(b, width));

    int At(int lowestBit, int count) => (int)(bits >> lowestBit) & ((1 << count) - 1);

    /// <summary>A channel of five bits plus the signed three bits below it.</summary>
    int Shifted(int lowestBit) => At(lowestBit, 5) + (At(lowestBit - 3, 3) ^ 4) - 4;

    /// <summary>The block counts its pixels column by column.</summary>
    int Choice(int pixel) => At(16 + pixel % 4 * 4 + pixel / 4, 1) << 1 | At(pixel % 4 * 4 + pixel / 4, 1);
}
