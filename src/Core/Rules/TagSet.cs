namespace Hollowmere.Core;

/// <summary>A bundle of named flags.</summary>
public sealed class TagSet<TagType> where TagType : struct, Enum
{
    readonly HashSet<TagType> tags = [];

    public void Set(TagType tag) => tags.Add(tag);

    public void Set(TagType tag, bool isSet) => _ = isSet ? tags.Add(tag) : tags.Remove(tag);

    public void Unset(params ReadOnlySpan<TagType> unwanted)
    {
        foreach (var tag in unwanted) tags.Remove(tag);
    }

    public bool IsSet(TagType tag) => tags.Contains(tag);

    public bool AreSet(params IEnumerable<TagType> wanted) => wanted.All(IsSet);

    public void Clear() => tags.Clear();

    /// <summary>What is left out sets no condition; an empty <paramref name="anyOf"/> is never met.</summary>
    public bool Matches(IEnumerable<TagType>? allOf = null, IEnumerable<TagType>? anyOf = null, IEnumerable<TagType>? noneOf = null) =>
        allOf?.All(IsSet) != false && anyOf?.Any(IsSet) != false && noneOf?.Any(IsSet) != true;
}
