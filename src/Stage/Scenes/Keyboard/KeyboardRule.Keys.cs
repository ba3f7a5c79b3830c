using Avalonia.Controls.Primitives;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

// Where a key goes: first past the rule, then to whoever has the keyboard, and what is left to the controllers in front.
sealed partial class KeyboardRule
{
    Control? spacePressedOn;

    /// <summary>The last key was Escape or a shortcut. It has put away what has gone, and an Enter after it is for the line.</summary>
    bool hasPutAway;

    /// <summary>The paper in a popup in which somebody has written since the last Escape.</summary>
    TextBox? writtenInPopup;

    void WatchKeys(TopLevel top)
    {
        top.AddHandler(InputElement.KeyDownEvent, (_, press) => press.Handled = Intercept(press), RoutingStrategies.Tunnel);
        top.AddHandler(InputElement.TextInputEvent, (_, input) => input.Handled = Intercept(input), RoutingStrategies.Tunnel);
        top.AddHandler(InputElement.KeyUpEvent, (_, release) => release.Handled = InterceptRelease(release.Key), RoutingStrategies.Tunnel);
        if (top is WindowBase frame) frame.Deactivated += (_, _) => strokes.Forget();
        top.KeyDown += (_, press) => press.Handled = HandleSpare(press.Key);
    }

    /// <summary>What the player has marked in their own line goes first, but not what the game has marked there "unasked".</summary>
    TextBox? MarkedSheet => Holder is TextBox { SelectedText.Length: > 0 } line && !line.Classes.Contains("unasked") ? null
        : scenes.Front?.GetVisualDescendants().OfType<TextBox>()
            .FirstOrDefault(sheet => sheet is { IsReadOnly: true, IsEffectivelyVisible: true, SelectedText.Length: > 0 });

    bool Intercept(KeyEventArgs press)
    {
        Keep();
        var isShortcut = press is { KeyModifiers: KeyModifiers.Control | KeyModifiers.Shift, Key: >= Key.A and <= Key.Z };
        // A key that is held down repeats only what it writes: it would answer each thing that its first stroke has opened.
        var commands = press.Key switch { Key.Enter => !IsPaper(Holder), Key.Space => Holder is not TextBox, _ => press.Key == Key.Escape };
        if (strokes.IsRepeat(press.Key) && (commands || isShortcut)) return true;
        hasPutAway = isShortcut || press.Key == Key.Escape;
        if (isShortcut)
        {
            var isTaken = scenes.Ask(controller => controller.HandleShortcut(press.Key));
            if (isTaken) NoteDeed();
            return isTaken;
        }
        if (press.Key != Key.Enter) strokes.ForgetEnter();
        switch (press.Key)
        {
            // On its way elsewhere, a key must not lead from the answer of a popup that nobody has seen yet to another.
            case Key.Tab or Key.Left or Key.Right or Key.Up or Key.Down when attention.IsDeaf && scenes.Front is Modal:
                return true;
            case Key.Tab:
                NoteDeed();
                return BringToFront();
            case Key.Escape:
                NoteDeed();
                isSteering = true;
                return attention.IsDeaf || IsForgiven();
            case Key.Enter:
                return InterceptEnter();
            case Key.Space:
                return InterceptSpace();
            case Key.Back or Key.Delete:
            case Key.V when press.KeyModifiers != KeyModifiers.None:
                return IsLostWithItsSentence();
            // A sheet to read can be marked, but a click gives it no keyboard.
            case Key.C when press.KeyModifiers is KeyModifiers.Control or KeyModifiers.Meta && MarkedSheet is { } sheet:
                sheet.Copy();
                return true;
            case Key.Left or Key.Right or Key.Up or Key.Down when press.KeyModifiers == KeyModifiers.None:
                return InterceptArrow(press.Key);
            default:
                return false;
        }
    }

    /// <summary>
    /// A popup would take all that was written with it, so the first Escape after typing counts as a slip of the finger, wherever the
    /// keyboard has gone since. From a button it leads back to the text: the next blank would press that.
    /// </summary>
    bool IsForgiven()
    {
        if (writtenInPopup is not { Text.Length: > 0 } || !MayHave(writtenInPopup) || IsInOpenList(Holder)) return false;
        if (Holder is not TextBox) writtenInPopup.Focus();
        writtenInPopup = null;
        return true;
    }

    bool InterceptSpace()
    {
        var isDropped = IsLostWithItsSentence() || (Holder is not TextBox && !MayPressBySpace(Holder));
        spacePressedOn = isDropped ? null : Holder;
        if (!isDropped && Holder is not TextBox) NoteDeed();
        return isDropped;
    }

    /// <summary>Who goes on with a sentence that has no field loses this stroke too, until they pause.</summary>
    bool IsLostWithItsSentence()
    {
        if (sentence.IsAstray) sentence.GoOnIn(null);
        return sentence.IsAstray;
    }

    bool InterceptArrow(Key arrow)
    {
        // While nobody has the keyboard, the toolkit would begin anywhere, even behind a popup, and not where Tab does.
        var isLedByRule = Holder is null || (arrow is Key.Up or Key.Down && IsPassedByArrows(Holder));
        if (isLedByRule) HandleSpare(arrow);
        return isLedByRule;
    }

    /// <summary>The space bar presses only what the player has steered to and sees marked: mostly it belongs to a sentence.</summary>
    bool MayPressBySpace(Control? button) =>
        attention.TakesSpace && (isSteering || IsInOpenList(button)) && scenes.Presses.Press(button, null);

