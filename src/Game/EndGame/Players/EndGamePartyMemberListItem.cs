namespace Hollowmere.Game;

/// <summary>One seat of the finished match: both names, every role it held, and whether its player is still about.</summary>
public sealed partial class EndGamePartyMemberListItem : UIController
{
    readonly EndGamePartyMemberInfo member;
    readonly bool isMe;

    internal EndGamePartyMemberListItem(EndGamePartyMemberInfo member, Outcome outcome)
    {
        InitializeComponent();
        (this.member, isMe) = (member, outcome.IsMe(member));
        (OriginalName.Text, AccountName.Text) = (member.OriginalName, member.AccountName);
        RoleName.Text = string.Join(", ", member.Roles.Select(outcome.ColoredName));
        outcome.RoleOf(member.BeginningRoleId)?.ShowOn(PlayerIcon);
        if (isMe) (Ground.Background, AccountName.Foreground) = (Palette.Brush("Lamp"), Palette.Brush("Ink"));
        else if (outcome.ColorRoleOf(member) is { } side) Ground.Background = new SolidColorBrush(side.Color.ToColor(), 0.14);
        AddFriendButton.Click += (_, _) => Services.FriendService.RequestShowAddFriend(member.AccountName);
        ReportButton.Click += (_, _) => Services.GameService.RequestEndGameShowReportPlayer(member);
    }

    public void RefreshUI()
    {
        ShowPresence();
        var (game, friends) = (Services.GameService, Services.FriendService);
        var hasAsked = friends.FriendRequests.Exists(request => UserName.Same(request.UserName, member.AccountName));
        IsAFriend.IsVisible = !isMe && friends.Friends.Exists(friend => UserName.Same(friend.UserName, member.AccountName));
        AddFriendButton.IsVisible = !isMe && !IsAFriend.IsVisible && !hasAsked;
        var isReported = game.IsPlayerAlreadyReported(member.Position) || game.IsPlayerAlreadyReported(member.AccountName);
        (ReportButton.IsVisible, ReportButton.IsEnabled) = (!isMe, !isReported);
        ToolTip.SetTip(ReportButton, l10n(isReported ? "GUI_ALREADY_REPORTED" : "GUI_REPORT"));
    }

    void ShowPresence()
    {
        PositionNumber.ShowSeat(member.Position);
        GoneRing.IsVisible = member.UserStatus is EndGamePartyMemberStatus.Disconnected or EndGamePartyMemberStatus.Left;
        PositionNumber.Mark = GoneRing.IsVisible ? Palette.Brush("Brick") : null;
        if (member.UserStatus != EndGamePartyMemberStatus.Joined)
            PositionNumber.Background = Palette.Brush(GoneRing.IsVisible ? "Chalk" : "Thread");
    }
}
