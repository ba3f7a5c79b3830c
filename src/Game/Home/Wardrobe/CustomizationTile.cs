namespace Hollowmere.Game;

/// <summary>The small likeness of something to wear: its movie, or its picture, by day and by night if it has two.</summary>
public sealed class CustomizationTile : UIController
{
    const double RotationSeconds = 4, FadeSeconds = 1;

    Func<bool> hasLoaded = () => false;
    Routine? rotation;

    public CustomizationTile() => IsHitTestVisible = false;

    public bool ShowsNight { get; set; }

    public bool HasLoaded => hasLoaded();

    /// <summary>
    /// Shows an item. A tile that also shows the night must be on stage by then. The file's name is read at once, because the next look-up
    /// of a death rewrites its record.
    /// </summary>
    public void Show(ICustomizationData? item)
    {
        rotation?.Stop();
        if (item is not { TileFile.Length: > 0 }) (Content, hasLoaded) = (null, () => false);
        else if (item.previewType == PreviewType.Lwf)
        {
            var movie = new LWFLoader { File = item.TileFile };
            (Content, hasLoaded) = (movie, () => movie.LWF.Movie is not null);
        }
        else ShowPicture(item);
    }

    void ShowPicture(ICustomizationData item)
    {
        var day = new Picture { File = item.TileFile };
        if (item is CustomizationBackgroundData) day.Stretch = Stretch.UniformToFill;
        var layers = new Panel { Children = { day } };
        (Content, hasLoaded) = (layers, () => day.IsShowing);
        if (item is CustomizationUIThemeData theme)
        {
            layers.Children.Insert(0, new ColoursTile(theme));
            (day.Stretch, day.Opacity) = (Stretch.Fill, 0.1);
        }
        if (item is CustomizationScrollData scroll && Services.GameRulesService.GetGameRules().Roles.TryGetValue(scroll.Role, out var role))
            layers.Children.Add(Seal(role));
        if (!ShowsNight || item.TileToggleFile is not { Length: > 0 } nightFile) return;
        var night = new Picture { File = nightFile, Stretch = day.Stretch, Opacity = 0 };
        layers.Children.Add(night);
        rotation = Run(Rotate(day, night));
    }

    /// <summary>
    /// The coin of a scroll's role. It covers the seal in the one picture that all scrolls share, and is measured in that picture's pixels.
    /// </summary>
    static Viewbox Seal(Role role)
    {
        var coin = new Coin { Size = 84, Margin = new(54, 58, 54, 50) };
        role.ShowOn(coin);
        return new() { Child = coin };
    }

    /// <summary>Fades from day to night and back. At first the day is shown for two turns.</summary>
    static IEnumerable<Wait> Rotate(Picture day, Picture night)
    {
        yield return Wait.Seconds(2 * RotationSeconds);
        for (var target = 1; ; target = 1 - target)
        {
            var (from, to) = (night.Opacity, day.IsShowing && night.IsShowing ? target : 0);
            yield return Wait.For(Clock.Over(FadeSeconds, t =>
            {
                night.Opacity = double.Lerp(from, to, t);
                day.Opacity = 1 - night.Opacity;
            }));
            yield return Wait.Seconds(RotationSeconds - FadeSeconds);
        }
    }
}
