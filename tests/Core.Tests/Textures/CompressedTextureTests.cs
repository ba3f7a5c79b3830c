namespace Hollowmere.Core.Tests;

public sealed class CompressedTextureTests
{
    static byte[] Fixture(string name) => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Textures", name));

    /// <summary>
    /// The .rgba files are what other decoders make of the same blocks. The ETC2 one holds random blocks of all five modes.
    /// </summary>
    [Theory]
    [InlineData("etc2.ktx", 15, 18, 0)]
    [InlineData("dxt1.dds", 14, 8, 1)]
    [InlineData("dxt5.dds", 14, 8, 2)]
    [InlineData("pvrtc4.pvr", 32, 16, 1)]
    public void Blocks_become_the_pixels_that_other_decoders_make(string name, int width, int height, int rounding)
    {
        var file = Fixture(name);
        var texture = CompressedTextureBuilder.GetTexture2D(file, CompressedTextureBuilder.ExtensionOf(file))!;
        Assert.Equal((width, height), (texture.Width, texture.Height));
        Assert.InRange(texture.Rgba.ToArray().Zip(Fixture(name + ".rgba"), (ours, theirs) => Math.Abs(ours - theirs)).Max(), 0, rounding);
    }

    [Theory]
    [InlineData(0x000000FFu, false, "ffffffff" + "00000000")]
    [InlineData(0x0000FFFCu, true, "07fbfbf7" + "7fbfbfbf")]
    public void Two_bits_a_pixel_choose_between_black_and_white(uint mixing, bool isChessboard, string firstTwoRows)
    {
        var block = BitConverter.GetBytes(0xFFFF_8000UL << 32 | (isChessboard ? 1UL << 32 : 0) | mixing);
        byte[] file = [.. Fixture("pvrtc4.pvr")[..52], .. Enumerable.Repeat(block, 16).SelectMany(bytes => bytes)];
        file[8] = 0;
        var pixels = CompressedTextureBuilder.GetTexture2D(file, ".pvr")!.Rgba.ToArray();
        Assert.Equal(firstTwoRows, string.Concat(Enumerable.Range(0, 16).Select(i => $"{pixels[4 * (i / 8 * 32 + i % 8)] / 16:x}")));
    }

    [Theory]
    [InlineData("pvrtc4.pvr", ".pvr", 8, 7)]
    [InlineData("dxt1.dds", ".dds", 87, '0')]
    [InlineData("etc2.ktx", ".KTX", 0, 0)]
    public void An_unknown_format_gives_no_texture(string name, string ending, int at, int value)
    {
        var file = Fixture(name);
        file[at] = (byte)value;
        Assert.Null(CompressedTextureBuilder.GetTexture2D(file, ending));
    }

    [Theory]
    [InlineData("etc2.ktx")]
    [InlineData("dxt5.dds")]
    [InlineData("pvrtc4.pvr")]
    public void A_file_cut_anywhere_is_refused(string name)
    {
        var file = Fixture(name);
        for (var length = 0; length < file.Length; length++)
            Assert.Throws<InvalidDataException>(() => CompressedTextureBuilder.GetTexture2D(file[..length], Path.GetExtension(name)));
    }
}
