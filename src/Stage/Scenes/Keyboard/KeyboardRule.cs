using Avalonia.LogicalTree;
using Avalonia.VisualTree;

namespace Hollowmere.Stage;

/// <summary>
/// Who has the keyboard, decided once for all scenes. Only what is in front can have it. A field keeps it until the player leaves it or it
/// goes; a button gets it by Tab or an arrow, never by a click; and whenever nobody has it, it is in the paper last written in, or else at
/// the scene's home, its chat.
/// </summary>
sealed partial class KeyboardRule(SceneHost scenes)
{
    readonly Sentence sentence = new();
    readonly Attention attention = new();
    readonly Strokes strokes = new();
    readonly List<TextBox> homes = [], papers = [];
    TopLevel? window;

    /// <summary>The pointer has been pressed or released in this frame.</summary>
    bool isPointing;

    /// <summary>The player goes about by keys, with Tab, the arrows, Enter or Escape, and has not typed or clicked since.</summary>
    bool isSteering;

    public Control? Holder => window?.FocusManager.GetFocusedElement() is Control control and not TopLevel ? control : null;

    TextBox? Fallback => papers.FindLast(MayHave) ?? homes.FindLast(MayHave);

    public void Watch(TopLevel top)
    {
        window = top;
        Frames.Clock.OnLayout.Listen(Keep);
        top.AddHandler(InputElement.PointerPressedEvent, (_, press) => HandlePress(press.Source as Visual), RoutingStrategies.Tunnel);
        top.AddHandler(InputElement.PointerReleasedEvent, (_, _) => HandlePointer(), RoutingStrategies.Tunnel);
        top.AddHandler(InputElement.GettingFocusEvent, (_, change) => HandleGettingFocus(change));
        top.AddHandler(InputElement.GotFocusEvent, (_, change) => HandleGotFocus(change), handledEventsToo: true);
        WatchKeys(top);
    }

    public void AddHome(TextBox field, CancellationToken lifetime)
    {
        homes.Add(field);
        lifetime.Register(() => homes.Remove(field));
    }

    /// <summary>
    /// Something has opened and would like the keyboard. A button never gets it from somebody who writes; and a panel stands for the first
    /// thing in it, but only for those who play by keys.
    /// </summary>
    public void Offer(Control panelOrControl)
    {
        Keep();
        var control = panelOrControl.Focusable ? panelOrControl : isSteering ? FirstStopIn(panelOrControl) : null;
        if (control is null || !MayHave(control)) return;
        if (control is not TextBox)
        {
            if (Holder is TextBox writing && !(isSteering && IsIdleHome(writing))) return;
            // The space bar must not settle what is urgent for somebody who plays by pointer.
            if (!isSteering && Within(Layer.Urgent, control) is not null) return;
            NoteArrival();
        }
        control.Focus(isSteering && control is not TextBox ? NavigationMethod.Directional : NavigationMethod.Unspecified);
    }

    /// <summary>Something has appeared that keys would answer.</summary>
    public void NoteArrival(bool isUnasked = false) => attention.NoteArrival(isUnasked);

    /// <summary>A popup has closed: whoever had the keyboard before goes on, unless the player has begun to write elsewhere.</summary>
    public void GiveBack(Control former)
    {
        if (MayHave(former) && (Holder is not TextBox writing || !MayHave(writing) || (isSteering && IsIdleHome(writing))))
            former.Focus(isSteering && former is not TextBox ? NavigationMethod.Directional : NavigationMethod.Unspecified);
    }

    void Keep()
    {
        isPointing = false;
        papers.RemoveAll(paper => !IsUsable(paper));
        // The toolkit has one keyboard for all windows, and the rule holds only in this one.
        if (TopLevel.GetTopLevel(Holder) is { } where && where != window) return;
        if (Holder is { } holder && !MayHave(holder)) window!.FocusManager.Focus(null);
        if (Holder is null && Fallback?.Focus() == true && isSteering && !hasPutAway) attention.NoteReturn();
        sentence.Follow(Holder is TextBox { IsReadOnly: false } ? Holder : papers.FindLast(MayHave), scenes.Front is Modal);
    }

