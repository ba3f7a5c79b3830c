namespace Hollowmere.Stage;

public static class Tabs
{
    /// <summary>Takes a tab away. If it was the chosen one, the nearest that is left is chosen: a later one first.</summary>
    public static void HideTab(this TabControl tabs, int viewIndex)
    {
        var all = tabs.Items.Cast<TabItem>().ToList();
        if (viewIndex < 0 || viewIndex >= all.Count) return;
        var wasChosen = Math.Max(0, tabs.SelectedIndex) == viewIndex;
        all[viewIndex].IsVisible = false;
        if (wasChosen) tabs.SelectedItem = all.Skip(viewIndex).Concat(all.Take(viewIndex).Reverse()).FirstOrDefault(tab => tab.IsVisible);
    }
}
