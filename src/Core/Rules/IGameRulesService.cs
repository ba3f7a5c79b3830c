namespace Hollowmere.Core;

public abstract class IGameRulesService;
