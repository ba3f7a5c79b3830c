namespace Hollowmere.Game;

/// <summary>Gives the panels their places. There is one for the large screen and one for the phone.</summary>
public abstract class HudLayout : MatchPanel
{
    public abstract HudPanels Panels { get; }

    /// <summary>The chat log opens over the chat's column, and leaves its field free.</summary>
    public ChatLogController Log { get; } = new() { HorizontalAlignment = HorizontalAlignment.Left };

    /// <summary>Shows the player's name and the mode.</summary>
    protected void KeepNaming(RichText label) =>
        KeepShowing(me => label.Text = $"<b>{Markup.Defuse(me.Name)}</b> · {Match.GameMode?.Label}");
}

/// <summary>The panels that both layouts have.</summary>
public sealed record HudPanels(
    BurgerMenu Menu, MatchChat Chat, OwnRoleController OwnRole, MatchRoleList RoleList, PaperTools Tools,
    params BaseTargetMenuListController[] Lists);
