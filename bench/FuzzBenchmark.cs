/*
 * Feeds generated byte streams through FrameCutter and BaseMessage.Parse, and reports exceptions
 * of unexpected types and memory still held afterwards. Each worker runs Fuzz with its own
 * generator, cutter and store of parsed frames; only the two concurrent dictionaries are shared.
 * Frames that parse go into the store, from which Mutation makes later ones, while Noise supplies
 * the rest.
 */
using System.Collections.Concurrent;

namespace Hollowmere.Bench;

/// <summary>
/// Ten million frames of rubbish, cut from a stream and parsed. Half are random; the others are mutations of frames that did parse, which
/// is how the run finds its way deep into each message.
/// </summary>
public sealed class FuzzBenchmark : Benchmark
{
    const int Workers = 4, FramesEach = 2_500_000, KeptForEachId = 32;

    /// <summary>
    /// Repeats weight the draw: the comma fills 3 of 22 places, so it comes up about once in seven.
    /// </summary>
    static readonly byte[] Telling = "0011239,,,***|()-. \u0001\u0002\u0003"u8.ToArray();

    /// <summary>
    /// One frame is kept for each exception type, the latest replacing those before.
    /// </summary>
    readonly ConcurrentDictionary<Type, byte[]> surprises = [];
    readonly ConcurrentDictionary<byte, bool> parsedIds = [];

    public override IEnumerable<Figure> Run()
    {
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var seconds = Milliseconds(() => Parallel.For(0, Workers, seed => Fuzz(new(seed)))) / 1000;
        var detail = string.Concat(surprises.Select(surprise => $" {surprise.Key.Name} from {Convert.ToHexString(surprise.Value)}"));
        yield return new($"Other ends than a message or a parse failure, in {Workers * FramesEach} frames", surprises.Count, 0,
            $"[{seconds:0} s, {parsedIds.Count} ids parsed at least once]{detail}");
        yield return new("Megabytes still held after them", (GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6, 5);
    }

    void Fuzz(Random random)
    {
        var cutter = new FrameCutter(ISocketService.MESSAGE_BUFFER_MAX_SIZE);
        var parsed = new byte[256, KeptForEachId][];
        for (var count = 0; count < FramesEach; count++)
        {
            // Zero is left out, because it is the byte that ends each stream.
            var id = (byte)random.Next(1, 256);
            // An empty slot also gives null, so early on nearly all streams are noise.
            var model = random.Next(2) == 0 ? null : parsed[id, random.Next(KeptForEachId)];
            byte[] stream = [id, .. model is null ? Noise(random, random.Next(40)) : Mutation(random, model[1..]), 0];
            // One chunk size, from 1 to 63, is drawn per stream, so frames often arrive in pieces.
            foreach (var chunk in stream.Chunk(random.Next(1, 64)))
            {
                cutter.Add(chunk);
                // Only frames under 500 bytes are kept, or mutations, which can add up to three
                // bytes each, might grow on and on.
                while (cutter.Next() is { } frame)
                    if (Parses(frame) && frame.Length < 500) parsed[frame[0], random.Next(KeptForEachId)] = frame;
            }
        }
    }

    bool Parses(byte[] frame)
    {
        try
        {
            if (Server.BaseMessage.Parse(frame) is null) return false;
            parsedIds[frame[0]] = true;
            return true;
        }
        catch (Exception failure)
        {
            if (failure is not NetworkMessageParseException) surprises[failure.GetType()] = frame;
            return false;
        }
    }

    /// <summary>Any bytes, bytes that mean something to a parser, or a row of numbers.</summary>
    static byte[] Noise(Random random, int length)
    {
        // Kind and separator hold for the whole call: a row of five may read "7,0,3".
        var (kind, separator) = (random.Next(3), ",*"u8[random.Next(2)]);
        return [.. Enumerable.Range(0, length).Select(index => kind switch
        {
            0 => (byte)random.Next(256),
            1 => Telling[random.Next(Telling.Length)],
            _ => index % 2 == 0 ? (byte)random.Next('0', '9' + 1) : separator,
        })];
    }

    static byte[] Mutation(Random random, byte[] payload)
    {
        // The start may equal the length, which appends. Up to three bytes go and up to three
        // come, so an empty payload works too.
        var start = random.Next(payload.Length + 1);
        var end = Math.Min(payload.Length, start + random.Next(4));
        return [.. payload[..start], .. Noise(random, random.Next(4)), .. payload[end..]];
    }
}
