/*
 * Times the game's own parser against MessagePack on the frames of one recorded match. Run turns
 * each frame into a Packed record and serializes it before the clock starts, so that Read measures
 * nothing but parsing. Packed.Like picks the record by how many numbers and texts a message holds,
 * and Values finds these by reflection.
 */
using System.Collections;
using System.Reflection;
using MessagePack;

namespace Hollowmere.Bench;

/// <summary>
/// Reads a match's frames, against MessagePack reading the same fields by its fastest road: generated code and numbered keys.
/// </summary>
public sealed class ParsingBenchmark : Benchmark
{
    const int Repeats = 40;

    public override IEnumerable<Figure> Run()
    {
        var ours = RecordedMatch.Frames();
        // Like returns Packed, so the union's tag is written along with the record.
        // Deserialize<Packed> needs that tag to choose the type.
        var theirs = Array.ConvertAll(ours, frame => MessagePackSerializer.Serialize(Packed.Like(Server.BaseMessage.Parse(frame)!)));
        yield return Ratio($"Parsing the {ours.Length} frames of a recorded match, against MessagePack",
            () => Read(ours, Server.BaseMessage.Parse), () => Read(theirs, frame => MessagePackSerializer.Deserialize<Packed>(frame)),
            atMost: 1, rounds: 200);
    }

    static void Read(byte[][] frames, Func<byte[], object?> parse)
    {
        // One pass over the match is repeated 40 times to make a round longer. KeepAlive uses the
        // result, so that the parse can't be dropped as dead work.
        for (var repeat = 0; repeat < Repeats; repeat++)
            foreach (var frame in frames) GC.KeepAlive(parse(frame));
    }
}

/// <summary>A message's values in the smallest shape that holds them. Nested records are flattened, which only helps MessagePack.</summary>
[MessagePackObject]
[Union(0, typeof(Bare)), Union(1, typeof(One)), Union(2, typeof(Two)), Union(3, typeof(Three)), Union(4, typeof(Line))]
[Union(5, typeof(Numbers)), Union(6, typeof(Mixed))]
public abstract record Packed
{
    public static Packed Like(Server.BaseMessage message)
    {
        // The other fields of a chat line follow from its speaker's byte.
        if (message is Server.ChatBoxMessage chat) return new Line(chat.Position, chat.Text);
        // Numbers and texts are parted here, each keeping its own order, but how they were
        // interleaved is lost.
        var values = Values(message).ToList();
        // The first fitting arm wins, so the small shapes must stand before the general ones.
        // Numbers 3 and 7 without text become Two(3, 7), four numbers become Numbers, and a lone
        // text without a number falls through to Mixed.
        return (values.OfType<int>().ToArray(), values.OfType<string>().ToArray()) switch
        {
            ([], []) => new Bare(),
            ([var a], []) => new One(a),
            ([var a, var b], []) => new Two(a, b),
            ([var a, var b, var c], []) => new Three(a, b, c),
            ([var a], [var text]) => new Line(a, text),
            (var numbers, []) => new Numbers(numbers),
            var (numbers, texts) => new Mixed(numbers, texts),
        };
    }

    /// <summary>
    /// The order of the arms matters. A string is also IConvertible and a sequence of characters,
    /// so it must come first. Enums and bools count as numbers, true as 1, and a number beyond int
    /// throws. A map gives its keys and then its values: 1 to 5 and 2 to 6 yield 1, 2, 5, 6. Other
    /// objects are searched through their public instance fields; properties are not read.
    /// </summary>
    static IEnumerable<object> Values(object? value) => value switch
    {
        null => [],
        string text => [text],
        IConvertible number => [number.ToInt32(null)],
        IDictionary map => Values(map.Keys).Concat(Values(map.Values)),
        IEnumerable items => items.Cast<object>().SelectMany(Values),
        _ => value.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance).SelectMany(field => Values(field.GetValue(value))),
    };

    [MessagePackObject] public sealed record Bare : Packed;
    [MessagePackObject] public sealed record One([property: Key(0)] int A) : Packed;
    [MessagePackObject] public sealed record Two([property: Key(0)] int A, [property: Key(1)] int B) : Packed;
    [MessagePackObject] public sealed record Three([property: Key(0)] int A, [property: Key(1)] int B, [property: Key(2)] int C) : Packed;
    [MessagePackObject] public sealed record Line([property: Key(0)] int A, [property: Key(1)] string Text) : Packed;
    [MessagePackObject] public sealed record Numbers([property: Key(0)] int[] All) : Packed;
    [MessagePackObject] public sealed record Mixed([property: Key(0)] int[] All, [property: Key(1)] string[] Texts) : Packed;
}
