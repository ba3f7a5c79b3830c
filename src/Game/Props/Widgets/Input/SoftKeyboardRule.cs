using Avalonia.Controls.Presenters;
using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>
/// The soft keyboard never covers what is typed: if need be, the whole stage slides up until the line with the caret is in sight.
/// No screen has to care. One that can use the little room better rearranges itself, with <see cref="AboveKeyboard"/>.
/// </summary>
public sealed class SoftKeyboardRule(Theatre theatre) : Listener
{
    /// <summary>Where a field comes to lie: between what it asks for, above it, and the button that answers, below.</summary>
    public static readonly AttachedProperty<double> FieldTopProperty =
        AvaloniaProperty.RegisterAttached<SoftKeyboardRule, Control, double>("FieldTop", 80, inherits: true);

    readonly TranslateTransform lift = new();

    public static void SetFieldTop(Control form, double top) => form.SetValue(FieldTopProperty, top);

    protected override void Start()
    {
        theatre.Scenes.RenderTransform = lift;
        Listen(Clock.OnLayout, () => lift.Y = KeyboardController.TopOfTheKeys(theatre) is { } keys ? PlaceAbove(keys) : 0);
    }

    double PlaceAbove(double keys)
    {
        if (TopLevel.GetTopLevel(theatre)?.FocusManager.GetFocusedElement() is not TextBox field) return 0;
        var line = field.AcceptsReturn && field.FindDescendantOfType<TextPresenter>() is { } page
            ? page.TextLayout.HitTestTextPosition(field.CaretIndex).TransformToAABB(page.TransformToVisual(field) ?? Matrix.Identity)
            : new(field.Bounds.Size);
        if (field.TransformToVisual(theatre.Scenes) is not { } toStage) return 0;
        line = line.TransformToAABB(toStage);
        // The stage stays where it is while it can, so that no button runs from under the finger.
        return IsSeenAt(0) ? 0 : IsSeenAt(lift.Y) ? lift.Y : field.GetValue(FieldTopProperty) - line.Top;

        bool IsSeenAt(double shift) => line.Top + shift >= 0 && line.Bottom + shift <= keys;
    }
}
