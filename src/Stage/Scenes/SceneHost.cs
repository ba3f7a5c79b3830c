using Avalonia.Interactivity;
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
    static SceneHost()
    {
        DragRule.Install();
        HoverRule.Install();
    }

    public SceneHost()
    {
        Keyboard = new(this);
        Presses.Watch(this);
    }

    public PressRule Presses { get; } = new();

    internal KeyboardRule Keyboard { get; }

    /// <summary>Raised when a scene has taken the place of all others.</summary>
    public Signal OnSceneChanged { get; } = new();

    public Signal<Controller> OnPopupShown { get; } = new();

    public IEnumerable<Control> Scenes => SceneLayers.Select(layer => layer.Children[0]);

    /// <summary>
    /// What gets the keyboard: the front scene's topmost popup, or else that scene, or the drawer that veils it. A popup or scene that
    /// takes no pointer has stepped back.
    /// </summary>
    public Control? Front => Topmost(this) is not Panel layer ? null
        : Topmost(layer) is Controller { OpenDrawer: { } drawer } ? drawer : Topmost(layer);

    /// <summary>The front scene's topmost popup, or else that scene itself. What this one shows lies over all else.</summary>
    public Controller? FrontController => Topmost(this) is not Panel layer ? null
        : (Topmost(layer) is Modal modal ? modal.Children[0] : Topmost(layer)) as Controller;

    IEnumerable<SceneLayer> SceneLayers => Children.Cast<SceneLayer>();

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
        Frames.Clock.AtEndOfFrame(() => Children.RemoveAll(SceneLayers.Where(layer => isIt(layer.Children[0])).ToList()));

    /// <summary>Asks the controllers in front, from the top down, until one says yes.</summary>
    internal bool Ask(Func<Controller, bool> question) =>
        Front is { } front && Layers.FromTheTop(front).ToList().Exists(each => question(each));

    static Control? Topmost(Panel panel)
    {
        Control? top = null;
        foreach (var child in panel.Children)
            if (child.IsHitTestVisible && (top is null || child.ZIndex >= top.ZIndex)) top = child;
        return top;
    }

    void Add(Control scene)
    {
        var layer = new SceneLayer { ZIndex = scene.ZIndex, Children = { scene } };
        scene.ZIndex = 0;
        KeyboardNavigation.SetTabNavigation(layer, KeyboardNavigationMode.Cycle);
        Children.Add(layer);
    }
}
