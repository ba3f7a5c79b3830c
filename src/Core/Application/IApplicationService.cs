namespace Hollowmere.Core;

public abstract class IApplicationService;
