/*
 * Turns PVRTC data into a Texture. Decode checks the sizes, the constructor unpacks each block
 * from its place in the file into a row-by-row array, and Pixel then computes every pixel by
 * itself. It stretches both colours from the four nearest blocks and mixes them by the eighths
 * that the pixel's own block stores. Colours stay at five bits, and alpha at four, until Stretched
 * brings them to eight.
 */
using System.Buffers.Binary;

namespace Hollowmere.Core;

/// <summary>
/// PVRTC: two small pictures of one pixel a block, both stretched smoothly, and for each pixel how to mix them, in eighths.
/// </summary>
sealed class PvrtcBlocks
{
    /// <summary>
    /// Hole is a marker and not a number of eighths, so Pixel must replace it before mixing.
    /// </summary>
    const int BlockHeight = 4, Hole = -1;

    static readonly int[] Mixes = [0, 3, 5, 8], MixesWithHoles = [0, 4, Hole, 8];

    readonly int blockWidth, columns, rows;
    readonly (uint Mixing, bool IsSpecial, Texel First, Texel Second)[] blocks;

    PvrtcBlocks(ReadOnlySpan<byte> data, int blockWidth, int columns, int rows)
    {
        (this.blockWidth, this.columns, this.rows) = (blockWidth, columns, rows);
        blocks = new (uint, bool, Texel, Texel)[columns * rows];
        for (var i = 0; i < blocks.Length; i++)
        {
            var word = BinaryPrimitives.ReadUInt64LittleEndian(data[(8 * PlaceInFile(i % columns, i / columns))..]);
            // The lowest bit of the first colour is the special flag, which is why that colour has
            // one blue bit fewer.
            var (first, second) = ((int)(word >> 32) & 0xFFFF, (int)(word >> 48));
            blocks[i] = ((uint)word, first % 2 == 1, Colour(first, missingBlueBits: 1), Colour(second, missingBlueBits: 0));
        }
    }

    public static Texture Decode(ReadOnlySpan<byte> data, uint width, uint height, bool twoBitsAPixel, bool hasAlpha)
    {
        // BlockAt wraps with bit masks and PlaceInFile weaves bits, and both work only for powers
        // of two. Zero is refused here as well.
        if (!uint.IsPow2(width) || !uint.IsPow2(height)) throw new InvalidDataException($"A PVRTC texture cannot be {width} x {height}.");
        var blockWidth = twoBitsAPixel ? 8 : 4;
        // There are at least two blocks each way, so even a 4 x 4 picture needs 32 bytes.
        var (columns, rows) = ((int)Math.Max(2, width / blockWidth), (int)Math.Max(2, height / BlockHeight));
        // Comes before the blocks, because its constructor checks size and data length before they
        // are allocated and read.
        var texture = new Texture(width, height, 8L * columns * rows, data.Length);
        var blocks = new PvrtcBlocks(data, blockWidth, columns, rows);
        for (var i = 0; i < texture.Pixels.Length; i++)
        {
            var pixel = blocks.Pixel(i % texture.Width, i / texture.Width);
            texture.Pixels[i] = hasAlpha ? pixel : pixel with { A = 255 };
        }
        return texture;
    }

    /// <summary>Five bits a colour channel and four of alpha.</summary>
    static Texel Colour(int bits, int missingBlueBits)
    {
        // The top bit marks an opaque colour. Otherwise the channels have a bit fewer and three
        // bits hold alpha, doubled to at most 14.
        return bits >= 0x8000
            ? Texel.Clamped(Channel(10, 5), Channel(5, 5), Channel(missingBlueBits, 5 - missingBlueBits), 15)
            : Texel.Clamped(Channel(8, 4), Channel(4, 4), Channel(missingBlueBits, 4 - missingBlueBits), (bits >> 12) << 1);

        int Channel(int lowestBit, int count) => Texel.Widen((bits >> lowestBit) & ((1 << count) - 1), count, toBits: 5);
    }

    /// <summary>The bits of row and column alternate, as far as both reach.</summary>
    int PlaceInFile(int column, int row)
    {
        // Row bits take the even places: column 2, row 1 of a 4 x 4 grid is 9. Once the shorter
        // side has no bits left, those of the longer follow unwoven: column 5, row 1 of 8 x 2 is
        // 11.
        var (place, bit) = (0, 0);
        for (; 1 << bit < Math.Min(columns, rows); bit++) place |= ((row >> bit) & 1) << (2 * bit) | ((column >> bit) & 1) << (2 * bit + 1);
        return place | ((column | row) >> bit) << (2 * bit);
    }

