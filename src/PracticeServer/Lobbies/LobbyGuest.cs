namespace Hollowmere.PracticeServer;

/// <summary>Somebody in a lobby: a player's account, or a bot if there is none.</summary>
sealed class LobbyGuest(string name, int icon, Account? account = null)
{
    public string Name => name;
    public int Icon => icon;
    public Account? Account => account;
    public bool IsBot => account is null;
    public SpamFilter SpamFilter { get; } = new();
    public bool WantsAnotherHost { get; set; }

    public void Send(Server.BaseMessage message) => account?.Send(message);
}
