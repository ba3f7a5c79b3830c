/*
 * Lists the game types as rows and, under the selected one, the modes that can be offered now.
 * Fill rebuilds the type rows for a brand and makes the first selection; later ones come from
 * clicks on rows. All of them pass through Select, which unfolds the modes if need be, marks the
 * chosen rows and raises OnSelectionChanged for the owner to read SelectedType and SelectedMode.
 */
using Path = Avalonia.Controls.Shapes.Path;

namespace Hollowmere.Game;

/// <summary>A row for each type of game; the chosen one unfolds the modes that are on offer.</summary>
public sealed partial class GameTypeListController : UIController
{
    /// <summary>
    /// Filled in display order and emptied only as a whole; FirstRow and Unfold count on that
    /// order.
    /// </summary>
    readonly Dictionary<Button, GameType> typeRows = [];
    readonly Dictionary<Button, GameMode> modeRows = [];
    PermissionLevel brand;

    public GameTypeListController() => InitializeComponent();

    public GameType? SelectedType { get; private set; }
    public GameMode? SelectedMode { get; private set; }

    public Signal OnSelectionChanged { get; } = new();

    /// <summary>Where the keyboard begins: the first mode that is unfolded, or else the first type.</summary>
    public Button? FirstRow => modeRows.Keys.FirstOrDefault() ?? typeRows.Keys.FirstOrDefault();

    /// <summary>Opens on the type of a mode, which is chosen if it is on offer; without one, on the first type.</summary>
    public void Fill(PermissionLevel brand, GameMode? chosen = null)
    {
        Rows.Children.Clear();
        typeRows.Clear();
        (this.brand, SelectedType) = (brand, null);
        foreach (var type in Services.GameRulesService.GetGameRules().GameTypes)
        {
            Logger.Log($"Adding game type {type.Name} to list.");
            typeRows.Add(Row("type", typeRows.Count, type.Name, new Path(), () => Select(type, null)), type);
        }
        Rows.Children.AddRange(typeRows.Keys);
        Resources["BrandText"] = new SolidColorBrush(TintController.GetBrandTextColor(brand));
        Resources["BrandCloth"] = Palette.Brush(brand == PermissionLevel.Vethra ? "Nightshade" : "Oxblood");
        // Without a chosen mode any type will do, so the first is taken. If no type contains the
        // chosen mode, nothing is selected.
        var first = typeRows.Values.FirstOrDefault(type => chosen is null || type.GameModes.Contains(chosen));
        // SelectedType was set to null above, so Select unfolds again even for the same type as
        // before, whose mode rows have just been cleared away.
        Select(first, first is not null && chosen is not null && IsOnOffer(chosen) ? chosen : null);
    }

    public void FoldAll() => Select(null, null);

    /// <summary>
    /// A mode must belong to the brand and be active now. Modes with a ranked lobby are also left
    /// out while the player is in a party.
    /// </summary>
    bool IsOnOffer(GameMode mode) => mode.PermissionLevel == brand
        && Services.UserService.ActiveGameModes.Contains(mode.Id)
        && !(Services.FriendService.InParty && mode.LobbyType == LobbyType.Ranked);

    static Button Row(string kind, int number, string text, Control mark, Action choose)
    {
        DockPanel.SetDock(mark, Dock.Right);
        var label = new TextBlock { Text = text, VerticalAlignment = VerticalAlignment.Center };
        var row = new Button
        {
            Name = $"{kind}{number}", Classes = { kind }, Content = new DockPanel { Children = { mark, label } },
        };
        row.Click += (_, _) => choose();
        return row;
    }

    void Select(GameType? type, GameMode? mode)
    {
        // Choosing another mode of the same type keeps the existing rows, including the one just
        // clicked.
        if (type is null || type != SelectedType) Unfold(type);
        (SelectedType, SelectedMode) = (type, mode);
        foreach (var (row, its) in typeRows) row.Classes.Set("chosen", its == type);
        foreach (var (row, its) in modeRows) row.Classes.Set("chosen", its == mode);
        OnSelectionChanged.Raise();
    }

    void Unfold(GameType? type)
    {
        Rows.Children.RemoveAll(modeRows.Keys);
        modeRows.Clear();
        foreach (var mode in type?.GameModes.Where(IsOnOffer) ?? [])
        {
            // A locked mode is still listed and can be selected; the padlock only marks it.
            var padlock = new Icon { Glyph = "padlock", IsVisible = GameModeCard.IsLocked(mode) };
            modeRows.Add(Row("mode", mode.Id, mode.Label, padlock, () => Select(type, mode)), mode);
        }
        // With the old mode rows gone, positions in Rows match those in typeRows: the modes of the
        // type at 2 go in at 3. For null, IndexOf gives -1 and nothing is inserted at 0.
        Rows.Children.InsertRange(typeRows.Values.ToList().IndexOf(type!) + 1, modeRows.Keys);
    }
}
