using System.Text.RegularExpressions;

namespace Hollowmere.Core;

public sealed partial class ChatService : IChatService
{
    /// <summary>The highest seat that a whisper can name: one byte carries the seat plus one. The player may type any number.</summary>
    const int LastSendablePosition = 254;

    readonly INetworkService network;
    readonly Func<IEnumerable<Player>> players;
    readonly ServiceLogger logger;

    public ChatService(INetworkService network, Func<IEnumerable<Player>> players, ServiceLogger logger)
    {
        (this.network, this.players, this.logger) = (network, players, logger);
        network.RegisterCallback<Server.ChatBoxMessage>(OnMessageReceived.Raise);
        network.RegisterCallback<Server.ModeratorMessage>(message =>
        {
            AfkToggleAllowed |= message.MessageInfo.MessageId == Server.ModeratorMessage.Summary;
            OnModeratorMessageReceived.Raise(message.MessageInfo);
        });
        network.RegisterCallback<Server.SystemMessage>(message => OnSystemMessageReceived.Raise(message.Message));
        network.RegisterCallback<Server.DoNotSpamMessage>(message => OnDoNotSpam.Raise(message.SpamType));
    }

    [GeneratedRegex(@"/(\w+)(.*)")]
    private static partial Regex CommandPattern { get; }

    /// <summary>Replaces each "&lt;", so that nobody's words are taken for markup.</summary>
    public static string ReplaceOpenCaret(string text) => text.Replace('<', '«');

    /// <summary>
    /// "/ignore NAME" and "/unignore NAME", as a lobby and a party take them: in any letter case, and by name alone. Where players have
    /// seats, <see cref="SendMessage"/> reads them.
    /// </summary>
    public static (string Name, bool IsIgnored)? ReadIgnore(string text)
    {
        var typed = text.ToLowerInvariant();
        if (Array.Find(["/ignore", "/unignore"], typed.StartsWith) is not { } command) return null;
        var name = typed.Replace(command + " ", "").Trim();
        return (name == command ? "" : name, command == "/ignore");
    }

    public static bool IsWhisper(string text) =>
        text.StartsWith('/') && CommandPattern.Match(text).Groups[1].Value is "whisper" or "w";

    /// <summary>A whisper that says to whom, and no more.</summary>
    public static bool IsEmptyWhisper(string text) => IsWhisper(text) && text.Trim().Count(char.IsWhiteSpace) < 2;

    public override void SendMessage(string text)
    {
        if (!ProcessMessage(text)) network.SendMessage(new Client.ChatMessage(ReplaceOpenCaret(text)));
    }

    public override void SendPartyMessage(string text)
    {
        if (!ProcessMessage(text)) network.SendMessage(new Client.PartyMessage(ReplaceOpenCaret(text)));
    }

    public override void SendWhisper(int position, string text)
    {
        if (position is >= 0 and <= LastSendablePosition) network.SendMessage(new Client.PrivateMessage(position, ReplaceOpenCaret(text)));
    }

    public override void SendSystemCommand(int command, string args) => network.SendMessage(new Client.SystemCommandMessage(command, args));

    /// <summary>Carries out a line that begins with a slash. False for ordinary chat.</summary>
    bool ProcessMessage(string text)
    {
        if (!text.StartsWith('/')) return false;
        var match = CommandPattern.Match(text);
        var (command, args) = (match.Groups[1].Value, match.Groups[2].Value.Trim());
        var isUnderstood = command switch
        {
            "whisper" or "w" => Whisper(args),
            "system" => RunSystemCommand(args),
            "ignore" => WhateverHappens(() => Ignore(args, true)),
            "unignore" => WhateverHappens(() => Ignore(args, false)),
            "repick" => WhateverHappens(OnUserVotedRepick.Raise),
            _ => false,
        };
        if (!isUnderstood) OnInvalidChatCommand.Raise(command);
        return true;
    }

    bool Whisper(string args)
    {
        if (args.Split(' ', 2) is [var first, var text] && int.TryParse(first, out var number))
        {
            if (number > 0) OnUserWhispered.Raise(number - 1, text);
            return number > 0;
        }
        // Names may hold blanks: the longest that leaves something to say wins.
        for (var end = args.LastIndexOf(' '); end > 0; end = args.LastIndexOf(' ', end - 1))
        {
            if (GetPlayerPosition(args[..end]) is not { } position) continue;
            OnUserWhispered.Raise(position, args[(end + 1)..]);
            return true;
        }
        return false;
    }

    void Ignore(string args, bool isIgnored)
    {
        if (GetPlayerPosition(args) is { } position) OnIgnoreStatusChanged.Raise(position, isIgnored);
    }

    /// <summary>Runs a command. Always true, because the line was understood even if a listener fails.</summary>
    bool WhateverHappens(Action command)
    {
        try { command(); }
        catch (Exception failure) { logger.LogException(failure); }
        return true;
    }

    bool RunSystemCommand(string args)
    {
        var words = args.Split(' ', 2);
        if (SystemCommand.Named(words[0]) is not { } command) return false;
        var typed = words.ElementAtOrDefault(1);
        if (typed is null && command.CommandId == SystemCommand.ClearChat) OnClearChat.Raise();
        else if (typed is null && command.CommandId == SystemCommand.ExtendAfk) OnExtendAFK.Raise();
        else SendSystemCommand(command.CommandId, command.FixedArgument ?? typed ?? "");
        return true;
    }

    int? GetPlayerPosition(string numberOrName)
    {
        if (int.TryParse(numberOrName, out var number) && number is >= 1 and <= GameState.MostSeats) return number - 1;
        if (numberOrName == "") return null;
        return players().FirstOrDefault(player => numberOrName.Equals(player.Name, StringComparison.OrdinalIgnoreCase))?.Position;
    }
}
