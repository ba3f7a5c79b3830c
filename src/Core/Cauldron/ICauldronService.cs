namespace Hollowmere.Core;

public abstract class ICauldronService;
