using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>Stars out what is rude in a player's town, for those who have asked for it.</summary>
static class ChatFilter
{
    static readonly ConcurrentDictionary<BotLines, Regex> Rude = [];

    /// <summary>
    /// A message as this account is to read it: itself, unless players have written in it. It is never changed, because others are sent it
    /// too.
    /// </summary>
    public static Server.BaseMessage For(Account reader, Server.BaseMessage message)
    {
        return !reader.Settings.ChatFilterEnabled ? message : message switch
        {
            Server.ChatBoxMessage chat => new Server.ChatBoxMessage
            {
                Position = chat.Position, Source = chat.Source, UseAccountName = chat.UseAccountName, Text = Swept(chat.Text),
            },
            Server.PrivateMessage whisper => new Server.PrivateMessage
            {
                SourceType = whisper.SourceType, Position = whisper.Position, Position2 = whisper.Position2,
                Message = Swept(whisper.Message),
            },
            Server.AfterGameScreenChatMessage chat =>
                new Server.AfterGameScreenChatMessage { Position = chat.Position, Message = Swept(chat.Message) },
            Server.PartyChatMessage chat => new Server.PartyChatMessage { From = chat.From, Message = Swept(chat.Message) },
            Server.FriendMessage { IsSelfMessage: false } letter =>
                new Server.FriendMessage { AccountId = letter.AccountId, Message = Swept(letter.Message) },
            Server.TellLastWillMessage { WillText: { } text } will => new Server.TellLastWillMessage
            {
                Position = will.Position, HasLastWill = will.HasLastWill, CoveredInBlood = will.CoveredInBlood, WillText = Swept(text),
            },
            Server.TellJanitorTargetsWillMessage will =>
                new Server.TellJanitorTargetsWillMessage { Position = will.Position, Will = Swept(will.Will) },
            Server.DeathNoteMessage { DeathNote: { } text } note =>
                new Server.DeathNoteMessage { Position = note.Position, HasLastWill = note.HasLastWill, DeathNote = Swept(text) },
            _ => message,
        };

        string Swept(string text) => Rude.GetOrAdd(BotLines.InTownOf(reader), WordsIn).Replace(text, word => new('*', word.Length));
    }

    static Regex WordsIn(BotLines town) =>
        new($@"\b({string.Join('|', town["swept"])})\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
}
