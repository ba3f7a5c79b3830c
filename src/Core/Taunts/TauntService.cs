namespace Hollowmere.Core;

public sealed class TauntService : ITauntService;
