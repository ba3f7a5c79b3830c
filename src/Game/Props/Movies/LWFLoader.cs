namespace Hollowmere.Game;

/// <summary>A served movie, named without an ending: <c>File="lwf/characters/Baker/TopIdle"</c> plays in a loop.</summary>
public sealed class LWFLoader : MovieView
{
    public static readonly StyledProperty<string?> FileProperty = AvaloniaProperty.Register<LWFLoader, string?>(nameof(File));

    public string? File { get => GetValue(FileProperty); set => SetValue(FileProperty, value); }

    /// <summary>All who ask for one name share one movie, for as long as any of them holds it.</summary>
    public static Task<Movie> GetLWFData(string name) => Services.AssetService.GetLWFData(name, Movie.Parse);

    /// <summary>
    /// Puts a fresh <see cref="MovieView.LWF"/> in place of the old one, which takes orders and listeners at once.
    /// The task ends when its movie has come, never within this call; a failure is the caller's to report.
    /// </summary>
    public Task Load(string name, bool autoPlay = true)
    {
        var player = new QuorvLWF();
        LWF = player;
        var loading = GetLWFData(name);
        var done = new TaskCompletionSource();
        Frames.Clock.Run(Steps());
        return done.Task;

        IEnumerable<Wait> Steps()
        {
            yield return Wait.Frame;
            yield return Wait.For(loading);
            if (loading.IsCompletedSuccessfully && LWF == player) player.LoadLWF(loading.Result, autoPlay);
            done.SetFromTask(loading);
        }
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == FileProperty) LoadFile();
    }

    void LoadFile()
    {
        if (string.IsNullOrEmpty(File)) LWF = new();
        else
        {
            var loading = Load(File);
            // GetResult throws what went wrong, for the clock to log.
            Frames.Clock.After(Wait.For(loading), loading.GetAwaiter().GetResult);
        }
    }
}
