namespace Hollowmere.Core;

public abstract class IUserService;