    Texel Pixel(int x, int y)
    {
        var mix = blockWidth == 4 ? MixOfFourBits(x, y) : MixOfTwoBits(x, y);
        // A hole takes the colour halfway between the two, then loses its alpha.
        var pixel = Stretched(x, y, second: false).Towards(Stretched(x, y, second: true), mix == Hole ? 4 : mix, 8);
        return mix == Hole ? pixel with { A = 0 } : pixel;
    }

    /// <summary>The block that holds a pixel; the picture repeats beyond its edges.</summary>
    (uint Mixing, bool IsSpecial, Texel First, Texel Second) BlockAt(int x, int y) =>
        blocks[(y & (rows * BlockHeight - 1)) / BlockHeight * columns + (x & (columns * blockWidth - 1)) / blockWidth];

    Texel Stretched(int x, int y, bool second)
    {
        (x, y) = (x - blockWidth / 2, y - BlockHeight / 2);
        // Block colours sit at block centres, hence the shift by half a block. It can make x or y
        // negative; the masks still give a place within the block, and BlockAt wraps to the far
        // edge.
        var (across, down) = (x & (blockWidth - 1), y & (BlockHeight - 1));
        var (r, g, b, a) = (0, 0, 0, 0);
        for (var corner = 0; corner < 4; corner++)
        {
            var block = BlockAt(x + corner % 2 * blockWidth, y + corner / 2 * BlockHeight);
            var colour = second ? block.Second : block.First;
            // The four weights add up to 32 for either width.
            var weight = (corner % 2 == 1 ? across : blockWidth - across) * (corner >= 2 ? down : BlockHeight - down) * 8 / blockWidth;
            (r, g, b, a) = (r + colour.R * weight, g + colour.G * weight, b + colour.B * weight, a + colour.A * weight);
        }
        // Full channels reach 31 * 32 = 992, and 248 + 7 = 255; full alpha reaches 15 * 32 = 480,
        // and 240 + 15 = 255.
        return Texel.Clamped((r >> 2) + (r >> 7), (g >> 2) + (g >> 7), (b >> 2) + (b >> 7), (a >> 1) + (a >> 5));
    }

    int MixOfFourBits(int x, int y)
    {
        var block = BlockAt(x, y);
        return (block.IsSpecial ? MixesWithHoles : Mixes)[(block.Mixing >> (2 * (y % 4 * 4 + x % 4))) & 3];
    }

    /// <summary>A special block stores the dark squares of a chessboard; the light ones take after their neighbours.</summary>
    int MixOfTwoBits(int x, int y)
    {
        var (mixing, isSpecial, _, _) = BlockAt(x, y);
        // Neighbours are read through StoredMix, since they may lie in another block, which need
        // not be special.
        if (!isSpecial || (x + y) % 2 == 0) return StoredMix(x, y);
        var (beside, aboveAndBelow) = (StoredMix(x - 1, y) + StoredMix(x + 1, y), StoredMix(x, y - 1) + StoredMix(x, y + 1));
        // An even mixing word averages all four neighbours; an odd one uses two, and bit 20 says
        // which pair.
        return mixing % 2 == 0 ? (beside + aboveAndBelow + 2) / 4 : (((mixing >> 20) % 2 == 0 ? beside : aboveAndBelow) + 1) / 2;
    }

    int StoredMix(int x, int y)
    {
        var (mixing, isSpecial, _, _) = BlockAt(x, y);
        // Eight pixels a row, so bit 20 is column 4 of row 2.
        var bit = (y & 3) * 8 + (x & 7);
        if (!isSpecial) return (int)((mixing >> bit) & 1) * 8;
        // In a special block two pixels share two bits, and only the dark one of them is stored.
        // Column 3 of row 1 is bit 11, so its choice starts at bit 10.
        var choice = (mixing >> (bit & ~1)) & 3;
        // The first and the middle pixel lend their lower bit to say which neighbours count.
        return bit == 0 || (bit == 20 && mixing % 2 == 1) ? (int)(choice / 2) * 8 : Mixes[choice];
    }
}
