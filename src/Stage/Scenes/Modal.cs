using Avalonia.LogicalTree;

namespace Hollowmere.Stage;

/// <summary>The dimmed ground under a popup. It keeps pointer and keyboard to the popup, and hands the keyboard back afterwards.</summary>
public sealed class Modal : Panel
{
    const double EntranceSeconds = 0.16;

    readonly Controller popup;
    IInputElement? focusedBefore;

    internal Modal(Controller popup)
    {
        this.popup = popup;
        (popup.Focusable, popup.IsTabStop, popup.FocusAdorner) = (true, false, null);
        KeyboardNavigation.SetTabNavigation(this, KeyboardNavigationMode.Cycle);
        Children.Add(popup);
    }

    internal bool IsOpen => Parent is not null;

    internal void Close()
    {
        var hadKeyboard = IsKeyboardFocusWithin;
        (Parent as Panel)?.Children.Remove(this);
        if (hadKeyboard) focusedBefore?.Focus();
    }

    void TakeKeyboard()
    {
        if (!IsKeyboardFocusWithin && this.FindLogicalAncestorOfType<SceneHost>()?.Front == this) popup.Focus();
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        focusedBefore = TopLevel.GetTopLevel(this)?.FocusManager?.GetFocusedElement();
        Frames.Clock.After(Wait.For(popup.UntilLaidOut()), TakeKeyboard, popup.Lifetime);
        var rise = new TranslateTransform();
        popup.RenderTransform ??= rise;
        Frames.Clock.Run(Frames.Clock.Over(EntranceSeconds, t => (Opacity, rise.Y) = (t, 14 * (1 - t) * (1 - t))), popup.Lifetime);
    }
}
