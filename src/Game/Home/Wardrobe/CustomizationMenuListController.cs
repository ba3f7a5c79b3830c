namespace Hollowmere.Game;

/// <summary>The chest of drawers. A click pulls one out and shows what is worn; a click on that one asks to change it.</summary>
public sealed class CustomizationMenuListController : UIController
{
    const double TransitionSeconds = 0.4, DrawerHeight = 65.5;

    readonly List<CustomizationMenuButtonController> buttons = [];
    CustomizationMenuButtonController? current;
    Routine? transition;

    public CustomizationMenuListController()
    {
        var stack = new StackPanel { [KeyboardNavigation.TabNavigationProperty] = KeyboardNavigationMode.Once };
        foreach (var type in ItemKind.All.Where(kind => kind.Choice is not null).Select(kind => kind.Type))
        {
            var button = new CustomizationMenuButtonController(type) { Height = DrawerHeight };
            button.Front.Click += (_, _) => HandleButtonClick(button);
            buttons.Add(button);
        }
        stack.Children.AddRange(buttons);
        (Content, ClipToBounds) = (stack, false);
    }

    public Signal<ItemType> OnSelect { get; } = new();

    /// <summary>
    /// Pulls out the drawer of this kind at once. The others are shut and show nothing, so no death is left that belongs to an earlier
    /// character.
    /// </summary>
    public void OnCustomizationItemSelected(ItemType type)
    {
        current = buttons.Find(button => button.Type == type) ?? current;
        Refresh();
    }

    public void Refresh()
    {
        EndTransition();
        foreach (var button in buttons)
        {
            button.Height = DrawerHeight * (button == current ? 2 : 1);
            button.SetButtonSizeFast(button == current);
        }
    }

    // The drawers begin later than their chest.
    protected override void Start() => After(Wait.EndOfFrame, Refresh);

    void HandleButtonClick(CustomizationMenuButtonController button)
    {
        if (transition is not null && button != current) return;
        PlaySound(ButtonClicks.Sound);
        if (button != current) transition = Run(SwitchTo(button));
        else if (button.IsExpanded) OnSelect.Raise(button.Type);
    }

    IEnumerable<Wait> SwitchTo(CustomizationMenuButtonController next)
    {
        var previous = current;
        current = next;
        previous?.Animate(expand: false);
        next.Animate(expand: true);
        yield return Wait.For(Clock.Over(TransitionSeconds, Resize));
        transition = null;

        void Resize(double t)
        {
            next.Height = DrawerHeight * (1 + t);
            previous?.Height = DrawerHeight * (2 - t);
        }
    }

    void EndTransition()
    {
        transition?.Stop();
        transition = null;
    }
}
