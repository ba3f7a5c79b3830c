namespace Hollowmere.Game;

/// <summary>While the soft keyboard types into what it holds, that rises into the room above the keys.</summary>
public sealed class AboveKeyboard : Decorator
{
    const double Gap = 8;

    readonly KeyboardController softKeyboard = new();
    double? keysHeight;

    public AboveKeyboard()
    {
        LogicalChildren.Add(softKeyboard);
        VisualChildren.Add(softKeyboard);
        softKeyboard.OnKeyboardOpened.Listen(keys => MakeRoom(keys.Height));
        softKeyboard.OnKeyboardClosed.Listen(() => MakeRoom(null));
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == IsKeyboardFocusWithinProperty) MakeRoom(keysHeight);
    }

    // Its parent spans the stage.
    void MakeRoom(double? keys)
    {
        var room = Theatre.StageSize.Height - (keysHeight = keys) - Gap;
        Padding = room is { } bottom && IsKeyboardFocusWithin ? new(0, Gap - Bounds.Top, 0, Bounds.Bottom - bottom) : default;
    }
}
