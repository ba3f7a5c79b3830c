using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The chat while names are picked: what it shows, and what the player may say in it.</summary>
public sealed class PreGameSceneChatListener : UIController
{
    const int ExpansionPermission = 1;

    static readonly string[] HelpKeys =
        ["GUI_GAME_CHAT_HELP", "GUI_GAME_CHAT_CMD", "GUI_GAME_CHAT_WHISPER", "GUI_GAME_CHAT_IGNORE", "GUI_GAME_CHAT_UNIGNORE"];

    bool hasAnybodyChosenName;

    public PreGameSceneChatListener() => Content = ChatBox;

    public ChatController ChatBox { get; } = new();

    static GameState Match => Services.GameService.ActiveGameState;

    protected override void Start()
    {
        var (game, chat) = (Services.GameService, Services.ChatService);
        Listen(game.OnUserLeftGame, HandleOnUserLeftGame);
        Listen(game.OnStringTableMessage, HandleOnStringTableMessage);
        Listen(game.OnUserChosenName, HandleOnUserChosenName);
        Listen(game.OnInvalidName, reason => Say($"GUI_INVALID_NAME_MESSAGE{reason}"));
        Listen(game.OnIdentify, message => ChatBox.AddMessage(message, "system"));
        Listen(chat.OnMessageReceived, HandleOnChatMessage);
        Listen(chat.OnDoNotSpam, type => Say($"GUI_DO_NOT_SPAM_{type}"));
        Listen(chat.OnInvalidChatCommand, _ => Array.ForEach(HelpKeys, key => Say(key)));
        Listen(ChatBox.OnChatInput, HandleOnChatInput);
    }

    void HandleOnUserLeftGame(Player player) =>
        Say(player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME", ("name", Bold(player.Name)));

    void HandleOnStringTableMessage(int id)
    {
        var expansionKey = $"GAME_VETHRA{id}";
        var isExpansion = (int?)Match.GameMode?.PermissionLevel == ExpansionPermission;
        Say(isExpansion && Services.LocalizationService.StringExists(expansionKey) ? expansionKey : $"GAME_{id}");
    }

    void HandleOnUserChosenName(int position, string name, int stringTableId)
    {
        var key = $"GAME_{stringTableId}";
        ChatBox.AddMessage($"{Bold(name)} {l10n(key)}", l10nStyle(key));
        hasAnybodyChosenName = true;
    }

    void HandleOnChatMessage(int position, string text, int source)
    {
        text = text.Trim();
        if (Match.PlayerAt(position) is not { Ignored: false } sender || text == "" || StringUtils.ContainsLink(text)) return;
        ChatBox.AddUserMessage(source == position ? sender.Name : l10n($"CHAT_SOURCE_{source}"), text);
        // From the first dawn on, the match's own chat makes the sound.
        if (Match.CurrentPhase < Phase.FirstDayTransition) PlaySound("Sound/Common/ChatboxSound");
    }

    void HandleOnChatInput(string text)
    {
        var isToSystem = text.StartsWith("/system ", StringComparison.OrdinalIgnoreCase);
        if (!isToSystem && !hasAnybodyChosenName && Match.CurrentPhase == Phase.PickNames) Refuse("GUI_CHAT_CHOOSE_NAME");
        else if (!isToSystem && StringUtils.ContainsLink(text)) Refuse("GUI_CHAT_LINK_BLOCKED");
        else Services.ChatService.SendMessage(text);
    }

    void Refuse(string key)
    {
        PlaySound("Sound/Common/Error");
        Say(key);
    }

    void Say(string key, params (string, object?)[] placeholders) => ChatBox.AddMessage(l10n(key, placeholders), l10nStyle(key));

    static string Bold(string name) => $"<b>{Markup.Defuse(name)}</b>";
}
