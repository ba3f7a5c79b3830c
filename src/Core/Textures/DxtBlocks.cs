/*
 * Decodes one block into sixteen pixels, row by row. Both formats share DecodeColours for the
 * eight colour bytes; DXT5 has eight alpha bytes in front, applied afterwards because the colours
 * overwrite whole pixels.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Hollowmere.Core;

/// <summary>DXT1 and DXT5: two colours a block, and for each pixel a point on the line between them.</summary>
static class DxtBlocks
{
    public static void DecodeDxt1(ReadOnlySpan<byte> block, Span<Texel> pixels) => DecodeColours(block, pixels, mayHaveHoles: true);

    public static void DecodeDxt5(ReadOnlySpan<byte> block, Span<Texel> pixels)
    {
        DecodeColours(block[8..], pixels, mayHaveHoles: false);
        // Dropping the two end values leaves 48 bits, three for each pixel.
        var choices = ReadUInt64LittleEndian(block) >> 16;
        for (var i = 0; i < 16; i++, choices >>= 3) pixels[i] = pixels[i] with { A = (byte)Alpha(block[0], block[1], (int)choices & 7) };
    }

    static void DecodeColours(ReadOnlySpan<byte> block, Span<Texel> pixels, bool mayHaveHoles)
    {
        var (first, second) = (ReadUInt16LittleEndian(block), ReadUInt16LittleEndian(block[2..]));
        var (from, to) = (From565(first), From565(second));
        // In DXT1 the order of the two colours is itself a flag: if the first is not greater,
        // choice 2 is the midpoint and choice 3 fully transparent.
        ReadOnlySpan<Texel> palette = first > second || !mayHaveHoles
            ? [from, to, from.Towards(to, 1, 3), from.Towards(to, 2, 3)]
            : [from, to, from.Towards(to, 1, 2), default];
        var choices = ReadUInt32LittleEndian(block[4..]);
        for (var i = 0; i < 16; i++, choices >>= 2) pixels[i] = palette[(int)choices & 3];
    }

    static Texel From565(int colour) =>
        Texel.Clamped(Texel.Widen(colour >> 11, 5), Texel.Widen((colour >> 5) & 63, 6), Texel.Widen(colour & 31, 5));

    /// <summary>
    /// Ends 200 and 100 with choice 3 give (5 * 200 + 2 * 100) / 7 = 171.
    /// </summary>
    static int Alpha(int first, int second, int choice) => choice switch
    {
        0 => first,
        1 => second,
        _ when first > second => ((8 - choice) * first + (choice - 1) * second) / 7,
        6 => 0,
        7 => 255,
        _ => ((6 - choice) * first + (choice - 1) * second) / 5,
    };
}
