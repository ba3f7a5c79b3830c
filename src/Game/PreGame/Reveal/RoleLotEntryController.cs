/*
 * Shows one role with its odds and lots, and keeps the role so that RoleRevealController can find
 * the row of the dealt one and mark it.
 */
using Avalonia.Controls.Documents;

namespace Hollowmere.Game;

/// <summary>A row in the list of odds.</summary>
public sealed partial class RoleLotEntryController : Border
{
    public RoleLotEntryController(RoleLotEntry entry)
    {
        InitializeComponent();
        Role = entry.LotRole;
        (RoleNameLabel.Text, RoleNameLabel.Foreground) = (Role.Name, Role.OutlineColor.ToBrush());
        (OddsLabel.Text, LotsLabel.Text) = (entry.Odds, $"{entry.Lots} / {entry.TotalLots}");
    }

    public Role Role { get; }

    public void MarkAsDealt()
    {
        Background = Palette.Brush("Lamp");
        RoleNameLabel.Foreground = Palette.Brush("Ink");
        RoleNameLabel.FontWeight = FontWeight.Bold;
        // The row's other texts inherit this colour. The name label has a colour of its own, which
        // would win, so it is set separately above.
        TextElement.SetForeground(this, Palette.Brush("Ink"));
        (LotsLabel.Opacity, LotsLabel.FontWeight) = (1, FontWeight.Bold);
        this.BringIntoView();
    }
}