    /// <summary>A button acts when the space bar is let go, wherever it was pressed.</summary>
    bool InterceptRelease(Key key)
    {
        strokes.Release();
        if (key != Key.Space) return false;
        var isElsewhere = spacePressedOn != Holder;
        spacePressedOn = null;
        return isElsewhere;
    }

    bool InterceptEnter()
    {
        var isAstray = sentence.IsAstray;
        var field = Holder as TextBox;
        var isDropped = isAstray || (field is null ? attention.IsDeaf : IsUnseen(field) || (attention.IsJustBack && !sentence.IsIn(field)));
        sentence.HandleEnter();
        // An Enter too many at the end of a sentence answers no popup, and a sentence begun at once fills no field that has come by itself.
        if (isAstray && (scenes.Front is Modal || (field is not null && !IsWrittenOnIn(field)))) attention.GoDeaf();
        if (isDropped) return true;
        if (field is not null && IsWrittenOnIn(field)) return false;
        NoteDeed();
        isSteering = true;
        if (field is null) return !scenes.Presses.Press(Holder, null);
        // The second half of a double Enter is no answer to what the first has brought about.
        if (strokes.IsSecondEnter()) return true;
        // What a finished line brings is its answer: an Enter too many must not put that away unread.
        attention.ForgetDeed();
        return false;
    }

    bool Intercept(TextInputEventArgs input)
    {
        Keep();
        strokes.ForgetEnter();
        if (Holder is TextBox unasked && IsUnseen(unasked)) sentence.GoOnIn(null);
        if (!sentence.IsAstray && Holder is TextBox { IsReadOnly: false } field)
        {
            sentence.GoOnIn(field);
            if (homes.Contains(field)) papers.Clear();
            if (scenes.Front is Modal && IsPaper(field)) writtenInPopup = field;
            isSteering = false;
            return false;
        }
        if (string.IsNullOrWhiteSpace(input.Text)) return true;
        if (!sentence.IsAstray && Fallback is { IsReadOnly: false } fallback && fallback.Focus())
            fallback.RaiseEvent(new TextInputEventArgs { RoutedEvent = InputElement.TextInputEvent, Text = input.Text });
        else sentence.GoOnIn(null);
        return true;
    }

    /// <summary>
    /// Whether Up and Down lead past the holder, and never reach it. The toolkit would turn a slider or a closed list; and in a list whose
    /// rows cannot be chosen, it would look for one that could have the keyboard, until it has scrolled the holder away.
    /// </summary>
    static bool IsPassedByArrows(Control? holder) => holder is Slider or ComboBox { IsDropDownOpen: false }
        || (holder is not TextBox && holder?.FindAncestorOfType<ItemsControl>() is { } list and not SelectingItemsControl);

    bool IsWrittenOnIn(Control field) => homes.Contains(field) || IsPaper(field);

    /// <summary>A field that has only just come by itself, with its popup or its scene.</summary>
    bool IsUnseen(Control field) => attention.IsDeaf && !IsWrittenOnIn(field) && !sentence.IsIn(field);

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
        // At the end of an open list there is nowhere further to go. Up and Down lead out of a field of one line, unless it is a chat's.
        var isUpright = direction is NavigationDirection.Up or NavigationDirection.Down;
        if (IsInOpenList(Holder) || (Holder is TextBox field && (!isUpright || field.AcceptsReturn || homes.Contains(field)))) return false;
        NoteDeed();
        isSteering = true;
        // Whoever writes may have meant the caret, and the space after it for the field.
        if (Holder is TextBox) attention.NoteArrival(isUnasked: false);
        else attention.HearSpace();
        if (BringToFront()) return true;
        var next = RowOrder.Next(Holder!, direction, GroundOf(Holder!));
        // Only Tab leads to what must be answered now: it may just have come beside a list in which an arrow and an Enter are on their way.
        return next is not null && Within(Layer.Urgent, next) == Within(Layer.Urgent, Holder) && next.Focus(NavigationMethod.Directional);
    }

    /// <summary>
    /// Where the arrows go about. They end at the edges of whatever lies over the rest, since nobody sees what lies under it. Tab leads on.
    /// </summary>
    Control GroundOf(Control holder) => holder.GetVisualAncestors().OfType<Control>().TakeWhile(each => each != scenes.Front)
        .FirstOrDefault(each => Layers.GetOf(each) > Layer.Panels) ?? scenes.Front!;

    /// <summary>Tab and the arrows never wander behind a popup or into a scene that is covered.</summary>
    bool BringToFront()
    {
        var first = FirstStopIn(scenes.Front);
        if (first is null || !(scenes.Front!.IsKeyboardFocusWithin || IsInOpenList(Holder)))
        {
            first?.Focus(NavigationMethod.Tab);
            return true;
        }
        // The wheel may have turned a long list away from the holder, and only the rows in sight exist.
        Holder?.BringIntoView();
        window!.UpdateLayout();
        return false;
    }

    static Control? FirstStopIn(Control? part) => part is null ? null : StopsIn(part).FirstOrDefault();

    /// <summary>Of tabs only the chosen one is a stop, since a tab that gets the keyboard is chosen.</summary>
    internal static IEnumerable<Control> StopsIn(Visual part) => part.GetVisualDescendants().Prepend(part).OfType<Control>()
        .Where(each => each is { Focusable: true, IsTabStop: true, IsEffectivelyEnabled: true, IsEffectivelyVisible: true }
            and not TabItem { IsSelected: false });
}
