using static Hollowmere.Game.ChatManners;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>What the chat shows while names are picked.</summary>
sealed class PreGameSceneChatListener(ChatController chatBox) : Listener
{
    static GameState Match => Services.GameService.ActiveGameState;

    protected override void Start()
    {
        var game = Services.GameService;
        Listen(game.OnUserLeftGame, HandleOnUserLeftGame);
        Listen(game.OnStringTableMessage, id => chatBox.Tell(MatchMarkup.NewsKey(id)));
        Listen(game.OnUserChosenName, HandleOnUserChosenName);
        Listen(game.OnInvalidName, reason => chatBox.Tell($"GUI_INVALID_NAME_MESSAGE{reason}"));
        Listen(game.OnIdentify, message => chatBox.AddMessage(message, "system"));
        Listen(Services.ChatService.OnMessageReceived, HandleOnChatMessage);
    }

    void HandleOnUserLeftGame(Player player) =>
        chatBox.Tell(player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME", ("name", BoldName(player.Name)));

    void HandleOnUserChosenName(int position, string name, int stringTableId)
    {
        var key = $"GAME_{stringTableId}";
        chatBox.AddMessage($"{BoldName(name)} {l10n(key)}", l10nStyle(key));
    }

    void HandleOnChatMessage(int position, string text, int source)
    {
        text = text.Trim();
        if (Match.PlayerAt(position) is not { Ignored: false } sender || !IsFitToShow(text)) return;
        chatBox.AddUserMessage(NameOfSpeaker(source == position ? sender.Name : null, source), text);
        // From the first dawn on, the match's own chat makes the sound.
        if (Match.CurrentPhase < Phase.FirstDayTransition) PlaySound(CommonSound.Chat);
    }
}
