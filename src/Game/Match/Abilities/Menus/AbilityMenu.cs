using Avalonia.Controls.Primitives;
using Avalonia.Controls.Templates;
using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>
/// The card on which a question of the night slides in, with its choices, a cross and a button to confirm.
/// It is no popup: chat and townsfolk stay within reach while it is open, and words go to the chat unless the menu has a field for them.
/// </summary>
public partial class AbilityMenu : MatchPanel
{
    bool isFilling, isPickedByHand;

    /// <param name="columns">How many choices stand side by side.</param>
    protected AbilityMenu(string? emblem, int columns)
    {
        InitializeComponent();
        (Emblem.Glyph, ConfirmButton.Content) = (emblem, l10n("GUI_HUD_SO_BE_IT"));
        Choices.ItemsPanel = new FuncTemplate<Panel?>(() => columns == 1 ? new StackPanel() : new UniformGrid { Columns = columns });
        Choices.Classes.Set("cards", columns > 2);
        CloseButton.Click += (_, _) => Answer(HandleClose);
        ConfirmButton.Click += (_, _) => Answer(HandleConfirm);
        Choices.AddHandler(KeyDownEvent, (_, press) => press.Handled = Steer(press.Key), RoutingStrategies.Tunnel);
        Choices.SelectionChanged += (_, _) =>
        {
            if (isFilling) return;
            isPickedByHand = true;
            PlaySound(PickSound);
            HandlePicked();
        };
        // A tap on the choice that is picked already changes nothing, but shows that the player means it.
        Choices.Tapped += (_, tap) =>
            isPickedByHand |= (tap.Source as Visual)?.FindAncestorOfType<ListBoxItem>(includeSelf: true) is not null;
    }

    public bool IsShown => Drawer.IsShown;

    protected static Player Me => Match.Me!;

    /// <summary>What the picked choice stands for.</summary>
    protected object? Picked => (Choices.SelectedItem as ListBoxItem)?.Tag;

    protected virtual string PickSound => ButtonClicks.Sound;

    IEnumerable<ListBoxItem> OpenChoices => Choices.Items.OfType<ListBoxItem>().Where(item => item.IsEnabled);

    public virtual void Show()
    {
        if (IsShown) return;
        Drawer.Show();
        IsHitTestVisible = true;
        OnChanged.Raise();
    }

    public void Hide()
    {
        if (!IsShown) return;
        Drawer.Hide();
        IsHitTestVisible = false;
        OnChanged.Raise();
    }

    protected virtual void HandlePicked() { }

    protected virtual void HandleConfirm() { }

    protected virtual void HandleClose() { }

    /// <summary>Takes the place of all choices. Nothing is picked unless one of them stands for <paramref name="picked"/>.</summary>
    protected void Offer<T>(IEnumerable<T> choices, Func<T, Control> draw, object? picked = null)
    {
        (isFilling, isPickedByHand) = (true, false);
        Choices.Items.Clear();
        foreach (var choice in choices)
        {
            var face = draw(choice);
            Choices.Items.Add(new ListBoxItem { Tag = choice, Content = face, IsEnabled = face.IsEnabled });
        }
        Choices.SelectedItem = OpenChoices.FirstOrDefault(item => item.Tag!.Equals(picked));
        isFilling = false;
    }

    /// <summary>
    /// Gives the keyboard to the choices. This is only for a menu that the player has asked for: whoever plays by keyboard goes on in it.
    /// </summary>
    protected void FocusChoices() => FocusSoon(Choices.SelectedItem as Control ?? OpenChoices.FirstOrDefault() ?? (Control)CloseButton);

    /// <summary>Shuts the menu and acts on the player's answer. A menu that is sliding out already takes no second one.</summary>
    protected void Answer(Action handle)
    {
        if (!IsShown) return;
        Hide();
        handle();
    }

    protected override bool HandleEscape()
    {
        if (!IsShown || !CloseButton.IsVisible) return false;
        Answer(HandleClose);
        return true;
    }

    /// <summary>
    /// Enter confirms the choice, even from an empty line of the chat, but only if the player has picked it: what nobody has picked, nobody
    /// has meant.
    /// </summary>
    protected override bool HandleEnter()
    {
        if (!IsShown || !isPickedByHand || !ConfirmButton.IsEffectivelyEnabled || !ConfirmButton.IsEffectivelyVisible) return false;
        Answer(HandleConfirm);
        return true;
    }

    /// <summary>
    /// The arrows move the pick; in a single row of cards, Up and Down do too. Enter takes the choice that has the keyboard, and confirms.
    /// </summary>
    bool Steer(Key key)
    {
        var open = OpenChoices.ToList();
        var at = open.FindIndex(item => item.IsKeyboardFocusWithin);
        if (at < 0 || key is not (Key.Enter or Key.Left or Key.Right or Key.Up or Key.Down)) return false;
        var here = open[at];
        var step = key switch { Key.Enter => 0, Key.Left or Key.Up => -1, _ => 1 };
        var next = key is Key.Up or Key.Down && open.Exists(item => item.Bounds.Top != here.Bounds.Top)
            ? open.Where(item => Math.Sign(item.Bounds.Top - here.Bounds.Top) == step)
                .MinBy(item => (Math.Abs(item.Bounds.Top - here.Bounds.Top), Math.Abs(item.Bounds.Left - here.Bounds.Left))) ?? here
            : open[Math.Clamp(at + step, 0, open.Count - 1)];
        Choices.SelectedItem = next;
        if (key != Key.Enter) next.Focus(NavigationMethod.Directional);
        else if (ConfirmButton.IsEnabled) Answer(HandleConfirm);
        return true;
    }
}
