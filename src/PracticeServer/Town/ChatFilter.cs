using System.Text.RegularExpressions;

namespace Hollowmere.PracticeServer;

/// <summary>Stars out rude words, in every language of the town, for those who have asked for it.</summary>
static class ChatFilter
{
    static Regex Rude => field ??= new($@"\b({string.Join('|', BotLines.Load("en")["rude"].Concat(BotLines.Load("de")["rude"]))})\b",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);

    /// <summary>A line as this account is to read it.</summary>
    public static string Filtered(this Account reader, string line) =>
        reader.Settings.ChatFilterEnabled ? Rude.Replace(line, word => new('*', word.Length)) : line;

    /// <summary>The message itself unless it is talk. It is never changed, because others are sent it too.</summary>
    public static Server.BaseMessage Filtered(this Account reader, Server.BaseMessage message) => message switch
    {
        Server.ChatBoxMessage chat => new Server.ChatBoxMessage
        {
            Position = chat.Position, Source = chat.Source, UseAccountName = chat.UseAccountName, Text = reader.Filtered(chat.Text),
        },
        Server.PrivateMessage whisper => new Server.PrivateMessage
        {
            SourceType = whisper.SourceType, Position = whisper.Position, Position2 = whisper.Position2,
            Message = reader.Filtered(whisper.Message),
        },
        Server.AfterGameScreenChatMessage chat =>
            new Server.AfterGameScreenChatMessage { Position = chat.Position, Message = reader.Filtered(chat.Message) },
        Server.PartyChatMessage chat => new Server.PartyChatMessage { From = chat.From, Message = reader.Filtered(chat.Message) },
        _ => message,
    };
}
