using static Hollowmere.Game.DialogDetails;

namespace Hollowmere.Game;

/// <summary>Inside the playhouse: the player picks a brand and a mode, and asks for its lobby or its queue.</summary>
public sealed partial class GameModeSelectViewController : HomeViewController
{
    public const int LOBBY_REJOIN_COOLDOWN = 15, SecondsForAnAnswer = 10;

    static readonly int[] ClassicTroupe = [1, 10, 5, 7, 3, 8, 0], VethraTroupe = [11, 9, 6, 0, 4, 2, 7];

    readonly HomeScenePopupController popups;
    Routine? joining;

    public GameModeSelectViewController(HomeScenePopupController popups)
    {
        InitializeComponent();
        this.popups = popups;
        GameTypeList.OnSelectionChanged.Listen(ShowSelection);
        PlayModeButton.Click += (_, _) => HandleClickPlay();
        CreatePartyButton.Click += (_, _) => HandleClickCreateParty();
        BrandButton.Click += (_, _) => Run(ToggleBrand());
        RulesButton.Click += (_, _) => popups.ShowGameRulesPopup();
    }

    public GameType? SelectedType => GameTypeList.SelectedType;
    public GameMode? SelectedMode => GameTypeList.SelectedMode;

    static IUserService User => Services.UserService;

    static bool IsVethra => User.CurrentBrand == PermissionLevel.Vethra;

    static IBrush VethraViolet => Palette.Brush("Nightshade");

    bool IsJoining => joining is { IsRunning: true };

    protected override void Start()
    {
        Listen(User.OnBrandChanged, _ => InitializePage());
        Listen(User.OnActiveGameModesChanged, InitializePage);
        Listen(Services.GameRulesService.OnLoaded, InitializePage);
        // A refusal comes as one of these, and whoever shows it has told the player why.
        Listen(User.OnGeneralNotification, (_, _, _) => StopJoining());
        Listen(User.OnSendMessageToServerFailed, _ => StopJoining());
        Listen(Services.FriendService.OnUserRejoinedLobbyTooQuickly, StopJoining);
        Listen(Services.LobbyService.OnRankedTimeoutDuration, _ => StopJoining());
        PreloadSounds("Sound/Common/FireSwitch");
        (joining, Wipe.IsVisible) = (null, false);
        InitializePage();
        Run(SpinArrows(SpinningImageRect));
    }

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
        var others = (IsVethra ? VethraTroupe : ClassicTroupe).Where(id => id != User.Selections.character);
        foreach (var (puppet, id) in Troupe.Children.Cast<Puppet>().Where(puppet => puppet != Player).Zip(others)) puppet.ShowCharacter(id);
        Player.ShowCharacter(User.Selections.character);
        TintController.UpdateTintColors(PermissionLevel.Unspecified, this);
        GameTypeList.Fill(User.CurrentBrand);
    }

    void ShowSelection()
    {
        Card.Show(SelectedType, SelectedMode);
        SetButtons();
        if (PlayModeButton.IsEnabled) FocusSoon(PlayModeButton);
        else if (SelectedMode is null && GameTypeList.FirstRow is { } row) FocusSoon(row);
    }

    void SetButtons()
    {
        PlayModeButton.IsEnabled = !IsJoining && SelectedMode is { } mode && !GameModeCard.IsLocked(mode);
        var label = SelectedMode?.IsRanked == true ? "GUI_JOIN_QUEUE" : "GUI_PLAY_SOLO";
        PlayModeButton.Content = l10n(IsJoining ? "GUI_MODES_JOINING" : label);
        CreatePartyButton.IsVisible = SelectedMode?.IsRanked != true;
        CreatePartyButton.IsEnabled = !IsJoining && SelectedMode is not null;
    }

    void HandleClickCreateParty()
    {
        if (SelectedMode is not { } mode) return;
        Services.NetworkService.VerifySocketConnection();
        Logger.Log($"User clicked Create Party! Selected - brand({User.CurrentBrand})"
            + $" gametype({SelectedType?.Name}) gamemode({mode.Name})");
        Services.FriendService.GameMode = mode;
        Services.FriendService.CreateParty();
    }

    void HandleClickPlay()
    {
        if (SelectedMode is not { } mode)
        {
            popups.ShowGeneralDialog("GUI_INVALID_SELECTION_SHORT", l10n("GUI_SELECT_GAME_MODE"), IconType.ERROR);
            return;
        }
        // Less than none: the machine's clock was set back.
        var secondsSinceLeaving = (Clock.Now - Root.LeftLobbyDateTime).TotalSeconds;
        if (mode.Id == Root.CurrentLobbyGameModeId && secondsSinceLeaving is >= 0 and <= LOBBY_REJOIN_COOLDOWN)
        {
            Warn("GUI_LOBBY_MUST_WAIT");
            return;
        }
        Logger.Log($"User clicked Play Solo! {mode.Name}");
        Services.NetworkService.VerifySocketConnection();
        joining = After(SecondsForAnAnswer, GiveUpJoining);
        SetButtons();
        Services.FriendService.GameMode = mode;
        Services.LobbyService.JoinGame(mode.Id);
    }

    void GiveUpJoining()
    {
        StopJoining();
        Services.NetworkService.VerifySocketConnection();
        Warn("GUI_MODES_NO_ANSWER");
    }

    void StopJoining()
    {
        joining?.Stop();
        joining = null;
        SetButtons();
    }

    void Warn(string key) => ShowDialog(l10n("GUI_TARNATION"), l10n(key), Preset.OK, IconType.WARNING).AutoClose();

    public static IEnumerable<Wait> SpinArrows(Control arrows)
    {
        var turn = new RotateTransform();
        arrows.RenderTransform = turn;
        while (true)
        {
            yield return Wait.Seconds(2);
            yield return Wait.For(Clock.Over(1, t => turn.Angle = 360 * t));
        }
    }

    /// <summary>A cloth comes down, and the stage is dressed anew behind it.</summary>
    IEnumerable<Wait> ToggleBrand()
    {
        var above = new Point(0, -Theatre.StageSize.Height - 40);
        PlaySound("Sound/Common/FireSwitch");
        (Wipe.IsVisible, Wipe.Background) = (true, IsVethra ? Palette.Brush("Oxblood") : VethraViolet);
        Wipe.SlideTo(default, 0.4, from: above);
        yield return Wait.Seconds(0.4);
        User.CurrentBrand = IsVethra ? PermissionLevel.Classic : PermissionLevel.Vethra;
        yield return Wait.Seconds(0.15);
        yield return Wait.For(Wipe.SlideTo(above, 0.45));
        Wipe.IsVisible = false;
    }
}
