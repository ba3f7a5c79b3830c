/*
 * Decides for each key press and typed text whether it is swallowed, passed on or turned into a
 * command. WatchKeys hooks the top level twice: Intercept runs on the way down, and HandleSpare
 * gets the presses that no control handled on the way back up. In both, true means handled. Along
 * the way they keep the sentence up to date, which decides whether typing still belongs to a
 * field.
 */
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

// Where a key goes: first past the rule, then to whoever has the keyboard, and what is left to the controllers in front.
sealed partial class KeyboardRule
{
    /// <summary>
    /// Null after a dropped press, so that its release is swallowed too while any control has the
    /// keyboard.
    /// </summary>
    Control? blankPressedOn;

    void WatchKeys(TopLevel top)
    {
        top.AddHandler(InputElement.KeyDownEvent, (_, press) => press.Handled = Intercept(press), RoutingStrategies.Tunnel);
        top.AddHandler(InputElement.TextInputEvent, (_, input) => input.Handled = Intercept(input), RoutingStrategies.Tunnel);
        // A button acts when the blank is let go, wherever it was pressed.
        top.AddHandler(InputElement.KeyUpEvent,
            (_, release) => release.Handled = release.Key == Key.Space && blankPressedOn != Holder, RoutingStrategies.Tunnel);
        top.KeyDown += (_, press) => press.Handled = HandleSpare(press.Key);
    }

    bool Intercept(KeyEventArgs press)
    {
        Keep();
        // If no controller takes the shortcut, the press goes on to the focused control and the
        // sentence stays open.
        if (press.KeyModifiers == (KeyModifiers.Control | KeyModifiers.Shift) && press.Key is >= Key.A and <= Key.Z)
            return scenes.Ask(controller => controller.HandleShortcut(press.Key)) && Conclude();
        var isDeaf = Now < deafUntil;
        switch (press.Key)
        {
            case Key.Tab:
                // Conclude always returns true, so it only runs first here; a false from
                // BringToFront leaves Tab to the toolkit.
                return Conclude() && BringToFront();
            case Key.Escape:
                return Conclude() && isDeaf;
            case Key.Enter:
                // Read before HandleEnter, which may end the sentence and with it the stray time;
                // read afterwards, this Enter would get through.
                var isAstray = sentence.IsAstray;
                sentence.HandleEnter();
                if (isAstray) return true;
                var isForTheField = Holder is TextBox field
                    && !(scenes.Front is Modal { IsKeyboardFocusWithin: false } && IsIdleHome(field));
                if (!isForTheField && isDeaf) return true;
                pressedAt = Now;
                if (isForTheField || Holder is not TextBox) return false;
                // The focused field is passed over: the controllers get Enter directly, and true
                // keeps it from the field.
                HandleSpare(Key.Enter);
                return true;
            case Key.Space:
                // Each blank renews the two-second pause, so a stray sentence stays astray while
                // typing goes on.
                if (sentence.IsAstray) sentence.GoOnIn(null);
                var isDropped = sentence.IsAstray || (isDeaf && Holder is not TextBox);
                blankPressedOn = isDropped ? null : Holder;
                if (Holder is not TextBox) pressedAt = Now;
                return isDropped;
            case Key.Back or Key.Delete:
                return sentence.IsAstray;
            default:
                return false;
        }
    }

    bool Intercept(TextInputEventArgs input)
    {
        Keep();
        if (!sentence.IsAstray && Holder is TextBox { IsReadOnly: false } field)
        {
            sentence.GoOnIn(field);
            if (homes.Contains(field)) papers.Clear();
            isSteering = false;
            return false;
        }
        if (string.IsNullOrWhiteSpace(input.Text)) return true;
        // The text is raised again only if the fallback takes the focus; otherwise the sentence
        // goes astray. The first event is swallowed either way, so no letter is typed twice.
        if (!sentence.IsAstray && Fallback is { IsReadOnly: false } fallback && fallback.Focus())
            fallback.RaiseEvent(new TextInputEventArgs { RoutedEvent = InputElement.TextInputEvent, Text = input.Text });
        else sentence.GoOnIn(null);
        return true;
    }

    bool Conclude()
    {
        sentence.End();
        pressedAt = Now;
        return true;
    }

    bool HandleSpare(Key key) => key switch
    {
        Key.Enter => scenes.Ask(controller => controller.HandleEnter()),
        Key.Escape => scenes.Ask(controller => controller.HandleEscape())
            || scenes.Ask(controller => controller.HandleEscapeWithNothingOpen()),
        Key.Left => Steer(NavigationDirection.Left),
        Key.Right => Steer(NavigationDirection.Right),
        Key.Up => Steer(NavigationDirection.Up),
        Key.Down => Steer(NavigationDirection.Down),
        _ => false,
    };

    bool Steer(NavigationDirection direction)
    {
        // Arrows in a text box are left alone. Elsewhere the focus is first brought to the front
        // scene, and only if it was already there does it move in the direction.
        if (Holder is TextBox) return false;
        isSteering = Conclude();
        return BringToFront() || (window!.FocusManager.FindNextElement(direction, new() { SearchRoot = scenes.Front }) is { } next
            && next.Focus(NavigationMethod.Directional));
    }

    /// <summary>Tab and the arrows never wander behind a popup or into a scene that is covered.</summary>
    bool BringToFront()
    {
        var first = scenes.Front?.GetVisualDescendants().OfType<InputElement>()
            .FirstOrDefault(each => each is { Focusable: true, IsTabStop: true, IsEffectivelyEnabled: true, IsEffectivelyVisible: true });
        // False means that the focus may move on from where it is. With nothing to focus the
        // result is still true, which swallows the key.
        if (first is not null && (scenes.Front!.IsKeyboardFocusWithin || IsInOpenList(Holder))) return false;
        first?.Focus(NavigationMethod.Tab);
        return true;
    }
}
