/*
 * Shows one member of the lobby. Name, colour and icon are set once, while Refresh updates the
 * crown and the mute button each time UserListController shows the lobby.
 */
namespace Hollowmere.Game;

/// <summary>One member: icon, name in the colour of what they are to the player, the host's crown, and a way not to hear them.</summary>
public sealed partial class UserListItem : UIController
{
    public UserListItem(LobbyUser user)
    {
        InitializeComponent();
        User = user;
        UserName.Text = user.Username;
        this.StandsFor(user.Username);
        // Muting goes by name, so a blank name offers no button, and neither does the player's own
        // row.
        MuteButton.IsVisible = !IsMe && !string.IsNullOrWhiteSpace(user.Username);
        // The click does not touch the icon; that changes when the lobby is next shown and Refresh
        // asks the service.
        MuteButton.Click += (_, _) => Services.LobbyService.ToggleMutedLobbyMember(user.Username);
        UserName.Classes.Add(Relation());
    }

    public LobbyUser User { get; }

    bool IsMe => User.Username == Services.UserService.UserInfo.Username;

    public void Refresh()
    {
        var isMuted = Services.LobbyService.IsMuted(User.Username);
        HostMarker.IsVisible = User.IsHost;
        MuteIcon.Glyph = isMuted ? "lobby-muted" : "lobby-heard";
        MuteButton.Classes.Set("main", isMuted);
        ToolTip.SetTip(MuteButton, l10n(isMuted ? "GUI_LOBBY_UNMUTE" : "GUI_LOBBY_MUTE"));
    }

    protected override void Start()
    {
        var icon = Services.CustomizationService.GetLobbyIconData(User.LobbyIconId);
        // An unknown icon is only logged: the picture and its tip are left empty and the row stays
        // usable.
        if (icon is null) Logger.LogWarning($"Unable to retrieve Lobby Icon ID: {User.LobbyIconId} for user: {User.Username}.");
        PlayerIcon.File = icon?.PreviewFile;
        ToolTip.SetTip(PlayerIcon, icon?.Name);
    }

    string Relation()
    {
        var friend = Services.FriendService.Friends.Find(each => each.UserName == User.Username);
        // The first match wins: oneself and best friends come before plain friends, and a friend
        // who is also blocked still counts as a friend.
        if (IsMe || friend is { BestFriend: true }) return "dear";
        if (friend is not null) return "friend";
        return Services.FriendService.BlockedUsers.Exists(each => each.UserName == User.Username) ? "blocked" : "stranger";
    }
}
