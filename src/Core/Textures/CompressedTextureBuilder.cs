namespace Hollowmere.Core;

/// <summary>
/// Reads the first image of a PVR, DDS or KTX file. The drawing engine takes none of their blocks, so they become pixels here.
/// </summary>
public static class CompressedTextureBuilder
{
    /// <summary>Null for another ending, or a format that we do not decode. A file that is cut short throws.</summary>
    public static Texture? GetTexture2D(byte[] bytes, string ext) => ext switch
    {
        ".pvr" => ReadPvr(new(bytes)),
        ".dds" => ReadDds(new(bytes)),
        ".ktx" => ReadKtx(new(bytes)),
        _ => null,
    };

    /// <summary>The ending that goes with the file's signature; empty for other files.</summary>
    public static string ExtensionOf(ReadOnlySpan<byte> file) =>
        file.StartsWith("PVR\x03"u8) ? ".pvr" : file.StartsWith("DDS "u8) ? ".dds"
            : file is [0xAB, (byte)'K', (byte)'T', (byte)'X', ..] ? ".ktx" : "";

    static Texture? ReadPvr(ByteBlock file)
    {
        var (format, height, width, metaDataSize) = (file.UintAt(8), file.UintAt(24), file.UintAt(28), file.UintAt(48));
        var data = file.From(52L + metaDataSize);
        return format > 3 ? null : PvrtcBlocks.Decode(data, width, height, twoBitsAPixel: format < 2, hasAlpha: format % 2 == 1);
    }

    static Texture? ReadDds(ByteBlock file)
    {
        var data = file.From(128);
        var (height, width) = (file.UintAt(12), file.UintAt(16));
        var fourCC = file.From(84)[..4];
        if (fourCC.SequenceEqual("DXT1"u8)) return Texture.FromBlocks(data, width, height, blockSize: 8, DxtBlocks.DecodeDxt1);
        return fourCC.SequenceEqual("DXT5"u8) ? Texture.FromBlocks(data, width, height, blockSize: 16, DxtBlocks.DecodeDxt5) : null;
    }

    /// <summary>Always ETC2 RGB, whatever the header says.</summary>
    static Texture ReadKtx(ByteBlock file)
    {
        var (width, height, keyValueSize) = (file.UintAt(36), file.UintAt(40), file.UintAt(60));
        return Texture.FromBlocks(file.From(64L + keyValueSize + sizeof(uint)), width, height, blockSize: 8, EtcBlocks.Decode);
    }

    readonly struct ByteBlock(byte[] bytes)
    {
        public uint UintAt(int offset) => System.Buffers.Binary.BinaryPrimitives.ReadUInt32LittleEndian(From(offset, sizeof(uint)));

        public ReadOnlySpan<byte> From(long offset, int atLeast = 0) =>
            offset + atLeast <= bytes.Length ? bytes.AsSpan((int)offset)
                : throw new InvalidDataException("The texture ends within its header.");
    }
}
