namespace Hollowmere.Game;

static class PartyRoll
{
    extension(PartyMember member)
    {
        public bool IsMe => UserName.Same(member.Username, Services.UserService.UserInfo.Username);
    }

    /// <summary>Calls now, and whenever somebody has come or gone, or has other rights.</summary>
    public static void FollowMembers(this IFriendService friends, Action show, CancellationToken lifetime)
    {
        friends.OnPartyMembersChanged.Listen(show, lifetime);
        friends.OnUpdateYouArePartyHost.Listen(_ => show(), lifetime);
        friends.OnPartyMemberLeft.Listen(_ => show(), lifetime);
        friends.OnPartyMemberKicked.Listen(_ => show(), lifetime);
        show();
    }
}
