namespace Hollowmere.Game;

/// <summary>A coin between laurels, for whoever has won or for a feat.</summary>
public sealed partial class WinnerEmblem : Panel
{
    /// <summary>The group with id n stands at n - 1.</summary>
    static readonly string[] WinnerIcons =
    [
        "faction-town", "faction-mafia", "role-serialkiller", "role-arsonist", "role-witch", "role-amnesiac", "role-executioner",
        "role-survivor", "faction-neutral", "role-jester", "role-werewolf", "faction-vampire", "faction-vethra", "role-plaguebearer",
        "role-pestilence", "role-juggernaut", "role-guardian-angel", "role-pirate", "heart", "feat-draw",
    ];

    public WinnerEmblem() => InitializeComponent();

    public void ShowGroup(int id, GameRules rules) =>
        Show(WinnerIcons.ElementAtOrDefault(id - 1), rules.WinningGroups.Find(group => group.Id == id)?.Color.ParseColor().ToBrush());

    public void Show(string? glyph, IBrush? color) => (Emblem.Glyph, Emblem.Background) = (glyph ?? "wreath", color);
}
