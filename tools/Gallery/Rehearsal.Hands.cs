using Avalonia.Automation.Peers;
using Avalonia.Automation.Provider;
using Avalonia.Headless;
using Avalonia.VisualTree;

namespace Hollowmere.Gallery;

// What a player's hands do.
public sealed partial class Rehearsal
{
    /// <summary>All visible controls of a kind, in the order of the markup.</summary>
    public IEnumerable<T> All<T>() where T : Visual =>
        Attended.GetVisualDescendants().OfType<T>().Where(visual => visual.IsEffectivelyVisible);

    /// <summary>The frontmost visible control of a kind, and of a name if one is given.</summary>
    public T Find<T>(string? name = null) where T : Control =>
        All<T>().Where(control => name is null || control.Name == name).OrderBy(PlaceOfItsScene).LastOrDefault()
        ?? throw new InvalidOperationException($"No {typeof(T).Name} {name} is visible. The screen says: {string.Join(" | ", Texts())}");

    public Rehearsal Click(string name) => Click(Find<Control>(name));

    /// <summary>
    /// A real click in the middle of the control: whatever covers it takes the click instead. Two of them never make a double click; two of
    /// <see cref="ClickAt"/> do.
    /// </summary>
    public Rehearsal Click(Control control)
    {
        if (Headless.IsOn) return Until(() => IsTaken(PointAt(control))).ClickAt(PointAt(control));
        if (control.IsEffectivelyEnabled) Operate(control);
        return Pass(2 * HandCrank.FrameSeconds);
    }

    /// <summary>A real click on a spot. It works only without a real window.</summary>
    public Rehearsal ClickAt(Point spot)
    {
        Attended.MouseDown(spot, MouseButton.Left);
        Attended.MouseUp(spot, MouseButton.Left);
        return Pass(2 * HandCrank.FrameSeconds);
    }

    /// <summary>Two real clicks on one spot, whatever the first has brought there.</summary>
    public Rehearsal DoubleClick(Control control, double secondsApart = 0.2)
    {
        var spot = PointAt(control);
        return Click(control).Pass(secondsApart).ClickAt(spot).Settle();
    }

    /// <summary>Taps a spot with a finger.</summary>
    public Rehearsal Tap(Point spot)
    {
        using var finger = Attended.TouchBegin(spot);
        Attended.TouchEnd(finger, spot);
        return Pass(2 * HandCrank.FrameSeconds);
    }

    /// <summary>Draws a finger up or down over a control, in as many steps as frames, and lifts it.</summary>
    public Rehearsal Swipe(Control control, double down, double seconds = 0.2)
    {
        var spot = PointAt(control);
        using var finger = Attended.TouchBegin(spot);
        for (var passed = 0.0; passed < seconds; passed += HandCrank.FrameSeconds)
        {
            spot += new Point(0, down * HandCrank.FrameSeconds / seconds);
            Attended.TouchMove(finger, spot);
            Pass(HandCrank.FrameSeconds);
        }
        Attended.TouchEnd(finger, spot);
        return Pass(2 * HandCrank.FrameSeconds);
    }

    bool IsTaken(Point spot) => Window.Theatre.Scenes.Presses.Takes(Attended.InputHitTest(spot) as Visual, spot);

    public Point PointAt(Control control)
    {
        control.BringIntoView();
        Attended.UpdateLayout();
        var middle = MiddleOf(control);
        if (Headless.IsOn) Attended.MouseMove(middle);
        return middle;
    }

    /// <summary>Where a click reaches each control that has a name; the first, where several have one.</summary>
    public Dictionary<string, Point> Places()
    {
        // What has never been drawn takes no click.
        Look().Dispose();
        var places = new Dictionary<string, Point>();
        foreach (var control in All<Control>().Where(control => control is { Name.Length: > 0, TemplatedParent: null }))
            if ((Attended.InputHitTest(MiddleOf(control)) as Visual)?.GetSelfAndVisualAncestors().Contains(control) == true)
                places.TryAdd(control.Name!, MiddleOf(control));
        return places;
    }

