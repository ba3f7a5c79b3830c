namespace Hollowmere.Game;

/// <summary>The large screen's graves, in the order in which they were dug.</summary>
public sealed partial class GraveyardTargetMenuListController : BaseTargetMenuListController
{
    public GraveyardTargetMenuListController() => InitializeComponent();

    protected override void Start() => KeepShowing(_ =>
    {
        var hasGraves = RefreshList(Rows, target => target.IsInGraveyard, byDeathOrder: true, hasButtons: false);
        Hint.Text = l10n(hasGraves ? "GUI_HUD_GRAVES_HINT" : "GUI_HUD_NO_GRAVES");
    });
}
