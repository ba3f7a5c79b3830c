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
        var onFailure = Frames.Clock.OnFailure;
        friends.OnPartyMembersChanged.Listen(show, lifetime, onFailure);
        friends.OnUpdateYouArePartyHost.Listen(_ => show(), lifetime, onFailure);
        friends.OnPartyMemberLeft.Listen(_ => show(), lifetime, onFailure);
        friends.OnPartyMemberKicked.Listen(_ => show(), lifetime, onFailure);
        show();
    }
}
