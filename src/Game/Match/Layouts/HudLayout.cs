namespace Hollowmere.Game;

/// <summary>Gives the panels their places. There is one for the large screen and one for the phone.</summary>
public abstract class HudLayout : MatchPanel
{
    public abstract HudPanels Panels { get; }

    /// <summary>The chat log opens over the chat's column, and leaves its field free.</summary>
    public ChatLogController Log { get; } = new() { HorizontalAlignment = HorizontalAlignment.Left };

    /// <summary>Shows the player's name and the mode.</summary>
    protected void KeepNaming(RichText label) => KeepShowing(me =>
    {
        label.Text = $"{Markup.Defuse(me.Name)} · {Match.GameMode?.Label}";
        var isDark = Match.CurrentPhase is GameState.Phase.NightTransition or GameState.Phase.Night;
        (label.Foreground, label.Outline) = isDark ? (Palette.Brush("Moonlight"), Palette.Brush("Midnight")) : (Palette.Brush("Ink"), null);
    });
}

/// <summary>The panels that both layouts have.</summary>
public sealed record HudPanels(
    BurgerMenu Menu, MatchChat Chat, OwnRoleController OwnRole, MatchRoleList RoleList, PaperTools Tools,
    params BaseTargetMenuListController[] Lists);