    /// <summary>What lies behind a popup waits: neither a letter nor Enter gets to it.</summary>
    bool MayHave(Control control) =>
        IsUsable(control) && scenes.Front is { } front && (front == control || front.IsLogicalAncestorOf(control));

    static bool IsUsable(Control control) =>
        control is { IsEffectivelyVisible: true, IsEffectivelyEnabled: true } && control.IsAttachedToVisualTree();

    static Control? Within(Layer layer, Visual? part) =>
        part?.GetSelfAndVisualAncestors().OfType<Control>().FirstOrDefault(each => Layers.GetOf(each) == layer);

    static bool IsPaper(object? element) => element is TextBox { AcceptsReturn: true, IsReadOnly: false };

    bool IsIdleHome(TextBox field) => homes.Contains(field) && string.IsNullOrEmpty(field.Text);

    static bool IsInOpenList(object? element) =>
        (element as ILogical)?.FindLogicalAncestorOfType<ComboBox>(includeSelf: true) is { IsDropDownOpen: true };

    void HandlePointer()
    {
        isPointing = true;
        isSteering = false;
        NoteDeed();
    }

    /// <summary>A click, or a key that does not write: the sentence is interrupted, and what opens at once was asked for.</summary>
    void NoteDeed()
    {
        sentence.Interrupt();
        attention.NoteDeed();
    }

    void HandlePress(Visual? pressed)
    {
        HandlePointer();
        if (Holder is TextBox field && pressed is not null && field.IsVisualAncestorOf(pressed)) attention.HearKeys();
        if (Holder is not (null or TextBox) && !IsInOpenList(Holder)) window!.FocusManager.Focus(null);
        if (Holder is TextBox) PageOf(pressed)?.Focus();
    }

    /// <summary>
    /// Who comes to a paper, if only to its edge or from behind, means to write there: they begin at its text, or at what is ticked on it.
    /// </summary>
    Control? PageOf(object? part) => Within(Layer.Papers, part as Visual) is { IsKeyboardFocusWithin: false } paper
        ? StopsIn(paper).FirstOrDefault(stop => MayHave(stop) && (IsPaper(stop) || stop is RadioButton { IsChecked: true })) : null;

    void HandleGettingFocus(FocusChangingEventArgs change)
    {
        var isClicked = isPointing || change.NavigationMethod == NavigationMethod.Pointer;
        if (isClicked && change.NewFocusedElement is not (null or TextBox { IsReadOnly: false }) && !IsInOpenList(change.NewFocusedElement))
            change.TryCancel();
        if (change.NavigationMethod == NavigationMethod.Tab && PageOf(change.NewFocusedElement) is { } page)
            change.TrySetNewFocusedElement(page);
    }

    void HandleGotFocus(FocusChangedEventArgs change)
    {
        // The toolkit takes what lies under a tab for one of the tabs: from the first thing there, Shift+Tab would lead to itself.
        if ((change.Source as ILogical)?.FindLogicalAncestorOfType<TabControl>() is { } tabs)
            KeyboardNavigation.SetTabOnceActiveElement(tabs, tabs.ContainerFromIndex(tabs.SelectedIndex));
        var isByHand = change.NavigationMethod is NavigationMethod.Tab or NavigationMethod.Pointer;
        if (isByHand)
        {
            sentence.End();
            attention.HearKeys();
            attention.HearSpace();
            isSteering = change.NavigationMethod == NavigationMethod.Tab;
            // The Tab may have been a slip in the middle of a text, and the space or the Enter after it meant for that.
            if (isSteering && scenes.Front is not Modal
                && change.OldFocusedElement is TextBox text && IsWrittenOnIn(text) && !IsIdleHome(text))
                attention.GoDeaf();
        }
        if (change.Source is not TextBox { IsReadOnly: false } field) return;
        strokes.ForgetEnter();
        // Who goes to the chat has left the papers; but Tab may only be passing through it.
        if (homes.Contains(field) && change.NavigationMethod != NavigationMethod.Tab) papers.Clear();
        else if (field.AcceptsReturn)
        {
            papers.Remove(field);
            papers.Add(field);
        }
    }
}
