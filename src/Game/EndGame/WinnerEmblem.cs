namespace Hollowmere.Game;

/// <summary>A coin between laurels, for whoever has won or for a feat.</summary>
public sealed partial class WinnerEmblem : Panel
{
    public WinnerEmblem() => InitializeComponent();

    public void ShowGroup(int id, GameRules rules) =>
        Show(WinnerIcons.Of(id), rules.WinningGroups.Find(group => group.Id == id)?.Color.ParseColor().ToBrush());

    public void Show(string? glyph, IBrush? color) => (Emblem.Glyph, Emblem.Background) = (glyph ?? "wreath", color);
}
