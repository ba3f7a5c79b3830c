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
        Listen(game.Heard<Server.StringTableMessage>(), message => ChatBox.Tell(MatchMarkup.NewsKey(message.StringTableId)));
        Listen(game.Heard<Server.UserChosenNameMessage>(), HandleOnUserChosenName);
        Listen(game.Heard<Server.InvalidNameMessage>(), message => ChatBox.Tell($"GUI_INVALID_NAME_MESSAGE{message.Reason}"));
        Listen(game.Heard<Server.IdentifyMessage>(), message => ChatBox.AddMessage(message.Message, "system"));
        Listen(chat.OnMessageReceived, HandleOnChatMessage);
        Listen(chat.OnDoNotSpam, type => ChatBox.Tell($"GUI_DO_NOT_SPAM_{type}"));
        Listen(chat.OnInvalidChatCommand, _ => ChatBox.TellCommands());
        Listen(ChatBox.OnChatInput, HandleOnChatInput);
    }

    void HandleOnUserLeftGame(Player player) =>
        ChatBox.Tell(player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME", ("name", BoldName(player.Name)));

    void HandleOnUserChosenName(Server.UserChosenNameMessage message)
    {
        var key = $"GAME_{message.StringTableId}";
        ChatBox.AddMessage($"{BoldName(message.PlayerName)} {l10n(key)}", l10nStyle(key));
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
