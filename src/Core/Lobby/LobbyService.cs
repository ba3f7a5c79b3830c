namespace Hollowmere.Core;

public sealed class LobbyService : ILobbyService;
