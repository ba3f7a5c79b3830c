namespace Hollowmere.Game;

/// <summary>A card taken from the wall: the figure, beside the whole card as a match would deal it.</summary>
public sealed partial class RoleLibraryPopup : UIController
{
    public RoleLibraryPopup(Role role)
    {
        InitializeComponent();
        PortraitPlace.Child = new RolePortrait(role);
        RoleCard.SetRoleDetailsNonUserSpecific(role);
        CloseButton.Click += (_, _) => Close();
    }

    protected override void Start() => FocusSoon(CloseButton);
}
