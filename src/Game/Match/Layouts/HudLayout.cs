namespace Hollowmere.Game;

/// <summary>Gives the panels their places. There is one for the large screen and one for the phone.</summary>
public abstract class HudLayout : MatchPanel
{
    /// <summary>Markup puts a panel in its place with <c>Child="{Binding Chat}"</c>.</summary>
    protected HudLayout(HudPanels panels) => (DataContext, Panels) = (panels, panels);

    /// <summary>The scene keeps it true, so that a layout can use the middle of the stage while nothing else does.</summary>
    public virtual bool IsMiddleTaken { get; set; }

    protected HudPanels Panels { get; }

    /// <summary>Shows the player's name and the mode.</summary>
    protected void KeepNaming(RichText label) =>
        KeepShowing(me => label.Text = $"<b>{Markup.Defuse(me.Name)}</b> · {Match.GameMode?.Label}");
}

/// <summary>The panels that both layouts have.</summary>
/// <param name="Log">It opens over the chat's column, and leaves its field free.</param>
/// <param name="Deed">It stays at hand when the card is put away.</param>
/// <param name="Slip">Unfolds beside the rows of any list. A layout with a list of its own passes it on to that.</param>
public sealed record HudPanels(
    BurgerMenu Menu, MatchChat Chat, ChatLogController Log, OwnRoleController OwnRole, SingleTargetMenuController Deed,
    MatchRoleList RoleList, PaperTools Tools, TargetMenuListController Townsfolk, ActionPanelController Slip);
