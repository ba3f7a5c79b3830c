/*
 * Fills a row in two steps. The constructor sets what stays fixed after the match, such as names,
 * roles and colours, while RefreshUI sets what can change and has to be called once before the row
 * is complete. The protected properties ask the services anew at each reading, so a derived row is
 * up to date whenever it refreshes.
 */
namespace Hollowmere.Game;

/// <summary>One seat of the finished match: both names, the dealt role, and whether its player is still about.</summary>
public partial class BaseEndGamePartyMemberListItem : UIController
{
    /// <summary>
    /// Null until the first refresh, which therefore logs the status; later refreshes log it only
    /// when it has changed.
    /// </summary>
    EndGamePartyMemberStatus? shownStatus;

    internal BaseEndGamePartyMemberListItem(EndGamePartyMemberInfo member, Outcome outcome)
    {
        InitializeComponent();
        (Member, IsThisMe) = (member, outcome.IsMe(member));
        PositionNumber.Text = $"{member.Position + 1}";
        OriginalName.Text = member.OriginalName;
        AccountName.Text = member.AccountName;
        this.StandsFor(member.AccountName);
        RoleName.Text = outcome.ColoredName(member.BeginningRoleId);
        PreviousRolesList.Text = string.Join(", ", member.Roles.Select(outcome.ColoredName));
        // A single role means that nothing changed. The derived rows read this visibility to learn
        // whether there is anything to unfold.
        PreviousRolesPanel.IsVisible = member.Roles.Count > 1;
        outcome.RoleOf(member.BeginningRoleId)?.ShowOn(PlayerIcon);
        // The player's own row keeps its highlight instead of a side's tint, and a seat whose role
        // is unknown gets neither.
        if (IsThisMe) (Ground.Background, AccountName.Foreground) = (Palette.Brush("Lamp"), Palette.Brush("Ink"));
        else if (outcome.ColorRoleOf(member) is { } side) Ground.Background = new SolidColorBrush(side.Color.ToColor(), 0.14);
    }

    public EndGamePartyMemberInfo Member { get; }

    protected bool IsThisMe { get; }

    protected bool IsFriend => Services.FriendService.Friends.Exists(friend => UserName.Same(friend.UserName, Member.AccountName));

    /// <summary>
    /// Somebody whose own request is already waiting cannot be asked either.
    /// </summary>
    protected bool CanBeAsked =>
        !IsThisMe && !IsFriend && !Services.FriendService.FriendRequests.Exists(asker => UserName.Same(asker.UserName, Member.AccountName));

    /// <summary>
    /// A report may be on record under the seat or under the account name; either one is enough.
    /// </summary>
    protected bool IsReported =>
        Services.GameService.IsPlayerAlreadyReported(Member.Position) || Services.GameService.IsPlayerAlreadyReported(Member.AccountName);

    /// <summary>Shows by the coin whether the player is still here: only then does it have their colour from the match.</summary>
    public virtual void RefreshUI()
    {
        if (shownStatus != Member.UserStatus) Logger.Log($"Changing status for {Member.AccountName} to: {Member.UserStatus}");
        shownStatus = Member.UserStatus;
        (PositionNumber.Mark, PositionNumber.Background) = Member.UserStatus switch
        {
            EndGamePartyMemberStatus.Joined => (Brushes.White, Palette.SeatCoin(Member.Position)),
            EndGamePartyMemberStatus.Disconnected or EndGamePartyMemberStatus.Left => (Palette.Brush("Brick"), Palette.Brush("Chalk")),
            _ => (Brushes.Gray, Palette.Brush("Wings")),
        };
    }

    protected void HandleClickAddFriend() => Services.FriendService.RequestShowAddFriend(Member.AccountName);

    protected void HandleClickReport() => Services.GameService.RequestEndGameShowReportPlayer(Member);

    /// <summary>What unfolds under the last rows would lie below the list's edge.</summary>
    protected void ScrollIntoView() => After(Wait.Frame, this.BringIntoView);
}
