/*
 * Feeds the chat box during the name picking. Start ties server messages and departures to
 * handlers; most go out as localised keys through Tell, while chosen names, identify messages and
 * player chat are added as ready text. Only player chat is filtered, and only it plays a sound.
 */
using static Hollowmere.Game.ChatManners;

namespace Hollowmere.Game;

/// <summary>What the chat shows while names are picked.</summary>
sealed class PreGameSceneChatListener(ChatController chatBox) : Listener
{
    static GameState Match => Services.GameService.ActiveGameState;

    protected override void Start()
    {
        var game = Services.GameService;
        Listen(game.OnUserLeftGame, HandleOnUserLeftGame);
        Listen(game.Heard<Server.StringTableMessage>(), message => chatBox.Tell(MatchMarkup.NewsKey(message.StringTableId)));
        Listen(game.Heard<Server.UserChosenNameMessage>(), HandleOnUserChosenName);
        Listen(game.Heard<Server.InvalidNameMessage>(), message =>
            chatBox.Tell(MatchMarkup.Numbered("GUI_INVALID_NAME_MESSAGE", message.Reason)));
        Listen(game.Heard<Server.IdentifyMessage>(), message => chatBox.AddMessage(message.Message, ChatStyle.SystemMessage));
        Listen(Services.ChatService.OnMessageReceived, HandleOnChatMessage);
    }

    /// <summary>
    /// A player without a name gets the wording that has no place for one.
    /// </summary>
    void HandleOnUserLeftGame(Player player) =>
        chatBox.Tell(player.Name == "" ? "GUI_SOMEONE_HAS_LEFT_THE_GAME" : "GUI_XHAS_LEFT_THE_GAME", ("name", BoldName(player.Name)));

    void HandleOnUserChosenName(Server.UserChosenNameMessage message)
    {
        // One key serves for both text and style: id 12 gives GAME_12.
        var key = $"GAME_{message.StringTableId}";
        chatBox.AddMessage($"{BoldName(message.PlayerName)} {l10n(key)}", l10nStyle(key));
    }

    void HandleOnChatMessage(Server.ChatBoxMessage line)
    {
        var text = line.Text.Trim();
        // The line is dropped, sound included, if nobody sits at that position, the sender is
        // ignored or the trimmed text is unfit.
        if (Match.PlayerAt(line.Position) is not { Ignored: false } sender || !IsFitToShow(text)) return;
        chatBox.AddUserMessage(NameOfSpeaker(line.Source == line.Position ? sender.Name : null, line.Source), text);
        PlaySound(CommonSound.Chat);
    }
}
