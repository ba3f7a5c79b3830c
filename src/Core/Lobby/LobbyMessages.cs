namespace Hollowmere.Core;

/// <summary>Registers for messages that mean nothing without a lobby, and drops those that come when there is none.</summary>
sealed class LobbyMessages(ILobbyService lobbies, INetworkService network, ServiceLogger logger)
{
    public void RegisterCallback<T>(Action<Lobby, T> handle) where T : Server.BaseMessage, new() => network.RegisterCallback<T>(message =>
    {
        if (lobbies.CurrentLobby is { } lobby) handle(lobby, message);
        else logger.Log($"Received {typeof(T).Name.Replace("Message", "")} message when no current lobby. Potential stray message?");
    });
}
