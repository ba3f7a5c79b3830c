namespace Hollowmere.Game;

/// <summary>What the chats before and after a match have in common: what is shown, what may be said, and how they tell of it.</summary>
static class ChatManners
{
    extension(ChatController chat)
    {
        /// <summary>A line in the style that the string table gives its key.</summary>
        public void Tell(string key, params (string, object?)[] placeholders) =>
            chat.AddMessage(l10n(key, placeholders), l10nStyle(key));

        /// <summary>For whoever has typed a command that does not exist.</summary>
        public void TellCommands()
        {
            string[] help =
                ["GUI_GAME_CHAT_HELP", "GUI_GAME_CHAT_CMD", "GUI_GAME_CHAT_WHISPER", "GUI_GAME_CHAT_IGNORE", "GUI_GAME_CHAT_UNIGNORE"];
            foreach (var key in help) chat.Tell(key);
        }

        public void TellOfMute(string name, bool isMuted) => chat.Tell(
            isMuted ? "GUI_XHAS_BEEN_IGNORED" : "GUI_XHAS_BEEN_UNIGNORED", ("name", $"<color=white>{Markup.Defuse(name)}</color>"));

        public void Refuse(string key)
        {
            PlaySound(CommonSound.Error);
            chat.Tell(key);
        }

        /// <summary>What was typed is said, unless it asks not to hear somebody, or to hear them again.</summary>
        public void Send(string typed, Action<string> say, Action<string> mute, Action<string> unmute)
        {
            if (chat.Allows(typed) && !Obeys("/ignore", mute) && !Obeys("/unignore", unmute)) say(typed);

            bool Obeys(string command, Action<string> act)
            {
                if (!typed.StartsWith(command, StringComparison.OrdinalIgnoreCase)) return false;
                var name = typed.ToLowerInvariant().Replace(command + " ", "").Trim();
                if (name != "" && name != command) act(name);
                return true;
            }
        }

        /// <summary>Whether the player may send this. If not, they are told why.</summary>
        public bool Allows(string typed)
        {
            if (IsToSystem(typed) || !StringUtils.ContainsLink(typed)) return true;
            chat.Refuse("GUI_CHAT_LINK_BLOCKED");
            return false;
        }
    }

    /// <summary>Who may make such an announcement is the server's to check.</summary>
    public static bool IsToSystem(string typed) => typed.StartsWith("/system ", StringComparison.OrdinalIgnoreCase);

    public static bool IsFitToShow(string heard) => !string.IsNullOrWhiteSpace(heard) && !StringUtils.ContainsLink(heard.Trim());

    /// <summary>A line without a sender gets a general one, such as "a voice", so that it cannot pass for a notice of the game.</summary>
    public static string NameOfSpeaker(string? name, int source) =>
        string.IsNullOrEmpty(name) ? l10n(MatchMarkup.FirstKnown($"CHAT_SOURCE_{source}", "CHAT_SOURCE_60")) : name;

    public static string BoldName(string name) => $"<b>{Markup.Defuse(name)}</b>";
}
