namespace Hollowmere.Game;

/// <summary>Writes the server's announcements and its answers to a moderator into a chat, for as long as it is part of the scene.</summary>
sealed class ModeratorChatListener(ChatController chat) : UIController
{
    protected override void Start()
    {
        Listen(Services.ChatService.OnModeratorMessageReceived,
            info => chat.AddMessage(ModeratorHelper.GetModeratorMessage(info), ChatStyle.Moderator));
        Listen(Services.ChatService.OnSystemMessageReceived, message =>
        {
            if (!string.IsNullOrEmpty(message)) chat.AddUserMessage(l10n("GUI_SYSTEM_MESSAGE"), message, ChatStyle.Moderator);
        });
    }
}
