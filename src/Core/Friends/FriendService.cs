namespace Hollowmere.Core;

public sealed class FriendService : IFriendService;
