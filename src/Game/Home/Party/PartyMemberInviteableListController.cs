/*
 * Keeps friends and their buttons side by side and, on a click, only raises OnItemChosen, leaving
 * it to the owner to call Remove.
 */
namespace Hollowmere.Game;

/// <summary>A pile of name cards, each of which can be picked.</summary>
public sealed class PartyMemberInviteableListController : UIController
{
    readonly StackPanel rows =
        new() { Margin = new(8), Spacing = 7, [KeyboardNavigation.TabNavigationProperty] = KeyboardNavigationMode.Once };
    /// <summary>
    /// The friend at an index belongs to the button at the same index in rows, so both must change
    /// together.
    /// </summary>
    readonly List<Friend> items = [];

    public PartyMemberInviteableListController() => Content = new ScrollViewer { Content = rows };

    public IReadOnlyList<Friend> Items => items;

    /// <summary>The icon on each card.</summary>
    public string? Glyph { get; set; }

    public Signal<Friend> OnItemChosen { get; } = new();

    public Friend? Find(string name) => items.Find(friend => friend.UserName.Equals(name, StringComparison.OrdinalIgnoreCase));

    public void Add(Friend friend)
    {
        var name = new TextBlock { Text = friend.UserName, TextTrimming = TextTrimming.CharacterEllipsis };
        // Glyph is read when the card is made, so setting it later leaves existing cards as they
        // are.
        var card = new DockPanel { HorizontalSpacing = 10, Children = { new Icon { Glyph = Glyph, Size = 22 }, name } };
        var row = new Button { Classes = { "card" }, Content = card };
        row.Click += (_, _) => OnItemChosen.Raise(friend);
        items.Add(friend);
        rows.Children.Add(row);
    }

    public void Remove(Friend friend)
    {
        // IndexOf gives -1 for a friend who is not listed, and the call then does nothing.
        if (items.IndexOf(friend) is not (>= 0 and var place)) return;
        items.RemoveAt(place);
        rows.Children.RemoveAt(place);
    }
}
