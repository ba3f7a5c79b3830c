using Avalonia.LogicalTree;

namespace Hollowmere.Stage;

/// <summary>
/// A piece of a screen with behaviour. It starts when it is put on the stage, visible or not, and all that it
/// listens to and runs ends when it is taken off.
/// </summary>
public abstract class Controller : UserControl
{
    CancellationTokenSource life = new();

    public CancellationToken Lifetime => life.Token;

    /// <summary>Raised when a popup has been closed; not when it merely goes with its scene.</summary>
    public Signal OnClosed { get; } = new();

    protected static Clock Clock => Frames.Clock;

    protected override Type StyleKeyOverride => typeof(UserControl);

    /// <summary>Whether some field has the keyboard. A paper must then take it, even where it would otherwise wait for a tap.</summary>
    protected bool IsTyping => this.FindLogicalAncestorOfType<SceneHost>()?.Keyboard.Holder is TextBox;

    /// <summary>Whether the stage, which is dark at first, may be lit. Work in the background is mostly the scene's pictures.</summary>
    protected internal virtual bool IsReadyToBeSeen => !Clock.IsWorkingInBackground;

    /// <summary>Asked of a scene: a part of it that veils the rest, and so has the keyboard alone while it is open.</summary>
    protected internal virtual Control? OpenDrawer => null;

    /// <summary>Where this controller lies as a popup; never under the popup that opens it.</summary>
    protected internal virtual Layer PopupLayer => Layer.Popups;

    /// <summary>Subscribe and fill here. A parent starts before its children.</summary>
    protected virtual void Start() { }

    /// <summary>Escape was pressed and no control took it. The topmost, innermost visible one is asked first. A popup closes.</summary>
    protected internal virtual bool HandleEscape()
    {
        var isPopup = Parent is Modal;
        Close();
        return isPopup;
    }

    /// <summary>Escape was pressed, and nobody had anything to close.</summary>
    protected internal virtual bool HandleEscapeWithNothingOpen() => false;

    /// <summary>A letter was pressed together with Control and Shift, whoever has the keyboard.</summary>
    protected internal virtual bool HandleShortcut(Key key) => false;

    /// <summary>Enter was pressed and no control took it.</summary>
    protected internal virtual bool HandleEnter() => false;

    /// <summary>Takes a popup off the stage.</summary>
    public void Close()
    {
        if (Parent is not Modal { IsOpen: true } modal) return;
        modal.Close();
        OnClosed.Raise();
    }

    /// <summary>
    /// Gives the pointer and the keyboard to whatever lies behind this popup or scene, while it still takes a moment to leave the stage.
    /// </summary>
    protected void StepBack()
    {
        (Parent as Control)?.IsHitTestVisible = false;
        (Parent as Modal)?.HandBackKeyboard();
    }

    /// <summary>Shows a popup over this controller's scene, which dims and takes no input until the popup closes.</summary>
    public T ShowPopup<T>(T popup) where T : Controller
    {
        var layer = this.FindLogicalAncestorOfType<SceneLayer>()
            ?? throw new InvalidOperationException($"{GetType().Name} cannot show a popup: it is in no scene.");
        var lowest = this.FindLogicalAncestorOfType<Modal>() is { } opener ? Layers.GetOf(opener) : Layer.Popups;
        layer.Children.Add(new Modal(popup) { [Layers.OfProperty] = popup.PopupLayer > lowest ? popup.PopupLayer : lowest });
        (layer.Parent as SceneHost)?.OnPopupShown.Raise(popup);
        return popup;
    }

    protected Routine Run(IEnumerable<Wait> steps) => Clock.Run(steps, Lifetime);

    protected Routine After(double seconds, Action action) => Clock.After(seconds, action, Lifetime);

    protected Routine After(Wait wait, Action action) => Clock.After(wait, action, Lifetime);

    /// <summary>Asks for the keyboard for what has just opened, once it has been laid out. <see cref="KeyboardRule"/> decides.</summary>
    protected void FocusSoon(Control control) =>
        After(Wait.For(UntilLaidOut()), () => this.FindLogicalAncestorOfType<SceneHost>()?.Keyboard.Offer(control));

    /// <summary>Names the field in which the keyboard is whenever nobody else has it, for as long as this controller is on stage.</summary>
    protected void MakeKeyboardHome(TextBox field) => this.FindLogicalAncestorOfType<SceneHost>()?.Keyboard.AddHome(field, Lifetime);

    /// <summary>Waits for the end of this frame, or of the first one in which a new scene is laid out.</summary>
    IEnumerable<Wait> UntilLaidOut()
    {
        do yield return Wait.EndOfFrame;
        while (this.FindLogicalAncestorOfType<SceneHost>() is { IsVisible: false });
    }

    protected bool IsInFront(ILogical control) => this.FindLogicalAncestorOfType<SceneHost>()?.Front?.IsLogicalAncestorOf(control) == true;

    /// <summary>A handler that stumbles is reported, and costs nobody else anything: neither the next listener nor the line.</summary>
    protected void Listen<THandler>(SignalOf<THandler> signal, THandler handler) where THandler : Delegate =>
        signal.Listen(handler, Lifetime, Clock.Guard);

    protected override void OnAttachedToLogicalTree(LogicalTreeAttachmentEventArgs e)
    {
        base.OnAttachedToLogicalTree(e);
        if (life.IsCancellationRequested) life = new();
        // One piece that cannot start must not leave the rest of its scene half attached; nor half detached, if it cannot end.
        Clock.Guard(Start);
    }

    protected override void OnDetachedFromLogicalTree(LogicalTreeAttachmentEventArgs e)
    {
        Clock.Guard(life.Cancel);
        base.OnDetachedFromLogicalTree(e);
    }
}
