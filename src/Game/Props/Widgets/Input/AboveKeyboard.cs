using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>
/// Makes room for the soft keyboard. While the keys are up it has the class "cramped", by which styles rearrange what it holds.
/// A form or a chat needs no styles: see <see cref="FieldTop"/> and <see cref="Shrinks"/>.
/// </summary>
public sealed class AboveKeyboard : Decorator
{
    const double Gap = 8;

    readonly KeyboardController softKeyboard = new();
    double? keysTop;

    public AboveKeyboard()
    {
        LogicalChildren.Add(softKeyboard);
        VisualChildren.Add(softKeyboard);
        softKeyboard.OnKeyboardOpened.Listen(keys => MakeRoom(Theatre.StageSize.Height - keys.Height));
        softKeyboard.OnKeyboardClosed.Listen(() => MakeRoom(null));
        GotFocus += (_, _) => MakeRoom(keysTop);
    }

    /// <summary>It slides up whole, until the field that is typed in lies here on the stage. It then has the class "lifted".</summary>
    public double? FieldTop { get; set; }

    /// <summary>While it is typed in, it fills the room above the keys. Its parent must span the stage.</summary>
    public bool Shrinks { get; set; }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        // A form stays up, so that its button does not run from under the finger.
        if (change.Property == IsKeyboardFocusWithinProperty && Shrinks) MakeRoom(keysTop);
    }

    void MakeRoom(double? top)
    {
        Classes.Set("cramped", (keysTop = top) is not null);
        if (Shrinks) Padding = top is { } edge && IsKeyboardFocusWithin ? new(0, Gap - Bounds.Top, 0, Bounds.Bottom - edge + Gap) : default;
        if (FieldTop is not { } fieldTop) return;
        RenderTransform = null;
        var field = top is null ? null : this.GetVisualDescendants().OfType<TextBox>().FirstOrDefault(box => box.IsFocused);
        if (field?.TranslatePoint(default, this.FindAncestorOfType<SceneHost>()!) is { } corner)
            RenderTransform = new TranslateTransform(0, fieldTop - corner.Y);
        Classes.Set("lifted", RenderTransform is not null);
    }
}
