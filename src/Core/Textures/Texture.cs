using System.Runtime.InteropServices;

namespace Hollowmere.Core;

/// <summary>Pixels, row by row from the top; alpha is not premultiplied.</summary>
public sealed class Texture
{
    const int LongestSide = 16384, MostPixels = 4096 * 4096;

    /// <summary>Checks the header's sizes against the data before anything is allocated.</summary>
    internal Texture(uint width, uint height, long bytesNeeded, int bytesThere)
    {
        CheckSize(width, height);
        if (bytesThere < bytesNeeded) throw new InvalidDataException($"The texture has {bytesThere} of its {bytesNeeded} bytes.");
        (Width, Height, Pixels) = ((int)width, (int)height, new Texel[width * height]);
    }

    internal delegate void BlockDecoder(ReadOnlySpan<byte> block, Span<Texel> fourByFour);

    public int Width { get; }
    public int Height { get; }

    /// <summary>Four bytes a pixel.</summary>
    public ReadOnlySpan<byte> Rgba => MemoryMarshal.AsBytes(Pixels.AsSpan());

    internal Texel[] Pixels { get; }

    /// <summary>Refuses a picture that is too large, whatever its format: a tiny file can claim gigabytes.</summary>
    public static void CheckSize(long width, long height)
    {
        if (width is < 1 or > LongestSide || height is < 1 or > LongestSide || width * height > MostPixels)
            throw new InvalidDataException($"A picture cannot be {width} x {height}.");
    }

    internal static Texture FromBlocks(ReadOnlySpan<byte> data, uint width, uint height, int blockSize, BlockDecoder decode)
    {
        var texture = new Texture(width, height, (width + 3L) / 4 * ((height + 3L) / 4) * blockSize, data.Length);
        Span<Texel> block = stackalloc Texel[16];
        for (var top = 0; top < height; top += 4)
            for (var left = 0; left < width; left += 4, data = data[blockSize..])
            {
                decode(data[..blockSize], block);
                for (var row = 0; row < 4 && top + row < height; row++)
                    block.Slice(row * 4, Math.Min(4, texture.Width - left))
                        .CopyTo(texture.Pixels.AsSpan((top + row) * texture.Width + left));
            }
        return texture;
    }
}

readonly record struct Texel(byte R, byte G, byte B, byte A)
{
    public static Texel Clamped(int r, int g, int b, int a = 255) => new(Clamp(r), Clamp(g), Clamp(b), Clamp(a));

    /// <summary>Stretches a channel of few bits to more by repeating them, so that all ones stay all ones.</summary>
    public static int Widen(int value, int bits, int toBits = 8) => (value << (toBits - bits)) | (value >> (2 * bits - toBits));

    public Texel Brighter(int by) => Clamped(R + by, G + by, B + by);

    /// <summary>The colour that lies that many parts of the whole way towards the other one.</summary>
    public Texel Towards(Texel other, int parts, int whole)
    {
        return Clamped(Mix(R, other.R), Mix(G, other.G), Mix(B, other.B), Mix(A, other.A));

        int Mix(int from, int to) => (from * (whole - parts) + to * parts) / whole;
    }

    static byte Clamp(int channel) => (byte)Math.Clamp(channel, 0, 255);
}
