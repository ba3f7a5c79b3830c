namespace Hollowmere.Stage;

/// <summary>
/// Tells a control that leaves the stage that the pointer is no longer over it. The toolkit does so only by way of the innermost part: a
/// button's words leave the button as it leaves the stage, so it never heard, and was still lit when its view came back.
/// </summary>
static class HoverRule
{
    internal static void Install() => Control.UnloadedEvent.AddClassHandler<Control>((control, _) =>
    {
        if (!control.IsPointerOver) return;
        control.RaiseEvent(
            new PointerEventArgs(InputElement.PointerExitedEvent, control, null!, null, default, 0, new(), KeyModifiers.None));
    });
}
