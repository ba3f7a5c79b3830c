namespace Hollowmere.Game;

/// <summary>Says that the match has fallen through and the search goes on.</summary>
public sealed partial class RankedBackInQueuePopupController : UIController
{
    public RankedBackInQueuePopupController()
    {
        InitializeComponent();
        OkButton.Click += (_, _) => Close();
    }

    protected override void Start() => FocusSoon(OkButton);
}
