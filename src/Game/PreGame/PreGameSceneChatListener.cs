using static Hollowmere.Game.ChatManners;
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

    public ChatController ChatBox { get; } = new() { IsKeyboardHome = true };

    static GameState Match => Services.GameService.ActiveGameState;

    protected override void Start()
    {
        var (game, chat) = (Services.GameService, Services.ChatService);
        Listen(game.OnUserLeftGame, HandleOnUserLeftGame);
        Listen(game.OnStringTableMessage, HandleOnStringTableMessage);
        Listen(game.OnUserChosenName, HandleOnUserChosenName);
        Listen(game.OnInvalidName, reason => ChatBox.Tell($"GUI_INVALID_NAME_MESSAGE{reason}"));
        Listen(game.OnIdentify, message => ChatBox.AddMessage(message, "system"));
        Listen(chat.OnMessageReceived, HandleOnChatMessage);
        Listen(chat.OnDoNotSpam, type => ChatBox.Tell($"GUI_DO_NOT_SPAM_{type}"));
        Listen(chat.OnInvalidChatCommand, _ => Array.ForEach(HelpKeys, key => ChatBox.Tell(key)));
        Listen(ChatBox.OnChatInput, HandleOnChatInput);
    }

    void HandleOnUserLeftGame(Player player) =>
        ChatBox.Tell(player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME", ("name", BoldName(player.Name)));

    void HandleOnStringTableMessage(int id)
    {
        var expansionKey = $"GAME_VETHRA{id}";
        var isExpansion = (int?)Match.GameMode?.PermissionLevel == ExpansionPermission;
        ChatBox.Tell(isExpansion && Services.LocalizationService.StringExists(expansionKey) ? expansionKey : $"GAME_{id}");
    }

    void HandleOnUserChosenName(int position, string name, int stringTableId)
    {
        var key = $"GAME_{stringTableId}";
        ChatBox.AddMessage($"{BoldName(name)} {l10n(key)}", l10nStyle(key));
        hasAnybodyChosenName = true;
    }

    void HandleOnChatMessage(int position, string text, int source)
    {
        text = text.Trim();
        if (Match.PlayerAt(position) is not { Ignored: false } sender || !IsFitToShow(text)) return;
        ChatBox.AddUserMessage(NameOfSpeaker(source == position ? sender.Name : null, source), text);
        // From the first dawn on, the match's own chat makes the sound.
        if (Match.CurrentPhase < Phase.FirstDayTransition) PlaySound(CommonSound.Chat);
    }

    void HandleOnChatInput(string text)
    {
        if (!IsToSystem(text) && !hasAnybodyChosenName && Match.CurrentPhase == Phase.PickNames) ChatBox.Refuse("GUI_CHAT_CHOOSE_NAME");
        else if (ChatBox.Allows(text)) Services.ChatService.SendMessage(text);
    }
}
