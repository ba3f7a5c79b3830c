namespace Hollowmere.Core;

public abstract class ILobbyService;
