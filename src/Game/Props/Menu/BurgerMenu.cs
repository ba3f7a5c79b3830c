namespace Hollowmere.Game;

/// <summary>
/// The round button that opens the menu, and all that a scene knows of it: it listens to what the player chooses there,
/// and hangs in what only it can make.
/// </summary>
public sealed partial class BurgerMenu : UIController
{
    BurgerMenuController? menu;

    public BurgerMenu()
    {
        InitializeComponent();
        MenuButton.Click += (_, _) => Toggle();
    }

    public Signal OnLeaveGame { get; } = new();
    public Signal OnLeaveParty { get; } = new();
    public Signal OnLeaveLobby { get; } = new();
    public Signal OnRequestShowLeavingOverlay { get; } = new();
    public Signal OnRequestShowRoleLibrary { get; } = new();
    public Signal OnRequestShowFriends { get; } = new();
    public Signal OnRequestShowNotifications { get; } = new();

    /// <summary>Makes the popup behind the player's portrait. Without it the portrait cannot be pressed.</summary>
    public Func<Controller>? ProfilePopup { get; set; }

    /// <summary>Makes what lies in the drawer "Your rank", each time that it opens.</summary>
    public Func<Control>? RankedProfile { get; set; }

    public void RequestToggleBurgerMenu()
    {
        PlaySound(ButtonClicks.Sound);
        Toggle();
    }

    public void Shut() => menu?.SlideOut();

    protected override bool HandleEscapeWithNothingOpen()
    {
        if (!IsMobilePlatform) RequestToggleBurgerMenu();
        return !IsMobilePlatform;
    }

    void Toggle()
    {
        if (menu is { IsOpen: true }) Shut();
        else
        {
            menu?.Close();
            menu = ShowPopup(IsMobilePlatform ? new BurgerMenuController(this) : new BigBurgerMenuController(this));
            menu.OnClosed.Listen(() => menu = null);
        }
    }
}
