namespace Hollowmere.Game;

/// <summary>A whole card on the desk. The player's own follows what becomes of them while it lies there.</summary>
public sealed partial class RoleCardPopupController : DeskPiece
{
    /// <summary>Text that is right for the large screen is small on a phone's.</summary>
    const double PhoneScale = 1.15;

    readonly Role? role;

    /// <param name="role">None for the player's own.</param>
    /// <param name="sharesTheStage">Whether it must leave room for something beside it.</param>
    public RoleCardPopupController(Role? role, bool sharesTheStage = false)
    {
        InitializeComponent();
        this.role = role;
        CloseButton.Click += (_, _) => PutAway();
        if (IsMobilePlatform && !sharesTheStage)
            (Width, Scaled.LayoutTransform) = (Width * PhoneScale, new ScaleTransform(PhoneScale, PhoneScale));
    }

    public bool IsOwn => role is null;

    protected override void Start() => KeepShowing(me =>
    {
        if (role is null) Card.SetRoleDetails(me);
        else Card.SetRoleDetailsNonUserSpecific(Game.ActiveGameRules.Roles.GetValueOrDefault(role.Id, role));
    });
}
