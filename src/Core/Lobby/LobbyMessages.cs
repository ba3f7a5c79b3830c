namespace Hollowmere.Core;

/// <summary>Those of the server's messages that mean nothing without a lobby.</summary>
sealed class LobbyMessages(ILobbyService lobbies, INetworkService network, ServiceLogger logger)
{
    public void RegisterCallback<T>(Action<Lobby, T> handle) where T : Server.BaseMessage, new() => network.RegisterCallback<T>(message =>
    {
        if (lobbies.CurrentLobby is { } lobby) handle(lobby, message);
        else logger.Log($"Received {typeof(T).Name.Replace("Message", "")} message when no current lobby. Potential stray message?");
    });
}
