using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Hollowmere.Stage;

/// <summary>
/// A map that a screen declares and its markup fills, a line per entry: <c>&lt;x:String x:Key="Night"&gt;phase-night&lt;/x:String&gt;</c>.
/// Each use is a named class that fixes both types, so that a misspelt key or a wrong value stops the build. (A standard dictionary
/// also takes any object, and would fail only when the screen opens.) A value that is a screen is a <c>&lt;Template&gt;</c>, which
/// builds a new one whenever it is asked. Elsewhere a map is stored as two arrays, <see cref="m_keys"/> and <see cref="m_values"/>.
/// </summary>
public class SerializableDictionary<TKey, TValue> : IReadOnlyDictionary<TKey, TValue> where TKey : notnull
{
    readonly OrderedDictionary<TKey, TValue> map;

    public SerializableDictionary() => map = [];

    public SerializableDictionary(IReadOnlyDictionary<TKey, TValue> dict) => map = new(dict);

    /// <summary>The keys in the stored form; null while the map itself is in use.</summary>
    public TKey[]? m_keys { get; set; }

    /// <summary>The value of the key at the same place.</summary>
    public TValue[]? m_values { get; set; }

    public int Count => map.Count;
    public IEnumerable<TKey> Keys => map.Keys;
    public IEnumerable<TValue> Values => map.Values;
    public TValue this[TKey key] => map[key];

    /// <summary>Markup's way in. Of a key that comes twice, the later value stays.</summary>
    public void Add(TKey key, TValue value) => map[key] = value;

    public bool ContainsKey(TKey key) => map.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => map.TryGetValue(key, out value);

    public void CopyFrom(IReadOnlyDictionary<TKey, TValue> dict)
    {
        KeyValuePair<TKey, TValue>[] pairs = [.. dict];
        map.Clear();
        foreach (var (key, value) in pairs) Add(key, value);
    }

    /// <summary>Fills the arrays. Call it before they are written.</summary>
    public void OnBeforeSerialize()
    {
        m_keys = [.. map.Keys];
        m_values = [.. map.Values];
    }

    /// <summary>Fills the map from the arrays. Call it after they have been read. Arrays that do not match change nothing.</summary>
    public void OnAfterDeserialize()
    {
        if (m_keys is null || m_values is null || m_keys.Length != m_values.Length) return;
        map.Clear();
        foreach (var (key, value) in m_keys.Zip(m_values)) Add(key, value);
        m_keys = null;
        m_values = null;
    }

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => map.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
