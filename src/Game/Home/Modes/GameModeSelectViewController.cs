/*
 * Lets the player choose a mode and sends the request to play it alone, to queue for it or to open
 * a party. InitializePage sets everything that depends on the brand and fills the list; the list
 * then raises OnSelectionChanged, which leads to ShowSelection, the card and the buttons. Both
 * kinds of request go through the one ServerRequest, joining, whose pending state disables both
 * buttons until a refusal or a new selection settles it. A change of brand runs as a routine that
 * sets the brand while a cloth hides the page.
 */
using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>The player picks a brand and a mode here, and asks for its lobby or its queue. It is drawn as a playhouse.</summary>
public sealed partial class GameModeSelectViewController : HomeViewController
{
    public const int LOBBY_REJOIN_COOLDOWN = 15;

    /// <summary>
    /// Character ids for the seven puppets of each brand, in order of appearance after the player's
    /// own.
    /// </summary>
    static readonly int[] ClassicTroupe = [1, 10, 5, 7, 3, 8, 0], VethraTroupe = [11, 9, 6, 0, 4, 2, 7];

    /// <summary>
    /// Shared by solo play and parties, so that one request cannot be sent while the other is still
    /// pending.
    /// </summary>
    readonly ServerRequest joining;
    Routine? entrance, wiping;

    public GameModeSelectViewController()
    {
        InitializeComponent();
        joining = new(this, SetButtons);
        GameTypeList.OnSelectionChanged.Listen(ShowSelection);
        PlayModeButton.Click += (_, _) => HandleClickPlay();
        CreatePartyButton.Click += (_, _) => HandleClickCreateParty();
        BrandButton.Click += (_, _) =>
        {
            // If the last change is still under way, its end would take away the new cloth.
            wiping?.Stop();
            wiping = Run(ToggleBrand());
        };
        RulesButton.Click += (_, _) => Scene.PopupController.ShowGameRulesPopup();
    }

    public GameType? SelectedType => GameTypeList.SelectedType;
    public GameMode? SelectedMode => GameTypeList.SelectedMode;

    static IUserService User => Services.UserService;

    static bool IsVethra => User.CurrentBrand == PermissionLevel.Vethra;

    static IBrush VethraViolet => Palette.Brush("Nightshade");

    protected override void Start()
    {
        Listen(User.OnBrandChanged, _ => InitializePage());
        Listen(User.OnActiveGameModesChanged, InitializePage);
        Listen(Services.GameRulesService.OnLoaded, InitializePage);
        // Whoever gets a game leaves this view. These are the refusals.
        Listen(Services.LobbyService.OnRankedTimeoutDuration, _ => joining.Settle());
        Listen(Services.FriendService.OnUserRejoinedLobbyTooQuickly, joining.Settle);
        Listen(User.OnGeneralNotification, _ => joining.Settle());
        PreloadSounds("Sound/Common/FireSwitch");
        // Each showing begins with the cloth away, even if an earlier change of brand was cut
        // short before its last step.
        Wipe.IsVisible = false;
        InitializePage();
        Run(SpinArrows(SpinningImageRect));
    }

    /// <summary>
    /// With a mode that is locked or a request that is pending, Enter is left unhandled. With no
    /// mode at all it goes on, so that HandleClickPlay can tell the player to choose one.
    /// </summary>
    protected override bool HandleEnter()
    {
        if (SelectedMode is not null && !PlayModeButton.IsEnabled) return false;
        PlaySound(ButtonClicks.Sound);
        HandleClickPlay();
        return true;
    }

    void InitializePage()
    {
        Heading.Title = l10n(IsVethra ? "GUI_LIST_VETHRA_HEADER" : "GUI_LIST_CLASSIC_HEADER");
        SwitchLabel.Text = l10n(IsVethra ? "GUI_SWITCH_TO_CLASSIC" : "GUI_SWITCH_TO_VETHRA");
        SwitchHint.Text = l10n(IsVethra ? "GUI_SWITCH_TO_CLASSIC_HINT" : "GUI_SWITCH_TO_VETHRA_HINT");
        Heading.Fill = IsVethra ? VethraViolet : Palette.Brush("PrimaryTint");
        BrandButton.Background = IsVethra ? Palette.Brush("River") : VethraViolet;
        MarshLight.IsVisible = IsVethra;
        // Two entrances at once would dress the same puppets in turn, so the older one stops
        // first.
        entrance?.Stop();
        entrance = Run(BringOnTheTroupe());
        TintController.UpdateTintColors(PermissionLevel.Unspecified, this);
        // Filling the list also selects a type, and the event from that brings the card and the
        // buttons up to date.
        GameTypeList.Fill(User.CurrentBrand);
    }

