using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The townsfolk: the living by seat, and under them the graves in the order in which they were dug.</summary>
public sealed partial class TargetMenuListController : MatchPanel
{
    const double FirstRowTop = 40, LowestSlip = 270;

    readonly List<TargetMenuItemController> rows = [];
    readonly Dictionary<ToggleButton, Func<Target, bool>> filters;
    TargetMenuItemController? selected;

    public TargetMenuListController()
    {
        InitializeComponent();
        filters = new()
        {
            [FilterByAlive] = target => !target.IsInGraveyard,
            [FilterByDead] = target => target.IsInGraveyard,
            [FilterByFaction] = target => target.IsTeammate && target.KnownRole is not null,
            [FilterTargetable] = target => target.IsSelectedForAbility || target.Offers(TargetEventType.Ability),
        };
        foreach (var filter in filters.Keys) filter.Click += (_, _) => KeepOnly(filter);
        ActionPanel.OnTargetEvent.Listen(OnTargetEvent.Raise);
        OnTargetEvent.Listen(_ => Select(null));
    }

    public Signal<TargetEvent> OnTargetEvent { get; } = new();

    protected override void Start()
    {
        KeepShowing(RefreshList);
        Listen(Game.OnGamePhaseChanged, () => Select(null));
        // A filter that is forgotten must not hide the buttons of the next night or vote.
        Listen(Game.OnNight, _ => KeepOnly(null));
        Listen(Game.OnDay, _ => KeepOnly(null));
        Listen(Game.OnVoting, _ => KeepOnly(null));
    }

    protected override bool HandleEscape()
    {
        if (selected is null) return false;
        Select(null);
        return true;
    }

    void KeepOnly(ToggleButton? kept)
    {
        foreach (var filter in filters.Keys.Where(filter => filter != kept)) filter.IsChecked = false;
        Select(null);
        OnChanged.Raise();
    }

    void RefreshList(Player me)
    {
        if (rows.Count > 0 && rows[0].Target.GameState != Match) rows.Clear();
        rows.AddRange(Match.Players.Skip(rows.Count).ToList()
            .Select(player =>
                new TargetMenuItemController(new(Match, player), OnTargetEvent, row => Select(row == selected ? null : row))));
        var sorted = rows.OrderBy(row => row.Target.IsInGraveyard ? row.Target.Player.DeathOrder : -1).ToList();
        if (!sorted.SequenceEqual(Rows.Children))
        {
            Rows.Children.Clear();
            Rows.Children.AddRange(sorted);
        }
        foreach (var row in rows)
        {
            row.IsVisible = filters.All(filter => filter.Key.IsChecked != true || filter.Value(row.Target));
            row.UpdateItem();
        }
        NobodyLabel.IsVisible = !rows.Exists(row => row.IsVisible);
        AliveLabel.Text = l10n("GUI_HUD_ALIVE", ("number", Match.Players.Count(player => player.IsAlive)));
        FactionIcon.Glyph = Game.ActiveGameRules.Factions.GetValueOrDefault((int)me.CurrentRole!.Faction)?.Icon;
        FilterByFaction.IsVisible = me.CurrentRole.Faction != Factions.None;
        ActionPanel.SetTarget(selected?.Target);
    }

    void Select(TargetMenuItemController? row)
    {
        if (ActionPanel.HasKeyboard) selected?.TakeKeyboard();
        selected?.IsSelected = false;
        selected = row;
        ActionPanel.SetTarget(row?.Target);
        if (row is null) return;
        row.IsSelected = true;
        Canvas.SetTop(ActionPanel, Math.Min(FirstRowTop + row.Bounds.Y, LowestSlip));
        if (row.HasKeyboard) ActionPanel.TakeKeyboard();
    }
}
