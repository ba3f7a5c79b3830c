namespace Hollowmere.Gallery;

/// <summary>All services as usual, but with a match that can be played without a server.</summary>
public sealed class DebugServiceLocator(Surroundings around)
    : IServiceLocator(around, (network, logger) => new DebugGameService(network, around.Clock, logger));
