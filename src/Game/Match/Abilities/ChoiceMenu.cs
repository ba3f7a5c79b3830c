/*
 * Shows options as radio buttons and remembers the picked one until the player confirms. A click
 * on an option only records it; the confirm button then runs its Take, or WithoutPick if there is
 * none, and raises OnDone. Dismissing runs neither, and raises OnCanceled before OnDone.
 */
namespace Hollowmere.Game;

/// <summary>Asks for one of a few things: a potion, a false memory, a move in a duel, a taunt.</summary>
public sealed partial class ChoiceMenu : AbilityMenu
{
    Option? picked;

    public ChoiceMenu(string icon, string question, IEnumerable<Option> options, bool mayDismiss = true)
    {
        InitializeComponent();
        (Emblem.Glyph, Question.Text, DismissButton.IsVisible) = (icon, question, mayDismiss);
        Options.Children.AddRange(options.Select(ButtonFor));
        DismissButton.Click += (_, _) => Dismiss();
        ConfirmButton.Click += (_, _) =>
        {
            (picked?.Take ?? WithoutPick)?.Invoke();
            OnDone.Raise();
        };
    }

    public sealed record Option(string Label, Action Take, bool IsAllowed = true, bool IsPicked = false);

    /// <summary>What confirming does while nothing is picked; without it, something must be.</summary>
    public Action? WithoutPick { get; init => (field, ConfirmButton.IsEnabled) = (value, true); }

    public override void TakeKeyboard() => FocusSoon(Options.Children.FirstOrDefault(option => option.IsEnabled) ?? DismissButton);

    protected override void Start()
    {
        // With every option refused, such as three potions still brewing, the menu opens with the
        // error sound.
        if (!Options.Children.Any(option => option.IsEnabled)) PlaySound(CommonSound.Error);
    }

    protected override bool HandleEscape()
    {
        // A menu that may not be dismissed stays open and reports Escape as unhandled.
        if (DismissButton.IsVisible) Dismiss();
        return DismissButton.IsVisible;
    }

    RadioButton ButtonFor(Option option)
    {
        var ink = Palette.Brush(option.IsAllowed ? "Moonlight" : "LockedInk");
        var label = new RichText { Text = option.Label, Foreground = ink, MaxWidth = 410 };
        var button = new RadioButton { Content = label, IsEnabled = option.IsAllowed, IsChecked = option.IsPicked };
        // Setting IsChecked raises no Click, so an option picked from the start must be recorded
        // here, or confirming would pass it over.
        if (option.IsPicked) (picked, ConfirmButton.IsEnabled) = (option, true);
        button.Click += (_, _) => (picked, ConfirmButton.IsEnabled) = (option, true);
        return button;
    }
}
