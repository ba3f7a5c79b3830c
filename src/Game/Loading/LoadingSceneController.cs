namespace Hollowmere.Game;

/// <summary>The lamplighter walks the road to town as things load. There is no string table yet, so the scene's few words are English.</summary>
public sealed partial class LoadingSceneController : UIController
{
    const int LampCount = 12, LampSpacing = 75, FirstLamp = 81, Reach = 75;

    int totalFiles;

    public LoadingSceneController()
    {
        InitializeComponent();
        for (var lamp = 0; lamp < LampCount; lamp++)
            Lamps.Children.Add(new Picture { Width = 108, Height = 140, [Canvas.LeftProperty] = (double)lamp * LampSpacing });
        UpdateProgress(0);
    }

    public void Follow(Preload preload)
    {
        Listen(preload.OnPreloadStarted, total => totalFiles = total);
        Listen(preload.OnPreloadProgress, HandlePreloadProgress);
    }

    void HandlePreloadProgress(string file, int progress)
    {
        var share = Math.Min((double)progress / totalFiles, 1);
        FilesLabel.Text = $"Loading {file} ({Math.Round(share * 100)}%)";
        UpdateProgress(share);
    }

    void UpdateProgress(double share)
    {
        var walked = ProgressBarFill.Width = share * LitRoad.Width;
        Canvas.SetLeft(Lamplighter, Math.Clamp(walked, 40, 1090) - 36);
        foreach (var (index, lamp) in Lamps.Children.Cast<Picture>().Index())
            lamp.File = walked + Reach >= FirstLamp + index * LampSpacing ? "pictures/loading/lamp-lit.webp" : "pictures/loading/lamp-unlit.webp";
    }
}
