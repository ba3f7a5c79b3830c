/*
 * Turns two buttons into system commands sent through the chat service. Start must run before a
 * role can be set, since it loads the roles that the dropdown's index points into.
 */
namespace Hollowmere.Gallery;

/// <summary>Sends moderators' commands. Whether they are obeyed is for the server to say.</summary>
public sealed partial class DebugPanelSystemCommandController : UIController
{
    List<Role> roles = [];

    public DebugPanelSystemCommandController()
    {
        InitializeComponent();
        SetRoleButton.Click += (_, _) => HandleClickSetRole();
        ResetCauldronButton.Click += (_, _) => HandleClickResetCauldronCooldown();
    }

    protected override void Start()
    {
        roles = [.. Services.GameRulesService.GetGameRules().Roles.Values];
        (RoleDropdown.ItemsSource, RoleDropdown.SelectedIndex) = (roles.ConvertAll(role => role.Name), 0);
    }

    /// <summary>
    /// The index is only a position in the list, so the role's own Id is looked up and sent as
    /// text.
    /// </summary>
    void HandleClickSetRole() =>
        Services.ChatService.SendSystemCommand(Client.SystemCommandId.SetRole, $"{roles[RoleDropdown.SelectedIndex].Id}");

    void HandleClickResetCauldronCooldown()
    {
        Logger.Log("HandleClickResetCauldronCooldown");
        Services.ChatService.SendSystemCommand(Client.SystemCommandId.ResetCauldronCooldown, "1");
    }
}
