namespace Hollowmere.Core;

public abstract class INetworkService;
