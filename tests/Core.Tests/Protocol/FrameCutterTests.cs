namespace Hollowmere.Core.Tests;

public sealed class FrameCutterTests
{
    [Fact]
    public void However_the_stream_is_split_the_frames_are_the_same()
    {
        var stream = "\0one\0\0\0two\0x\0three\0half"u8.ToArray();
        for (var first = 0; first <= stream.Length; first++)
            for (var second = first; second <= stream.Length; second++)
                Assert.Equal(["one", "two", "x", "three"], Cut(new(100), stream[..first], stream[first..second], stream[second..]));
    }

    [Fact]
    public void Only_bytes_that_still_wait_for_their_zero_count_against_the_limit()
    {
        var (cutter, chunk) = (new FrameCutter(5000), Enumerable.Repeat((byte)'a', 2499).ToArray());

        Assert.Equal([4998, 4998], Cut(cutter, chunk, chunk, [0], chunk, chunk, [0]).Select(frame => frame.Length));
        Assert.Throws<InvalidDataException>(() => Cut(cutter, chunk, chunk, [1, 1]));
    }

    static List<string> Cut(FrameCutter cutter, params byte[][] chunks)
    {
        List<string> frames = [];
        foreach (var chunk in chunks)
        {
            cutter.Add(chunk);
            while (cutter.Next() is { } frame) frames.Add(System.Text.Encoding.ASCII.GetString(frame));
        }
        return frames;
    }
}
