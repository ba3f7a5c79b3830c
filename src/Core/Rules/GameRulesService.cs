namespace Hollowmere.Core;

public sealed class GameRulesService : IGameRulesService;
