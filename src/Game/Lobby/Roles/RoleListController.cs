/*
 * Shows the roles as rows, where row i stands for role i of the setup. Show adds or drops rows at
 * the end and then deals the roles out anew, so a row may change its role but not its index.
 * Presses are passed on as signals, and the lobby scene answers them by calling Choose or Show.
 */
namespace Hollowmere.Game;

/// <summary>Tonight's roles and, in a custom lobby, the host's option.</summary>
public sealed partial class RoleListController : UIController
{
    readonly List<RoleListItem> items = [];
    Role? chosen;
    /// <summary>
    /// May point to a row that has since been dropped; Choose notices and looks for another.
    /// </summary>
    RoleListItem? lit;
    bool isSilent;

    public RoleListController()
    {
        InitializeComponent();
        AddRoleButton.Click += (_, _) => OnAddWanted.Raise();
        SilentVotingToggle.IsCheckedChanged += (_, _) =>
        {
            // SetSilentVoting stores isSilent before it moves the toggle, so a change made by code
            // finds both equal and stops here. Only a player's press gets past.
            if (SilentVotingToggle.IsChecked == isSilent) return;
            SetSilentVoting(!isSilent);
            OnSilentVotingChanged.Raise(isSilent);
        };
    }

    public Signal OnAddWanted { get; } = new();
    public Signal<Role> OnRoleChosen { get; } = new();

    /// <summary>With the role's index.</summary>
    public Signal<int> OnRemoveWanted { get; } = new();

    /// <summary>Raised by the player's hand only.</summary>
    public Signal<bool> OnSilentVotingChanged { get; } = new();

    public void SetSilentVoting(bool isOn) => SilentVotingToggle.IsChecked = isSilent = isOn;

    /// <summary>Lights one row of the role: the one that was pressed, or else the newest.</summary>
    public void Choose(Role? role)
    {
        chosen = role;
        // With the same role in rows 0 and 3, pressing row 0 keeps row 0 lit. If the lit row is
        // gone or has another role, the last match is taken, here row 3; a null role lights none.
        if (lit?.Role?.Id != role?.Id || !items.Contains(lit!)) lit = items.FindLast(item => item.Role?.Id == role?.Id);
        foreach (var item in items) item.IsChosen = item == lit;
    }

    internal void Show(LobbySetup setup, bool canEdit)
    {
        var roles = setup.Roles;
        while (items.Count < roles.Count) AddRow(items.Count);
        // Rows were added above if there were too few, so the number to remove is zero or more.
        // With 5 rows and 4 roles the last row goes, whichever role was struck out.
        Rows.Children.RemoveRange(roles.Count, items.Count - roles.Count);
        items.RemoveRange(roles.Count, items.Count - roles.Count);
        foreach (var (item, role) in items.Zip(roles)) item.Show(role, canEdit);
        // Roles may have moved to other rows, so the light has to be placed again.
        Choose(chosen);
        RoleCountLabel.Text = l10n("GUI_LOBBY_COUNT", ("count", roles.Count), ("max", setup.Mode.MaximumPlayers));
        AddRoleButton.IsVisible = canEdit && setup.Mode.Catalog is not null && !setup.IsRoleListFull;
        (Options.IsVisible, SilentVotingToggle.IsEnabled) = (setup.IsCustom, canEdit);
    }

    void AddRow(int index)
    {
        var item = new RoleListItem();
        item.OnRoleButtonClicked.Listen(role =>
        {
            // Set before the signal, whose listener calls Choose: that keeps this row instead of
            // the newest of its role.
            lit = item;
            OnRoleChosen.Raise(role);
        });
        // The index stays right because rows come and go only at the end.
        item.OnRemoveWanted.Listen(() => OnRemoveWanted.Raise(index));
        items.Add(item);
        Rows.Children.Insert(index, item);
        item.Pop(from: 0.6);
    }
}
