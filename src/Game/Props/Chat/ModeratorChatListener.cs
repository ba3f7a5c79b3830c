namespace Hollowmere.Game;

/// <summary>Writes the server's announcements and its answers to a moderator into a chat, for as long as it is part of the scene.</summary>
sealed class ModeratorChatListener(ChatController chat) : Listener
{
    protected override void Start()
    {
        Listen(Services.ChatService.OnModeratorMessageReceived, HandleOnModeratorMessage);
        Listen(Services.ChatService.OnSystemMessageReceived, HandleOnSystemMessage);
    }

    void HandleOnModeratorMessage(ModeratorMessageInfo modMessage)
    {
        var text = ModeratorHelper.GetModeratorMessage(modMessage);
        var colon = Math.Max(0, text.IndexOf(':'));
        chat.AddMessage(text[..colon].ToUpperInvariant() + text[colon..], ChatStyle.Moderator);
    }

    void HandleOnSystemMessage(string message)
    {
        if (string.IsNullOrEmpty(message)) Logger.LogWarning("SystemMessage received in AddMessage was null.");
        else chat.AddUserMessage(l10n("GUI_SYSTEM_MESSAGE"), message, ChatStyle.Moderator);
    }
}
