namespace Hollowmere.Game;

static class PartyRoll
{
    extension(PartyMember member)
    {
        public bool IsMe => UserName.Same(member.Username, Services.UserService.UserInfo.Username);
    }

    /// <summary>Calls <paramref name="show"/> now, and whenever somebody has come or gone, or has other rights.</summary>
    public static void FollowMembers(this IFriendService friends, Action show, CancellationToken lifetime)
    {
        Action<Action> guard = Frames.Clock.Guard;
        friends.OnPartyMembersChanged.Listen(show, lifetime, guard);
        friends.OnUpdateYouArePartyHost.Listen(_ => show(), lifetime, guard);
        friends.OnPartyMemberLeft.Listen(_ => show(), lifetime, guard);
        friends.OnPartyMemberKicked.Listen(_ => show(), lifetime, guard);
        show();
    }
}
