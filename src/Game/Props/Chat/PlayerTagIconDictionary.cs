namespace Hollowmere.Game;

/// <summary>The icons of the marks that players bear, in the order in which they are shown. A mark without an icon is not shown.</summary>
public sealed class PlayerTagIconDictionary : SerializableDictionary<PlayerTag, string>
{
    public IEnumerable<KeyValuePair<PlayerTag, string>> Of(Player player) => this.Where(icon => player.Tags.IsSet(icon.Key));
}
