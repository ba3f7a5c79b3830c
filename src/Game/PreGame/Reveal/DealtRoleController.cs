/*
 * Shows role names in step with the wheel, then stages the reveal. RoleRevealController passes
 * each slot that comes under the pointer to ShowPassing, and calls Present once the wheel has
 * settled. If a scroll was consumed, it then calls ShowScroll and, two seconds later, BurnScroll.
 */
using Avalonia.Controls.Documents;

namespace Hollowmere.Game;

/// <summary>Stands in front of the wheel: the roles that rush by, and at last who the player is, what they do and how they win.</summary>
public sealed partial class DealtRoleController : UIController
{
    public DealtRoleController() => InitializeComponent();

    /// <summary>
    /// A slot may lack a role or an entry; the texts are then null and the labels go blank.
    /// </summary>
    public void ShowPassing(WaterWheelRoleController slot)
    {
        ShowName(slot.Role);
        CurrentRoleLots.Text = slot.Entry?.LotsInWords;
    }

    public void Present(Role role)
    {
        ShowName(role);
        DealtName.Opacity = 1;
        Sun.Opacity = 1;
        Riddle.IsVisible = false;
        CurrentRoleLots.Text = "";
        role.ShowOn(RoleImage);
        Caption.Text = l10n("GUI_REVEAL_YOU_ARE");
        NamePlate.Pop(0.45, from: 1.7);
        Sun.Pop(0.6);
        Flare();
        // The card waits until the name plate has nearly finished its pop of 0.45 seconds.
        After(0.4, () => DealCard(role));
    }

    public void ShowScroll(CustomizationScrollData scroll)
    {
        (ConsumedScrollImage.File, ConsumedScroll.IsVisible) = (scroll.TileFile, true);
        ConsumedScroll.Pop(0.5);
    }

    public void BurnScroll()
    {
        Flame.IsVisible = true;
        Flame.Pop(0.5);
        ConsumedScroll.Shake(0.6);
    }

    public void Flare()
    {
        Lantern.Pop(0.5, from: 1.35);
        Confetti.Throw();
        Player.Stir();
    }

    void ShowName(Role? role) => (DealtName.Text, DealtName.Foreground) = (role?.Name, role?.OutlineColor.ToBrush());

    void DealCard(Role role)
    {
        // A role without a faction gets the neutral icon; the others get theirs from the faction's
        // name in lower case.
        SideIcon.Glyph = role.Faction == Factions.None ? "faction-neutral" : $"faction-{role.Faction}".ToLowerInvariant();
        TextElement.SetForeground(Side, role.OutlineColor.ToBrush());
        SideName.Text = Markup.ToPlainText(Words("GUI_ROLE_CARD_ALIGNMENT_"));
        RoleDescription.Text = Words("GUI_ROLE_SELECTED_DESC_");
        RoleGoal.Text = Words("GUI_ROLE_CARD_GOAL_");
        Card.IsVisible = true;
        Card.SlideTo(default, 0.45, from: new(0, 110));

        // Each text's key is the family plus the role's id: id 7 gives GUI_ROLE_CARD_GOAL_7.
        string Words(string family) => l10n(family + role.Id);
    }
}
