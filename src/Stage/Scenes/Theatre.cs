namespace Hollowmere.Stage;

/// <summary>A window's content: the stage of 1280 x 720, scaled to fit, and the light that comes up on each new scene.</summary>
public sealed class Theatre : Viewbox
{
    public static readonly Size StageSize = new(1280, 720);

    /// <summary>Screen pixels to one unit of the stage, for whatever prepares pictures at the size they are shown.</summary>
    public static readonly AttachedProperty<double> PixelScaleProperty =
        AvaloniaProperty.RegisterAttached<Theatre, Visual, double>("PixelScale", 1, inherits: true);

    const double LongestDark = 0.5, LightsUpSeconds = 0.2;

    readonly Panel dark = new() { Name = "Dark", IsHitTestVisible = false, IsVisible = false };
    Routine? lightsUp;

    public Theatre()
    {
        Child = new Panel { Width = StageSize.Width, Height = StageSize.Height, ClipToBounds = true, Children = { Scenes, Tooltip, dark } };
        Scenes.OnSceneChanged.Listen(() =>
        {
            lightsUp?.Stop();
            lightsUp = Frames.Clock.Run(LightsUp());
        });
    }

    public SceneHost Scenes { get; } = new();
    public TooltipView Tooltip { get; } = new();

    /// <summary>A new scene has been laid out and has its pictures: from now on the player sees it.</summary>
    public Signal<Control> OnLightsUp { get; } = new();

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        Scenes.Keyboard.Watch(TopLevel.GetTopLevel(this)!);
    }

    protected override void OnSizeChanged(SizeChangedEventArgs e)
    {
        base.OnSizeChanged(e);
        var scale = Math.Min(e.NewSize.Width / StageSize.Width, e.NewSize.Height / StageSize.Height)
            * TopLevel.GetTopLevel(this)!.RenderScaling;
        // The scale goes up in quarters, so that dragging the window's edge does not prepare every picture anew at each step.
        SetValue(PixelScaleProperty, Math.Max(1, Math.Ceiling(scale * 4 - 0.01) / 4));
    }

    /// <summary>The stage stays dark for the moment that a new scene's pictures need, so that nobody sees them pop in.</summary>
    IEnumerable<Wait> LightsUp()
    {
        var clock = Frames.Clock;
        var latest = clock.Time + LongestDark;
        (dark.IsVisible, dark.Opacity) = (true, 1);
        // So that no frame grows long, a scene has this one and the next to build itself in, and is laid out in the third.
        // A window that has yet to open has no frames to keep short.
        Scenes.IsVisible = !IsLoaded;
        for (var frame = 0; frame < 2 && IsLoaded; frame++) yield return Wait.Frame;
        Scenes.IsVisible = true;
        Scenes.Keyboard.NoteArrival(isUnasked: true);
        yield return Wait.Frame;
        yield return Wait.Until(() => Scenes.Scenes.FirstOrDefault() is not Controller { IsReadyToBeSeen: false } || clock.Time >= latest);
        Scenes.Keyboard.NoteArrival(isUnasked: true);
        if (Scenes.Scenes.FirstOrDefault() is { } scene) OnLightsUp.Raise(scene);
        yield return Wait.For(clock.Over(LightsUpSeconds, t => dark.Opacity = 1 - t));
        dark.IsVisible = false;
    }
}
