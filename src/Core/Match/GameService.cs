namespace Hollowmere.Core;

public sealed class GameService : IGameService;
