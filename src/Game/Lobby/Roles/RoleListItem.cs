namespace Hollowmere.Game;

/// <summary>One role of a role list, with a cross for whoever may strike it out.</summary>
public sealed partial class RoleListItem : UIController
{
    public RoleListItem()
    {
        InitializeComponent();
        NameButton.Click += (_, _) => OnRoleButtonClicked.Raise(Role!);
        RemoveButton.Click += (_, _) => OnRemoveWanted.Raise();
    }

    public Role? Role { get; private set; }

    public bool IsChosen { set => NameButton.Classes.Set("chosen", value); }

    public Signal<Role> OnRoleButtonClicked { get; } = new();
    public Signal OnRemoveWanted { get; } = new();

    public void Show(Role role, bool canRemove)
    {
        RemoveButton.IsVisible = canRemove;
        // It lies on the name, where the arrows would not look for it.
        if (canRemove) XYFocus.SetRight(NameButton, RemoveButton);
        else NameButton.ClearValue(XYFocus.RightProperty);
        this.StandsFor(role.Name);
        if (ReferenceEquals(role, Role)) return;
        Role = role;
        role.ShowOn(RoleIcon, RoleName);
    }
}
