namespace Hollowmere.Game;

/// <summary>The lamplighter walks the road to town as things load.</summary>
public sealed partial class LoadingSceneController : UIController
{
    const int LampCount = 12, LampSpacing = 75, FirstLamp = 81, Reach = 75;

    readonly StartUp startUp;

    public LoadingSceneController(StartUp startUp)
    {
        InitializeComponent();
        this.startUp = startUp;
        MottoLabel.Text = l10n("GUI_START_MOTTO");
        for (var lamp = 0; lamp < LampCount; lamp++)
            Lamps.Children.Add(new Picture { Width = 108, Height = 140, [Canvas.LeftProperty] = (double)lamp * LampSpacing });
    }

    /// <summary>
    /// Waits for nothing but the backdrop. Other scenes wait for all work in the background, but that is what this one is there to show.
    /// </summary>
    protected override bool IsReadyToBeSeen => Backdrop.IsShowing;

    protected override void Start()
    {
        Listen(startUp.OnProgress, UpdateProgress);
        UpdateProgress();
    }

    void UpdateProgress()
    {
        var (file, share) = startUp.Progress;
        FilesLabel.Text = share > 0
            ? l10n("GUI_START_LOADING", l10n($"GUI_START_STEP_{file.Replace(" ", "")}"), Math.Round(share * 100))
            : "";
        var walked = share * LitRoad.Width;
        ProgressBarFill.Width = walked;
        Canvas.SetLeft(Lamplighter, Math.Clamp(walked, 40, 1090) - 36);
        foreach (var (index, lamp) in Lamps.Children.Cast<Picture>().Index())
            lamp.File = walked + Reach >= FirstLamp + index * LampSpacing
                ? "pictures/loading/lamp-lit.webp"
                : "pictures/loading/lamp-unlit.webp";
    }
}
