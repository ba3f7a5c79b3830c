namespace Hollowmere.Gallery;

/// <summary>The developers' tools, in a window beside the game's: there they outlast its scenes and cover nothing.</summary>
public sealed class WorkshopWindow : Window
{
    readonly GameWindow game;

    public WorkshopWindow(GameWindow game)
    {
        this.game = game;
        Title = "Hollowmere workshop";
        Width = 620;
        Height = 720;
        MinWidth = 560;
        MinHeight = 480;
        FontFeatures = game.FontFeatures;
        var open = new CancellationTokenSource();
        Closed += (_, _) => open.Cancel();
        game.Closed += (_, _) => Close();
        Frames.Clock.Run(Furnish(), open.Token);
        StandBesideTheGame();
    }

    protected override Type StyleKeyOverride => typeof(Window);

    /// <summary>The tools start when the services are ready. A reload throws those away, and the tools with them.</summary>
    IEnumerable<Wait> Furnish()
    {
        while (true)
        {
            yield return Wait.Until(() => GlobalServiceLocator.Instance?.ApplicationService.IsServiceInitializationComplete == true);
            Content = new Workbench(game.Theatre.Scenes);
            ApplicationRoot.ApplicationContext.Lifetime.Register(() => Content = null);
            yield return Wait.Until(() => Content is null);
        }
    }

    /// <summary>On a screen too narrow for both, they overlap.</summary>
    void StandBesideTheGame()
    {
        if (Screens.ScreenFromWindow(game) is not { WorkingArea: var area, Scaling: var scaling }) return;
        var (gameWidth, width) = ((int)(game.Width * scaling), (int)(Width * scaling));
        var left = game.Position.WithX(area.X + Math.Max(0, area.Width - gameWidth - width) / 2);
        (game.Position, Position) = (left, left.WithX(Math.Min(left.X + gameWidth, area.Right - width)));
    }
}
