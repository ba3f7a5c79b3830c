namespace Hollowmere.Game;

/// <summary>A whole card on the desk. The player's own follows what becomes of them while it lies there.</summary>
public sealed partial class RoleCardPopupController : DeskPiece
{
    readonly Role? role;

    /// <param name="role">None for the player's own.</param>
    public RoleCardPopupController(Role? role)
    {
        InitializeComponent();
        this.role = role;
        CloseButton.Click += (_, _) => PutAway();
    }

    public bool IsOwn => role is null;

    protected override void Start() => KeepShowing(me =>
    {
        if (role is null) Card.SetRoleDetails(me);
        else Card.SetRoleDetailsNonUserSpecific(Game.ActiveGameRules.Roles.GetValueOrDefault(role.Id, role));
    });
}
