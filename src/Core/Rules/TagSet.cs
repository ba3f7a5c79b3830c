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
}
