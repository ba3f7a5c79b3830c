namespace Hollowmere.Core;

public abstract class IGameService;
