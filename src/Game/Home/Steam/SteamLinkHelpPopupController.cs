namespace Hollowmere.Game;

/// <summary>Says what a link with Steam does.</summary>
public sealed partial class SteamLinkHelpPopupController : UIController
{
    public SteamLinkHelpPopupController()
    {
        InitializeComponent();
        CloseButton.Click += (_, _) => Close();
    }

    protected override void Start() => FocusSoon(CloseButton);
}
