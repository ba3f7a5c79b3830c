namespace Hollowmere.Core;

public abstract class IChatService;
