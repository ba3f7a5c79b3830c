namespace Hollowmere.Core;

/// <summary>Sends what players type in any chat, and raises what others say. Seats count from 0. It keeps no history.</summary>
public abstract class IChatService
{
    public bool AfkToggleAllowed { get; protected set; }

    /// <summary>Forgets the moderator's rights before somebody else logs in.</summary>
    public void ForgetVisit() => AfkToggleAllowed = false;

    public Signal<Server.ChatBoxMessage> OnMessageReceived { get; } = new();
    public Signal<ModeratorMessageInfo> OnModeratorMessageReceived { get; } = new();
    public Signal<string> OnSystemMessageReceived { get; } = new();

    /// <summary>With the number that ends the key "GUI_DO_NOT_SPAM_".</summary>
    public Signal<int> OnDoNotSpam { get; } = new();

    /// <summary>With the command's word as it was typed.</summary>
    public Signal<string> OnInvalidChatCommand { get; } = new();

    /// <summary>Seat, and whether to ignore it from now on.</summary>
    public Signal<int, bool> OnIgnoreStatusChanged { get; } = new();
    public Signal OnUserVotedRepick { get; } = new();

    /// <summary>Seat and text of a typed whisper. Whoever knows that it is allowed calls <see cref="SendWhisper"/>.</summary>
    public Signal<int, string> OnUserWhispered { get; } = new();
    public Signal OnExtendAFK { get; } = new();
    public Signal OnClearChat { get; } = new();

    /// <summary>A line that begins with a slash is a command, and never sent as chat.</summary>
    public abstract void SendMessage(string text);
    public abstract void SendPartyMessage(string text);
    public abstract void SendWhisper(int position, string text);

    /// <summary>Sends a moderator's command. The server decides whether the player may give it.</summary>
    public abstract void SendSystemCommand(int command, string args);
}
