using Avalonia.LogicalTree;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>A scene and, above it, its popups.</summary>
sealed class SceneLayer : Panel;

/// <summary>
/// Holds the scenes that are on stage. Changes are made at the end of the frame, in the order requested, so a scene may
/// ask for its successor in the middle of anything. Of two scenes the one with the higher ZIndex, or else the later, is in front.
/// </summary>
public sealed class SceneHost : Panel
{
    /// <summary>Raised when a scene has taken the place of all others.</summary>
    public Signal OnSceneChanged { get; } = new();

    public IEnumerable<Control> Scenes => Layers.Select(layer => layer.Children[0]);

    /// <summary>What gets the keyboard: the front scene's last popup, or else that scene.</summary>
    public Control? Front => Layers.OrderBy(layer => layer.ZIndex).LastOrDefault()?.Children[^1];

    IEnumerable<SceneLayer> Layers => Children.Cast<SceneLayer>();

    public void Load(Func<Control> create, Action loaded, CancellationToken wanted = default) => Frames.Clock.AtEndOfFrame(() =>
    {
        if (wanted.IsCancellationRequested) return;
        Children.Clear();
        Add(create());
        OnSceneChanged.Raise();
        loaded();
    });

    public void LoadAdditive(Func<Control> create, Action loaded, CancellationToken wanted = default) => Frames.Clock.AtEndOfFrame(() =>
    {
        if (wanted.IsCancellationRequested) return;
        Add(create());
        loaded();
    });

    public void Unload(Func<Control, bool> isIt) =>
        Frames.Clock.AtEndOfFrame(() => Children.RemoveAll(Layers.Where(layer => isIt(layer.Children[0])).ToList()));

    /// <summary>Offers Escape and Enter to the controllers in front.</summary>
    internal bool Offer(Key key) => key is Key.Escape or Key.Enter && Front is { } front && front.GetSelfAndLogicalDescendants()
        .OfType<Controller>().Where(controller => controller.IsEffectivelyVisible).Reverse()
        .Any(controller => key == Key.Escape ? controller.HandleEscape() : controller.HandleEnter());

    /// <summary>Tab never wanders behind a popup or into a scene that is covered.</summary>
    internal bool BringKeyboardToFront()
    {
        var first = Front?.GetVisualDescendants().OfType<InputElement>()
            .FirstOrDefault(each => each is { Focusable: true, IsTabStop: true, IsEffectivelyEnabled: true, IsEffectivelyVisible: true });
        if (first is not null && Front!.IsKeyboardFocusWithin) return false;
        first?.Focus(NavigationMethod.Tab);
        return true;
    }

    void Add(Control scene)
    {
        var layer = new SceneLayer { ZIndex = scene.ZIndex, Children = { scene } };
        scene.ZIndex = 0;
        KeyboardNavigation.SetTabNavigation(layer, KeyboardNavigationMode.Cycle);
        Children.Add(layer);
    }
}
