using static Hollowmere.Game.ChatManners;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The chat while names are picked: what it shows, and what the player may say in it.</summary>
public sealed class PreGameSceneChatListener : UIController
{
    bool hasAnybodyChosenName;

    public PreGameSceneChatListener() => Content = ChatBox;

    public ChatController ChatBox { get; } = new() { IsKeyboardHome = true };

    static GameState Match => Services.GameService.ActiveGameState;

    protected override void Start()
    {
        var (game, chat) = (Services.GameService, Services.ChatService);
        Listen(game.OnUserLeftGame, HandleOnUserLeftGame);
        Listen(game.OnStringTableMessage, id => ChatBox.Tell(MatchMarkup.NewsKey(id)));
        Listen(game.OnUserChosenName, HandleOnUserChosenName);
        Listen(game.OnInvalidName, reason => ChatBox.Tell($"GUI_INVALID_NAME_MESSAGE{reason}"));
        Listen(game.OnIdentify, message => ChatBox.AddMessage(message, "system"));
        Listen(chat.OnMessageReceived, HandleOnChatMessage);
        Listen(chat.OnDoNotSpam, type => ChatBox.Tell($"GUI_DO_NOT_SPAM_{type}"));
        Listen(chat.OnInvalidChatCommand, _ => ChatBox.TellCommands());
        Listen(ChatBox.OnChatInput, HandleOnChatInput);
    }

    void HandleOnUserLeftGame(Player player) =>
        ChatBox.Tell(player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME", ("name", BoldName(player.Name)));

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
