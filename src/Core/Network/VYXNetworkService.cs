namespace Hollowmere.Core;

public sealed class VYXNetworkService : INetworkService;
