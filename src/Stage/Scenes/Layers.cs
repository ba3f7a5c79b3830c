using Avalonia.LogicalTree;

namespace Hollowmere.Stage;

/// <summary>What lies over what, in every scene. Whatever names no layer is a panel; hints lie over all.</summary>
public enum Layer
{
    World = -1,
    Panels,

    /// <summary>What the player has opened to read or write in. Several can be open, and the last one touched is on top.</summary>
    Papers,

    /// <summary>What must be answered now: the scales, an ability's menu.</summary>
    Urgent,

    Popups,
    Dialogs,

    /// <summary>Popups that must be answered against the clock.</summary>
    Deadlines,
}

/// <summary>Puts the children of a panel in their order: <c>Layers.Of="Papers"</c>.</summary>
public sealed class Layers
{
    public static readonly AttachedProperty<Layer> OfProperty = AvaloniaProperty.RegisterAttached<Layers, Control, Layer>("Of");

    const int PlacesInALayer = 1 << 24;

    static int papersRaised;

    static Layers()
    {
        OfProperty.Changed.AddClassHandler<Control>((control, _) => control.ZIndex = (int)GetOf(control) * PlacesInALayer);
        InputElement.PointerPressedEvent.AddClassHandler<Control>((control, _) => Raise(control), RoutingStrategies.Tunnel, true);
        Visual.IsVisibleProperty.Changed.AddClassHandler<Control>((control, _) =>
        {
            if (control.IsVisible) Raise(control);
        });
    }

    public static Layer GetOf(Control control) => control.GetValue(OfProperty);

    public static void SetOf(Control control, Layer layer) => control.SetValue(OfProperty, layer);

    /// <summary>Lays a paper on top of the other papers. Showing or pressing it does so by itself.</summary>
    public static void Raise(Control paper)
    {
        if (GetOf(paper) == Layer.Papers) paper.ZIndex = (int)Layer.Papers * PlacesInALayer + ++papersRaised % PlacesInALayer;
    }

    /// <summary>The visible controllers within a control: the topmost first, and each before the one that holds it.</summary>
    internal static IEnumerable<Controller> FromTheTop(Control control) =>
        !control.IsVisible ? [] : control.GetLogicalChildren().OfType<Control>().OrderBy(child => child.ZIndex).Reverse()
            .SelectMany(FromTheTop).Concat(control is Controller { IsEffectivelyVisible: true } itself ? [itself] : []);
}
