using Avalonia.LogicalTree;

namespace Hollowmere.Stage;

/// <summary>The dimmed ground under a popup. It keeps the pointer and Tab to the popup, and hands the keyboard back afterwards.</summary>
public sealed class Modal : Panel
{
    public const double EntranceSeconds = 0.16;

    readonly Controller popup;
    KeyboardRule? keyboard;
    Control? focusedBefore;

    internal Modal(Controller popup)
    {
        this.popup = popup;
        KeyboardNavigation.SetTabNavigation(this, KeyboardNavigationMode.Cycle);
        Children.Add(popup);
    }

    internal bool IsOpen => Parent is not null;

    internal void Close()
    {
        (Parent as Panel)?.Children.Remove(this);
        HandBackKeyboard();
    }

    internal void HandBackKeyboard()
    {
        if (focusedBefore is not null) keyboard!.GiveBack(focusedBefore);
        focusedBefore = null;
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        keyboard = this.FindLogicalAncestorOfType<SceneHost>()!.Keyboard;
        focusedBefore = keyboard.Holder;
        keyboard.NoteArrival(isUnasked: popup.PopupLayer == Layer.Deadlines);
        var rise = new TranslateTransform();
        popup.RenderTransform ??= rise;
        Frames.Clock.Run(Frames.Clock.Over(EntranceSeconds, t => (Opacity, rise.Y) = (t, 14 * (1 - t) * (1 - t))), popup.Lifetime);
        // By the end of the frame, a popup that knows better where the keyboard belongs has asked for it itself.
        Frames.Clock.After(Wait.EndOfFrame, () =>
        {
            if (!IsKeyboardFocusWithin) keyboard.Offer(popup);
        }, popup.Lifetime);
    }
}
