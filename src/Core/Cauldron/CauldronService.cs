namespace Hollowmere.Core;

public sealed class CauldronService : ICauldronService;
