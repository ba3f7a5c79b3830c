namespace Hollowmere.Stage;

/// <summary>
/// What leaves the stage under the pointer is no longer pointed at. The toolkit does not tell it so, and a button would still be lit
/// when its view comes back.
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
