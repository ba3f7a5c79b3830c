namespace Hollowmere.Game;

/// <summary>How all chats word things, and what they show of what they hear.</summary>
static class ChatManners
{
    extension(ChatController chat)
    {
        /// <summary>A line in the style that the string table gives its key.</summary>
        public void Tell(string key, params (string, object?)[] placeholders) => chat.AddMessage(l10n(key, placeholders), l10nStyle(key));

        /// <summary>Something went wrong, in red and with its sound.</summary>
        public void Complain(string text)
        {
            PlaySound(CommonSound.Error);
            chat.AddMessage(text, ChatStyle.ErrorMessage);
        }

        public void TellOfMute(string name, bool isMuted) => chat.Tell(
            isMuted ? "GUI_XHAS_BEEN_IGNORED" : "GUI_XHAS_BEEN_UNIGNORED", ("name", $"<color=white>{Markup.Defuse(name)}</color>"));
    }

    public static bool IsFitToShow(string heard) => !string.IsNullOrWhiteSpace(heard) && !StringUtils.ContainsLink(heard.Trim());

    /// <summary>A line without a sender gets a general one, such as "a voice", so that it cannot pass for a notice of the game.</summary>
    public static string NameOfSpeaker(string? name, int source) =>
        string.IsNullOrEmpty(name) ? l10n(FirstKnown($"CHAT_SOURCE_{source}", "CHAT_SOURCE_60")) : name;

    public static string BoldName(string name) => $"<b>{Markup.Defuse(name)}</b>";
}
