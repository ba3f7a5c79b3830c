using static Hollowmere.Core.GameState;
using static Hollowmere.Protocol.Server.ChatBoxMessage;

namespace Hollowmere.Game;

// What players and moderators say.
public sealed partial class GameSceneChatListener
{
    static readonly char[] WordEnds = [' ', ',', '.', '?', '~', '-', ';', '&', '|'];

    void FollowTalk()
    {
        var chat = Services.ChatService;
        Listen(chat.OnMessageReceived, Hear);
        Listen(chat.OnModeratorMessageReceived, info => Chat.Write(ModeratorHelper.GetModeratorMessage(info), ChatStyle.Moderator));
        Listen(chat.OnSystemMessageReceived, message =>
        {
            if (string.IsNullOrEmpty(message)) Logger.LogWarning("SystemMessage received in AddMessage was null.");
            else Chat.Write(new ChatMessage(message, ChatStyle.Moderator, l10n("GUI_SYSTEM_MESSAGE")));
        });
        Listen(Game.Heard<Server.IdentifyMessage>(), answer => Chat.Write(answer.Message, ChatStyle.SystemMessage));
        Listen(Game.Heard<Server.TauntResultMessage>(), taunt =>
        {
            Chat.Hint(MatchMarkup.Numbered("GUI_TAUNT_RESULT_MESSAGE", taunt.Result));
            if (taunt.Result != Server.TauntResultMessage.Done) PlaySound(CommonSound.Error);
        });
        Listen(Game.Heard<Server.NotifyPrivateMessage>(), whisper =>
        {
            if (!IsIgnored(whisper.FromPosition)) TellOf(whisper.FromPosition, whisper.ToPosition, "GUI_XIS_WHISPERING_TO_Y");
        });
        Listen(Game.Heard<Server.PrivateMessage>(), HearWhisper);
    }

    void HearWhisper(Server.PrivateMessage whisper)
    {
        var (seat, text) = (whisper.Position, whisper.Message);
        switch (whisper.SourceType)
        {
            case Server.PrivateMessage.Sent: Whisper(text, "GUI_PRIVATE_MESSAGE_TO_X", ("name", SeatName(seat))); break;
            case Server.PrivateMessage.Received when !IsMe(seat) && !IsIgnored(seat):
                Whisper(text, "GUI_PRIVATE_MESSAGE_FROM_X", ("name", SeatName(seat)));
                break;
            case Server.PrivateMessage.Overheard:
                Whisper(text, "GUI_PRIVATE_MESSAGE_FROM_XTO_Y", ("name1", SeatName(seat)), ("name2", SeatName(whisper.Position2)));
                break;
        }
    }

    void Whisper(string message, string key, params (string Name, object? Value)[] names)
    {
        Chat.Write($"{l10n(key, names)} {Markup.Defuse(message)}", l10nStyle(key));
        PlaySound("Sound/Game/WhisperSound");
    }

    void Hear(Server.ChatBoxMessage line)
    {
        if (!ChatManners.IsFitToShow(line.Text) || IsIgnored(line.Position)) return;
        var text = line.Text.Trim();
        var channel = line.Source switch { AsJailor => "jailor", AsMedium => "medium", AsVampire => "vampire", _ => null };
        var speaker = channel is null ? Match.PlayerAt(line.Position) : null;
        var style = channel ?? (speaker is { IsAlive: false } ? "dead_chat" : "");
        var label = ChatManners.NameOfSpeaker(speaker?.Name, line.Source);
        Chat.Write(ChatMessage.Typed(label, text, style, speaker?.Position ?? -1) with { IsMention = style == "" && MentionsMe(text) });
        // Until then the pre-game scene is in front, and has a chat of its own.
        if (Match.CurrentPhase >= Phase.FirstDayTransition) PlaySound(CommonSound.Chat);
    }

    static bool MentionsMe(string text) =>
        Match is { CurrentPhase: >= Phase.FirstDay and <= Phase.LastWords, Me: { } me }
        && text.Split(WordEnds).Contains($"{me.Position + 1}");
}
