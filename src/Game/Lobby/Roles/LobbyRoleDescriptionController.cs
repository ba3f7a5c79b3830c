namespace Hollowmere.Game;

/// <summary>A few words on the role that was last added, clicked or pointed at.</summary>
public sealed partial class LobbyRoleDescriptionController : UIController
{
    public LobbyRoleDescriptionController() => InitializeComponent();

    public void SetRole(Role? role)
    {
        (Hint.IsVisible, Card.IsVisible) = (role is null, role is not null);
        if (role is null) return;
        role.ShowOn(RoleIcon, RoleNameLabel);
        RoleDescLabel.Text = TextOrNull($"GUI_LOBBY_{role.Id}_DESCRIPTION");
        RoleAbilityLabel.Text = TextOrNull($"GUI_LOBBY_{role.Id}_ABILITY");
        Ability.IsVisible = RoleAbilityLabel.Text is not null;
    }
}
