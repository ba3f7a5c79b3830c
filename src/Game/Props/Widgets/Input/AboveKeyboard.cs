namespace Hollowmere.Game;

/// <summary>
/// Makes the most of the little room above the soft keyboard. While the keys are up it has the class "cramped", by which styles rearrange
/// what it holds; a chat needs no styles, but <see cref="Shrinks"/>. Without it, too, no field is covered: <see cref="SoftKeyboardRule"/>.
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
    }

    /// <summary>While it is typed in, it fills the room above the keys. Its parent must span the stage.</summary>
    public bool Shrinks { get; set; }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == IsKeyboardFocusWithinProperty && Shrinks) MakeRoom(keysTop);
    }

    void MakeRoom(double? top)
    {
        keysTop = top;
        Classes.Set("cramped", top is not null);
        if (Shrinks) Padding = top is { } edge && IsKeyboardFocusWithin ? new(0, Gap - Bounds.Top, 0, Bounds.Bottom - edge + Gap) : default;
    }
}
