using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>Slides a form up, whole, while the soft keyboard types into it. It then has the class "lifted".</summary>
public sealed class KeyboardLift : Decorator
{
    readonly KeyboardController softKeyboard = new();
    bool isOpen;

    public KeyboardLift()
    {
        LogicalChildren.Add(softKeyboard);
        VisualChildren.Add(softKeyboard);
        softKeyboard.OnKeyboardOpened.Listen(_ => Place(isOpen = true));
        softKeyboard.OnKeyboardClosed.Listen(() => Place(isOpen = false));
        GotFocus += (_, _) => Place(isOpen);
    }

    /// <summary>Where on the stage the field comes to lie: high enough for what stands under it to be seen as well.</summary>
    public double FieldTop { get; set; } = 56;

    void Place(bool overKeys)
    {
        RenderTransform = null;
        var field = overKeys ? this.GetVisualDescendants().OfType<TextBox>().FirstOrDefault(box => box.IsFocused) : null;
        if (field?.TranslatePoint(default, this.FindAncestorOfType<SceneHost>()!) is { } corner)
            RenderTransform = new TranslateTransform(0, FieldTop - corner.Y);
        Classes.Set("lifted", RenderTransform is not null);
    }
}
