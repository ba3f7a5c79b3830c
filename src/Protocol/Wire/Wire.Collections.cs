using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Hollowmere.Protocol;

public ref partial struct Wire
{
    /// <summary>Items until the payload ends.</summary>
    public void Each<T>(List<T> items, WireItem<T> fields) where T : new()
    {
        for (var i = 0; Has(i < items.Count); i++)
        {
            if (IsReading) items.Add(new());
            fields(ref this, ref CollectionsMarshal.AsSpan(items)[i]);
        }
    }

    /// <summary>Like <see cref="Each"/> on the pieces of <see cref="Split"/>, but an empty text is no item at all.</summary>
    public void NoneOrEach<T>(char separator, List<T> items, WireItem<T> fields) where T : new()
    {
        var pieces = Split(separator);
        if (!IsReading || !pieces.unread.IsEmpty) pieces.Each(items, fields);
    }

    public void EachPlusOne(List<int> values)
    {
        if (IsReading) values.Capacity = Left;
        Each(values, (ref wire, ref value) => wire.PlusOne(ref value));
    }

    public void EachSeat(List<int> positions) => Each(positions, (ref wire, ref position) => wire.Seat(ref position));

    public void EachRaw(List<int> values) => Each(values, (ref wire, ref value) => wire.Raw(ref value));

    /// <summary>One number or more, with commas between them.</summary>
    public void Numbers(List<int> values) => Split(',').Each(values, (ref wire, ref value) => wire.Number(ref value));

    /// <summary>Pairs until the payload ends. A key that occurs twice is a failure.</summary>
    public void Map<T>(Dictionary<int, T> map, WireItem<(int Key, T Value)> fields)
    {
        if (!IsReading)
        {
            Each(map.Select(pair => (pair.Key, pair.Value)).ToList(), fields);
            return;
        }
        map.EnsureCapacity(Left / 2);
        (int Key, T Value) read = default!;
        while (Has(whenWriting: false))
        {
            fields(ref this, ref read);
            map.Add(read.Key, read.Value);
        }
    }

    /// <summary>Pairs of seat and item, both plus one.</summary>
    public void BySeat(Dictionary<int, int> items) => Map(items, (ref wire, ref pair) =>
    {
        wire.PlusOne(ref pair.Key);
        wire.PlusOne(ref pair.Value);
    });

    /// <summary>"id*count", once or more, with commas between them.</summary>
    public void Counts(Dictionary<int, int> counts) => Split(',').Map(counts, (ref wire, ref pair) =>
    {
        var entry = wire.Split('*');
        entry.Number(ref pair.Key);
        entry.Number(ref pair.Value);
    });

    /// <summary>A last byte that may be missing.</summary>
    public void PlusOne(ref int? value)
    {
        if (Has(value is not null)) value = Byte(value.GetValueOrDefault() + 1) - 1;
    }

    public void Raw<T>(ref T value) where T : struct, Enum => value = Unsafe.BitCast<int, T>(Byte(Unsafe.BitCast<T, int>(value)));

    public void PlusOne<T>(ref T value) where T : struct, Enum =>
        value = Unsafe.BitCast<int, T>(Byte(Unsafe.BitCast<T, int>(value) + 1) - 1);

    public void Number<T>(ref T value) where T : struct, Enum => value = Unsafe.BitCast<int, T>(Digits(Unsafe.BitCast<T, int>(value)));
}
