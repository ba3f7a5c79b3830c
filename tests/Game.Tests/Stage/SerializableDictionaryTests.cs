/*
 * Tests a dictionary that is stored as two arrays. OnBeforeSerialize fills them from the map,
 * OnAfterDeserialize builds the map from them again, and CopyFrom replaces what the map holds.
 */
namespace Hollowmere.Game.Tests;

public sealed class SerializableDictionaryTests
{
    readonly SerializableDictionary<string, int> map = new() { { "b", 2 }, { "a", 1 } };

    string Pairs => string.Join(" ", map.Select(pair => pair.Key + pair.Value));

    /// <summary>
    /// Arrays of unequal length, or a missing one, leave the map as it was, while two empty ones
    /// clear it. The repeated x keeps its first place but takes the value 3.
    /// </summary>
    [Theory]
    [InlineData(new[] { "x", "y", "x" }, new[] { 1, 2, 3 }, "x3 y2")]
    [InlineData(new[] { "x", "y", "z" }, new[] { 1, 2 }, "b2 a1")]
    [InlineData(null, new[] { 1, 2 }, "b2 a1")]
    [InlineData(new string[0], new int[0], "")]
    public void Arrays_that_match_replace_the_map_and_of_a_repeated_key_the_later_value_stays(string[]? keys, int[] values, string pairs)
    {
        map.m_keys = keys;
        map.m_values = values;
        map.OnAfterDeserialize();
        Assert.Equal(pairs, Pairs);
    }

    [Fact]
    public void What_is_stored_comes_back_and_a_copy_is_a_map_of_its_own()
    {
        map.OnBeforeSerialize();
        var copy = new SerializableDictionary<string, int>(map);
        map.CopyFrom(new SerializableDictionary<string, int> { { "c", 3 } });
        Assert.Equal("c3", Pairs);
        map.OnAfterDeserialize();
        Assert.Equal("b2 a1", Pairs);
        Assert.Null(map.m_keys);
        map.CopyFrom(copy);
        // Copying a map onto itself must not empty it first.
        map.CopyFrom(map);
        Assert.Equal("b2 a1", Pairs);
    }
}
