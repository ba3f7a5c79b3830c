/*
 * Builds a row for one member and passes its buttons on to the friend service. Refresh derives the
 * look from the member's rights, the mute state and isExpanded; it runs at the start, after a tap
 * on the name and when a mute changes. Changes of host are not listened for here: PartyPlayersList
 * builds new rows for them.
 */
namespace Hollowmere.Game;

/// <summary>One member with their rank, a way not to hear them, and what the host may do: on a phone, after a tap.</summary>
public sealed partial class PartyMemberListItem : UIController
{
    /// <summary>How many letters of a name fit beside the host's buttons.</summary>
    const int LettersBesideButtons = 12;

    /// <summary>
    /// Has an effect only on mobile; elsewhere the action panel ignores it.
    /// </summary>
    bool isExpanded;

    public PartyMemberListItem(PartyMember member)
    {
        InitializeComponent();
        Member = member;
        PlayerName.Text = Markup.Defuse(member.Username);
        // Twelve letters still count as short, thirteen as long. Refresh reads this class again
        // for the margin.
        Row.Classes.Set("long", member.Username.Length > LettersBesideButtons);
        this.StandsFor(member.Username);
        PlayerButton.Focusable = IsMobilePlatform;
        PlayerButton.Classes.Set("silent", !IsMobilePlatform);
        PlayerButton.Click += (_, _) =>
        {
            isExpanded = !isExpanded;
            Refresh();
        };
        MuteButton.Click += (_, _) => Friends.ToggleMutedPartyMember(member.Username);
        GiveHostButton.Click += (_, _) => Act("Giving Host Powers to", Friends.GiveHost);
        GiveInviteButton.Click += (_, _) => Act("Giving Invite Powers to", Friends.GiveInvitePermissions);
        KickButton.Click += (_, _) => Act("Kicking", Friends.Kick);
    }

    public PartyMember Member { get; }

    static IFriendService Friends => Services.FriendService;

    protected override void Start()
    {
        Listen(Friends.OnPartyMemberIgnored, (_, _) => Refresh());
        Refresh();
    }

    void Act(string deed, Action<PartyMember> act)
    {
        Logger.Log($"{deed} user {Member.Username}");
        act(Member);
    }

    void Refresh()
    {
        // Host is asked first, so a host with invite powers still gets the host's mark.
        var (glyph, colour) = Member.IsHost ? ("lobby-host", "Brass")
            : Member.HasInvitePowers ? ("party-inviter", "River") : ("party-guest", "LockedInk");
        (PlayerImage.Glyph, PlayerImage.Background) = (glyph, Palette.Brush(colour));

        var isMuted = Friends.IsMuted(Member.Username);
        (MuteButton.IsVisible, MuteIcon.Glyph) = (!Member.IsMe, isMuted ? "lobby-muted" : "lobby-heard");
        MuteButton.Classes.Set("main", isMuted);
        ToolTip.SetTip(MuteButton, l10n(isMuted ? "GUI_LOBBY_UNMUTE" : "GUI_LOBBY_MUTE"));

        GiveHostButton.IsVisible = KickButton.IsVisible = !Member.IsHost;
        GiveInviteButton.IsVisible = !Member.HasInvitePowers;
        // For a host who already has invite powers, the lines above hide all three buttons, so the
        // panel would have none of them to show. A host without those powers still gets the invite
        // button.
        ActionPanel.IsVisible = Friends.IAmPartyHost && (isExpanded || !IsMobilePlatform) && !(Member.IsHost && Member.HasInvitePowers);
        // Where no other buttons stand between them, the name keeps clear of the mute button.
        var standsBetween = ActionPanel.IsVisible && !IsMobilePlatform && !Row.Classes.Contains("long");
        // The player's own row has no mute button, so its margin is 0.
        PlayerName.Margin = new(0, 0, MuteButton.IsVisible && !standsBetween ? 40 : 0, 0);
    }
}