    /// <summary>Shows one puppet in each frame, the player's first: all seven in one frame would be felt as a jerk.</summary>
    IEnumerable<Wait> BringOnTheTroupe()
    {
        var own = User.Selections.character;
        // The player's character is moved to the front, not repeated: with 5 in the classic troupe
        // the cast is 5, 1, 10, 7, 3, 8, 0. With 2, which is not in it, the cast has eight ids,
        // and Zip drops the last for want of a puppet.
        var cast = (IsVethra ? VethraTroupe : ClassicTroupe).Where(id => id != own).Prepend(own);
        // Reversed, so the last child of Troupe gets the player's character.
        foreach (var (puppet, id) in Troupe.Children.Cast<Puppet>().Reverse().Zip(cast))
        {
            yield return Wait.Frame;
            puppet.ShowCharacter(id);
        }
    }

    void ShowSelection()
    {
        Card.Show(SelectedType, SelectedMode);
        // A request for the former selection no longer holds the buttons back. This comes before
        // SetButtons, which reads IsPending.
        joining.Settle();
        SetButtons();
        // Focus goes to the play button if it can be used, or to the list if no mode is chosen. On
        // a locked mode it stays where it is.
        if (PlayModeButton.IsEnabled) FocusSoon(PlayModeButton);
        else if (SelectedMode is null && GameTypeList.FirstRow is { } row) FocusSoon(row);
    }

    void SetButtons()
    {
        PlayModeButton.IsEnabled = SelectedMode is { } mode && !GameModeCard.IsLocked(mode) && !joining.IsPending;
        PlayModeButton.Content = l10n(SelectedMode?.IsRanked == true ? "GUI_JOIN_QUEUE" : "GUI_PLAY_SOLO");
        // Ranked modes offer no party. With no mode selected the button is visible but disabled.
        CreatePartyButton.IsVisible = SelectedMode?.IsRanked != true;
        CreatePartyButton.IsEnabled = SelectedMode is not null && !joining.IsPending;
    }

    void HandleClickCreateParty()
    {
        if (SelectedMode is not { } mode) return;
        Services.NetworkService.VerifySocketConnection();
        Logger.Log($"User clicked Create Party! Selected - brand({User.CurrentBrand})"
            + $" gametype({SelectedType?.Name}) gamemode({mode.Name})");
        // CreateParty takes no mode as an argument, so the mode is stored before the request is
        // sent.
        Services.FriendService.GameMode = mode;
        joining.Send(Services.FriendService.CreateParty);
    }

    void HandleClickPlay()
    {
        Logger.Log("User clicked Play Solo!");
        if (SelectedMode is not { } mode)
        {
            Scene.PopupController.ShowGeneralDialog("GUI_INVALID_SELECTION_SHORT", l10n("GUI_SELECT_GAME_MODE"), IconType.ERROR);
            return;
        }
        // Negative if the machine's clock was set back.
        var secondsSinceLeaving = (Clock.Now - Root.LeftLobbyDateTime).TotalSeconds;
        // Only the mode that was just left has to wait, and both ends count: 15.0 seconds is
        // refused, 15.1 is let through. A negative span is let through too, or a clock set back
        // could block the player for long.
        if (mode.Id == Root.CurrentLobbyGameModeId && secondsSinceLeaving is >= 0 and <= LOBBY_REJOIN_COOLDOWN)
        {
            this.Tell(l10n("GUI_TARNATION"), l10n("GUI_LOBBY_MUST_WAIT"), IconType.WARNING);
            return;
        }
        Services.NetworkService.VerifySocketConnection();
        Services.FriendService.GameMode = mode;
        joining.Send(() => Services.LobbyService.JoinGame(mode.Id));
    }

    public static IEnumerable<Wait> SpinArrows(Control arrows)
    {
        var turn = new RotateTransform();
        arrows.RenderTransform = turn;
        while (true)
        {
            yield return Wait.Seconds(2);
            // One full turn in a second, after a rest of two. It ends at 360 degrees, which looks
            // like 0, so the next turn starts without a jump.
            yield return Wait.For(Clock.Over(1, t => turn.Angle = 360 * t));
        }
    }

    /// <summary>A coloured cloth covers the view while the brand changes behind it.</summary>
    IEnumerable<Wait> ToggleBrand()
    {
        // Just out of sight over the stage, with 40 to spare: a stage 720 high gives -760.
        var above = new Point(0, -Theatre.StageSize.Height - 40);
        PlaySound("Sound/Common/FireSwitch");
        (Wipe.IsVisible, Wipe.Background) = (true, IsVethra ? Palette.Brush("Oxblood") : VethraViolet);
        Wipe.SlideTo(default, 0.4, from: above);
        yield return Wait.Seconds(0.4);
        // Set only once the cloth is down, because the brand's listeners rebuild the page at this
        // point. The cloth already has the colour of the brand to come.
        User.CurrentBrand = IsVethra ? PermissionLevel.Classic : PermissionLevel.Vethra;
        yield return Wait.Seconds(0.15);
        yield return Wait.For(Wipe.SlideTo(above, 0.45));
        Wipe.IsVisible = false;
    }
}
