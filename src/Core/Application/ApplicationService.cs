namespace Hollowmere.Core;

public sealed class ApplicationService : IApplicationService;
