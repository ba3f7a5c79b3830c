namespace Hollowmere.Game;

/// <summary>The large screen's graves, in the order in which they were dug.</summary>
public sealed partial class GraveyardTargetMenuListController : BaseTargetMenuListController
{
    /// <summary>How many graves fit with two lines each.</summary>
    const int RoomyGraves = 6;

    public GraveyardTargetMenuListController(ActionPanelController actionPanel) : base(actionPanel)
    {
        InitializeComponent();
        // A new grave is always in sight.
        Scroller.ScrollChanged += (_, change) =>
        {
            if (change.ExtentDelta.Y > 0) Scroller.ScrollToEnd();
        };
    }

    protected override void Start() => KeepShowing(_ =>
    {
        var isCrowded = Match.Players.Count(player => player.Tags.IsSet(PlayerTag.Graveyard)) > RoomyGraves;
        var hasGraves = RefreshList(Rows, target => target.IsInGraveyard, byDeathOrder: true, hasButtons: false, isBrief: isCrowded);
        Hint.IsVisible = !isCrowded;
        Hint.Text = l10n(hasGraves ? "GUI_HUD_GRAVES_HINT" : "GUI_HUD_NO_GRAVES");
    });
}
