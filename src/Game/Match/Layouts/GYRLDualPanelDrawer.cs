namespace Hollowmere.Game;

/// <summary>
/// The graveyard and the role list, side by side. When the graveyard is shut the list moves into its place,
/// and the tab of whatever is shut waits beside what is open.
/// </summary>
public sealed class GYRLDualPanelDrawer
{
    const double Gap = 4;

    readonly Drawer graveyard, roleList;
    readonly Control tabs, graveyardTab, roleListTab;

    public GYRLDualPanelDrawer(Drawer graveyard, Drawer roleList, Control tabs, Control graveyardTab, Control roleListTab)
    {
        (this.graveyard, this.roleList, this.tabs) = (graveyard, roleList, tabs);
        (this.graveyardTab, this.roleListTab) = (graveyardTab, roleListTab);
        graveyard.ShowInstantly();
        roleList.ShowInstantly();
        Arrange();
    }

    public bool IsAnyShown => graveyard.IsShown || roleList.IsShown;

    public void ShowGraveyard() => Slide(graveyard.Show);

    public void HideGraveyard() => Slide(graveyard.Hide);

    public void ShowRoleList() => Slide(roleList.Show);

    public void HideRoleList() => Slide(roleList.Hide);

    void Slide(Action slide)
    {
        slide();
        Arrange();
    }

    void Arrange()
    {
        var edge = graveyard.Margin;
        var shift = graveyard.IsShown ? 0 : edge.Left - roleList.Margin.Left;
        roleList.Child!.SlideTo(new(shift, 0), roleList.IsVisible ? roleList.SlideTime : 0);
        (graveyardTab.IsVisible, roleListTab.IsVisible) = (!graveyard.IsShown, !roleList.IsShown);
        var open = graveyard.IsShown ? graveyard.Width + Gap : roleList.IsShown ? roleList.Width + Gap : 0;
        tabs.Margin = new(edge.Left + open, edge.Top, 0, 0);
    }
}
