namespace Hollowmere.Game;

/// <summary>What a random place of the role list may turn out to be.</summary>
public sealed partial class RoleListPopupController : DeskPiece
{
    public RoleListPopupController(Role slot, List<Role> entries, Action<Role> open)
    {
        InitializeComponent();
        RoleNameLabel.Text = TextOrNull($"GUI_ROLE_{slot.Id}_COLORED") ?? slot.Name;
        RoleNameLabel.Foreground = slot.OutlineColor.ToBrush();
        Entries.Children.AddRange(entries.Select(role => new RoleListItemController(role, open)));
        CloseButton.Click += (_, _) => PutAway();
    }

    protected override void Start() => FocusSoon(Entries.Children.FirstOrDefault() ?? CloseButton);
}