    /// <summary>How far in front a control's scene lies, since the latest scene need not be the foremost.</summary>
    static int PlaceOfItsScene(Control control) =>
        control.GetSelfAndVisualAncestors().FirstOrDefault(one => one.GetVisualParent() is SceneHost)?.ZIndex ?? 0;

    Point MiddleOf(Control control) => control.TranslatePoint(new Rect(control.Bounds.Size).Center, Attended)!.Value;

    /// <summary>Types into a field in place of what it holds.</summary>
    public Rehearsal Type(string fieldName, string text)
    {
        var field = Find<TextBox>(fieldName);
        if (!field.IsFocused) Click(field);
        field.SelectAll();
        return Type(text);
    }

    /// <summary>Types into whatever has the keyboard, letter by letter.</summary>
    public Rehearsal Type(string text)
    {
        foreach (var letter in text) Strike(KeyOf(letter), KeyModifiers.None, letter == '\n' ? null : $"{letter}");
        return Pass(HandCrank.FrameSeconds);
    }

    public Rehearsal Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        Strike(key, modifiers, key == Key.Space ? " " : null);
        return Pass(2 * HandCrank.FrameSeconds);
    }

    /// <summary>Keeps a key down, which the system repeats.</summary>
    /// <param name="letsGoBetween">Whether it says before each repeat that the key was let go, as some systems do.</param>
    public Rehearsal Hold(Key key, double seconds, bool letsGoBetween = false)
    {
        for (var held = 0.0; held < seconds; held += 0.1)
        {
            if (letsGoBetween && held > 0) Keyboard.RaiseEvent(new KeyEventArgs { RoutedEvent = InputElement.KeyUpEvent, Key = key });
            Keyboard.RaiseEvent(new KeyEventArgs { RoutedEvent = InputElement.KeyDownEvent, Key = key });
            Pass(0.1, 0.05);
        }
        return Press(key);
    }

    /// <summary>Presses Tab or an arrow until the keyboard has come to a control, or into it.</summary>
    public Rehearsal Steer(Key key, Control goal)
    {
        for (var presses = 0; !goal.IsKeyboardFocusWithin; presses++)
            if (presses < 60) Press(key);
            else throw new InvalidOperationException($"{key} does not lead to {goal.GetType().Name} {goal.Name}.");
        return this;
    }

    /// <summary>Presses a key, types its text and lets go. As in a real window, a key that somebody has taken brings no text.</summary>
    void Strike(Key key, KeyModifiers modifiers, string? text)
    {
        var down = new KeyEventArgs { RoutedEvent = InputElement.KeyDownEvent, Key = key, KeyModifiers = modifiers, KeySymbol = text };
        Keyboard.RaiseEvent(down);
        if (!down.Handled && text is not null)
            Keyboard.RaiseEvent(new TextInputEventArgs { RoutedEvent = InputElement.TextInputEvent, Text = text });
        Keyboard.RaiseEvent(new KeyEventArgs { RoutedEvent = InputElement.KeyUpEvent, Key = key, KeyModifiers = modifiers });
    }

    static Key KeyOf(char letter) => char.ToUpperInvariant(letter) switch
    {
        ' ' => Key.Space,
        '\n' => Key.Enter,
        >= 'A' and <= 'Z' and var capital => Key.A + (capital - 'A'),
        >= '0' and <= '9' => Key.D0 + (letter - '0'),
        _ => Key.None,
    };

    /// <summary>What has the keyboard.</summary>
    public Control Keyboard => Attended.FocusManager?.GetFocusedElement() as Control ?? Attended;

    /// <summary>Uses a control without the mouse, which no program can move over the gallery's real window.</summary>
    static void Operate(Control control)
    {
        var peer = ControlAutomationPeer.CreatePeerForElement(control);
        if (control is TextBox) control.Focus(NavigationMethod.Pointer);
        else if (peer.GetProvider<IInvokeProvider>() is { } button) button.Invoke();
        else if (peer.GetProvider<IToggleProvider>() is { } toggle) toggle.Toggle();
        else if (peer.GetProvider<IExpandCollapseProvider>() is { } menu) menu.Expand();
        else peer.GetProvider<ISelectionItemProvider>()?.Select();
    }
}
