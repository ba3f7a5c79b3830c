namespace Hollowmere.Game;

/// <summary>A whole card on the desk. The player's own follows what becomes of them while it lies there.</summary>
public sealed partial class RoleCardPopupController : DeskPiece
{
    /// <summary>Text that is right for the large screen is small on a phone's.</summary>
    const double PhoneScale = 1.15;

    /// <summary>On the phone the card is so wide that its cross would lie under the big ability button, so it hangs below that.</summary>
    const double PhoneCrossTop = 90;

    readonly Role? role;

    /// <param name="role">None for the player's own.</param>
    /// <param name="sharesTheStage">Whether it must leave room for something beside it.</param>
    public RoleCardPopupController(Role? role, bool sharesTheStage = false)
    {
        InitializeComponent();
        this.role = role;
        CloseButton.Click += (_, _) => PutAway();
        if (!IsMobilePlatform || sharesTheStage) return;
        (Width, Scaled.LayoutTransform) = (Width * PhoneScale, new ScaleTransform(PhoneScale, PhoneScale));
        CloseButton.Margin = new(0, PhoneCrossTop, CloseButton.Margin.Right, 0);
    }

    public bool IsOwn => role is null;

    protected override void Start() => KeepShowing(me =>
    {
        if (role is null) Card.SetRoleDetails(me);
        else Card.SetRoleDetailsNonUserSpecific(Game.ActiveGameRules.Roles.GetValueOrDefault(role.Id, role));
    });
}
