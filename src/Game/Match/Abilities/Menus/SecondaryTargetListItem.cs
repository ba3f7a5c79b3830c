/*
 * Draws one row for a player: seat, name, known role and, for the dead, the time of death.
 * Everything is read once in the constructor, so a row does not follow later changes to the
 * player.
 */
namespace Hollowmere.Game;

/// <summary>Somebody who may be the second target, with what is known of them.</summary>
public sealed partial class SecondaryTargetListItem : MatchPanel
{
    public SecondaryTargetListItem(Player player)
    {
        InitializeComponent();
        PlayerPositionLabel.ShowSeat(player.Position);
        var (name, role) = (Markup.Defuse(player.Name), ShownRole(player));
        // The role follows the name in brackets, except on mobile, where it gets a label of its
        // own.
        PlayerNameLabel.Text = role is null || IsMobilePlatform ? name : $"{name} {MatchMarkup.Coloured($"({role.Name})", role.Color)}";
        RoleNameLabel.IsVisible = role is not null && IsMobilePlatform;
        if (role is not null) RoleNameLabel.Text = MatchMarkup.RoleName(role);
        DeathDatePanel.IsVisible = !player.IsAlive;
        if (player.IsAlive) return;
        PlayerNameLabel.Foreground = Palette.Brush("Faded");
        DeathPhaseIcon.Glyph = player.DeathPhase == Player.DiedByDay ? "phase-day" : "phase-night";
        DeathDateNumLabel.Text = $"{player.DeathDate}";
    }

    /// <summary>
    /// An unknown role stays null whatever the flags say. Otherwise the first flag that is set
    /// wins: someone both cleaned and stoned is shown as Cleaned.
    /// </summary>
    static Role? ShownRole(Player player) => player.CurrentRole is null ? null
        : player.IsCleaned ? Game.ActiveGameRules.Roles[RoleIds.Cleaned]
        : player.IsStoned ? Game.ActiveGameRules.Roles[RoleIds.Stoned]
        : player.IsHidden ? Game.ActiveGameRules.Roles[RoleIds.Hidden]
        : player.CurrentRole;
}
