namespace Hollowmere.Core;

/// <summary>The server's messages, for the classes that each follow one theme of the lobby.</summary>
sealed class LobbyMessages(ILobbyService lobbies, INetworkService network, ServiceLogger logger)
{
    public void AtAnyTime<T>(Action<T> handle) where T : Server.BaseMessage, new() => network.RegisterCallback(handle);

    /// <summary>For a message that means nothing without a lobby.</summary>
    public void InLobby<T>(Action<Lobby, T> handle) where T : Server.BaseMessage, new() => network.RegisterCallback<T>(message =>
    {
        if (lobbies.CurrentLobby is { } lobby) handle(lobby, message);
        else logger.Log($"Received {typeof(T).Name.Replace("Message", "")} message when no current lobby. Potential stray message?");
    });
}
