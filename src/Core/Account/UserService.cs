namespace Hollowmere.Core;

public sealed class UserService : IUserService;
