/*
 * Keeps the party's view in step with the friend service. The signals about the party lead to
 * Refresh, which reads the service's present state and ignores what the signal carries. A request
 * to start the game goes through the pending request that SetButtons consults, so the buttons stay
 * disabled until Refresh or a general notification settles it. The two tabs share LabelTabs, which
 * also works out how many refused invites the player has yet to see.
 */
using Avalonia.Controls.Primitives;

namespace Hollowmere.Game;

/// <summary>The party's members, chat and choice of game, drawn as a room of the inn.</summary>
public sealed partial class PartyViewController : HomeViewController
{
    readonly ServerRequest starting;
    /// <summary>
    /// Refusals that the player has had before him on the invites tab. LabelTabs alone replaces the
    /// list.
    /// </summary>
    List<PartyMemberInvite> seenRefusals = [];

    public PartyViewController()
    {
        InitializeComponent();
        starting = new(this, SetButtons);
        StartButton.Click += (_, _) => OnClickStartGame();
        InviteButton.Click += (_, _) => Scene.PopupController.ShowPartyInvitePopup();
        GameModeSelectButton.Click += (_, _) => OnClickGameMode();
        LeavePartyButton.Click += (_, _) =>
        {
            Logger.Log("User clicked Leave Party button in Party Header.");
            Scene.Party.LeaveParty();
        };
        PlayersTab.Click += (_, _) => ShowList(invites: false);
        InvitesTab.Click += (_, _) => ShowList(invites: true);
    }

    static IFriendService Friends => Services.FriendService;

    static PermissionLevel Brand => Services.UserService.CurrentBrand;

    protected override void Start()
    {
        ChatPlace.Child = Scene.Party.Chat;
        Listen(Scene.FriendsPanel.OnViewChanged, HushBehindDrawer);
        // The drawer may be open already when this view starts, so its present state is applied
        // once besides listening for changes.
        HushBehindDrawer(Scene.FriendsPanel.viewMode);
        Listen(Scene.Party.OnConfigured, Refresh);
        Listen(Friends.OnUpdateYouHavePartyInvite, _ => Refresh());
        Listen(Friends.OnUpdateYouArePartyHost, _ => Refresh());
        Listen(Friends.OnPartyMembersChanged, Refresh);
        Listen(Friends.OnPartyMemberInvitesChanged, Refresh);
        Listen(Services.UserService.OnGeneralNotification, _ => starting.Settle());
        Listen(Services.LocalizationService.OnUILanguageChanged, Refresh);
        Refresh();
    }

    /// <summary>Shuts the party's chat while the drawer of friends is open: what is typed then may be meant for one friend alone.</summary>
    void HushBehindDrawer(FriendsPanelController.ViewMode shown) => ChatPlace.IsEnabled = shown == FriendsPanelController.ViewMode.Closed;

    void ShowList(bool invites)
    {
        (PlayersWings.IsShown, InvitesWings.IsShown) = (!invites, invites);
        // Must follow the switch of wings, since LabelTabs reads which one is shown to mark the
        // tabs and to decide whether refusals count as seen.
        LabelTabs();
    }

    void LabelTabs()
    {
        Label(PlayersTab, PlayersWings.IsShown, "GUI_PARTY_PLAYERS", Friends.PartyMembers.Count);
        Label(InvitesTab, InvitesWings.IsShown, "GUI_PARTY_INVITES", Friends.PartyMemberInvites.Count);
        // The chat tells of those who come, and the list alone of those who do not.
        var refusals = Friends.PartyMemberInvites
            .FindAll(invite => invite.Status is PartyMemberInviteStatus.Denied or PartyMemberInviteStatus.Failed);
        // With the invites open, all refusals become seen. Otherwise the seen ones are cut down to
        // those still listed, so the amount below cannot fall under zero: of three refusals with
        // two seen the bubble says 1, and if a seen one leaves the list it still says 1.
        seenRefusals = InvitesWings.IsShown ? refusals : [.. refusals.Intersect(seenRefusals)];
        AnswersBubble.Amount = refusals.Count - seenRefusals.Count;

        // A click on a toggle button flips its check even if its tab is open already, so the check
        // is set again from what is shown. Only the open tab carries its count.
        static void Label(ToggleButton tab, bool isShown, string key, int count) =>
            (tab.IsChecked, tab.Content) = (isShown, isShown ? $"{l10n(key)}: {count}" : l10n(key));
    }

    void Refresh()
    {
        starting.Settle();
        LabelTabs();
        GameModeLabel.Text = Friends.GameMode?.Label;
        GameModeArrowImage.IsVisible = Friends.IAmPartyHost;
        WaitingLabel.IsVisible = !Friends.IAmPartyHost;
        // Comes after Settle above, because the buttons depend on whether a request is pending.
        SetButtons();
        MarshLight.IsVisible = MarshWindow.IsVisible = Brand == PermissionLevel.Vethra;
        Heading.Fill = Palette.Brush(MarshLight.IsVisible ? "Nightshade" : "PrimaryTint");
        TintController.UpdateTintColors(PermissionLevel.Unspecified, this);
    }

    void SetButtons()
    {
        // Starting and choosing a mode need the host and a known mode. Inviting, below, is open to
        // the host and to members with the power to invite, mode or none.
        StartButton.IsEnabled = GameModeSelectButton.IsEnabled =
            Friends is { IAmPartyHost: true, GameMode: not null } && !starting.IsPending;
        InviteButton.IsEnabled = (Friends.IAmPartyHost || Friends.IHavePartyInvitePower) && !starting.IsPending;
    }

    void OnClickStartGame()
    {
        if (Friends.GameMode is { } mode) starting.Send(() => Friends.StartPartyGame(mode.Id));
    }

    void OnClickGameMode()
    {
        if (Friends.GameMode is not { } mode) return;
        var popup = Scene.PopupController.ShowPartyGameModeSelectPopup(mode).AutoClose();
        popup.OnButtonActivated.Listen(button =>
        {
            // The choice is compared with the mode at the time of the answer, not the one the
            // popup opened with, since the party's mode may have changed meanwhile.
            if (button != DialogDetails.Button.OK) Logger.Log("User cancelled out of the Party Game Mode Select popup.");
            else if (popup.SelectedGameMode is { } chosen && chosen.Id != Friends.GameMode?.Id)
                Friends.HostSetPartyConfig((int)popup.SelectedBrand, chosen.Id);
        });
    }
}
