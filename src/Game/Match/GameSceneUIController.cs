namespace Hollowmere.Game;

/// <summary>The match on screen. Its pieces are put together in the markup, and each follows the match by itself.</summary>
public sealed partial class GameSceneUIController : MatchPanel
{
    public GameSceneUIController() => InitializeComponent();

    protected override void Start()
    {
        Game.OnGameEnabled.Raise();
        Run(ReportLoaded());
    }

    static IEnumerable<Wait> ReportLoaded()
    {
        do yield return Wait.Frame;
        while (Match.GameMode is null);
        Game.OnLoadComplete.Raise();
    }
}
