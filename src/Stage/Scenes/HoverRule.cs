namespace Hollowmere.Stage;

/// <summary>
/// What leaves the stage under the pointer is no longer pointed at. The toolkit tells it so from its innermost part outwards; but a
/// button's words leave the button as it leaves the stage, and so it never heard, and was still lit when its view came back.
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
