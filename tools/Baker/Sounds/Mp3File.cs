namespace Hollowmere.Baker;

/// <summary>
/// An MP3 is blurred at both ends, which would tick in a loop. So a loop is encoded with a piece of its end before it and a piece of its
/// beginning behind it, and its header then declares those as padding, which the decoder drops.
/// </summary>
static class Mp3File
{
    const int MarginFrames = 1152;

    // Places in the encoder's header, counted from the word "LAME".
    const int PaddingAt = 21, ChecksumAt = 34;

    public static byte[] Of(Tape tape, bool loops)
    {
        if (!loops) return Studio.Encode(tape);
        var file = Studio.Encode(new([.. tape.Samples[^(MarginFrames * 2)..], .. tape.Samples, .. tape.Samples[..(MarginFrames * 2)]]));
        var header = file.AsSpan().IndexOf("LAME"u8);
        var padding = file.AsSpan(header + PaddingAt, 3);
        // Twelve bits for the frames before, twelve for those behind.
        var both = (padding[0] << 16 | padding[1] << 8 | padding[2]) + (MarginFrames << 12 | MarginFrames);
        (padding[0], padding[1], padding[2]) = ((byte)(both >> 16), (byte)(both >> 8), (byte)both);
        var checksum = Crc16(file.AsSpan(0, header + ChecksumAt));
        (file[header + ChecksumAt], file[header + ChecksumAt + 1]) = ((byte)(checksum >> 8), (byte)checksum);
        return file;
    }

    static int Crc16(ReadOnlySpan<byte> bytes)
    {
        var sum = 0;
        foreach (var value in bytes)
        {
            sum ^= value;
            for (var bit = 0; bit < 8; bit++) sum = sum >> 1 ^ (sum & 1) * 0xA001;
        }
        return sum;
    }
}
