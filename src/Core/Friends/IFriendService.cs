namespace Hollowmere.Core;

public abstract class IFriendService;
