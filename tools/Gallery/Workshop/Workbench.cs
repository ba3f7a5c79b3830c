namespace Hollowmere.Gallery;

/// <summary>One tab a tool, over the log. A tool goes on listening while another's tab is chosen.</summary>
public sealed partial class Workbench : UIController
{
    public Workbench(SceneHost stage)
    {
        InitializeComponent();
        Testers.Content = new DebugPanelTestersController(stage);
        ShowPanelButton.Click += (_, _) => DebugPanel.IsVisible = true;
    }
}
