/*
 * Passes a typed line on to the chat service only if no check in MaySay stops it. The first check
 * that applies decides, and all but the one for an empty line tell the player why. Once started,
 * it also answers what the service raises: whispers meet checks of their own before they are sent,
 * and ignoring is written into the match. The name check leans on userHasChosenName, which is set
 * only by a message heard after Start.
 */
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The gate for all that the player says, typed or read from a paper. It tells them why when something may not pass.</summary>
public sealed class TypedChat(MatchChat chat) : MatchListener
{
    bool userHasChosenName;

    public void Say(string text)
    {
        if (MaySay(text = text.Trim())) Services.ChatService.SendMessage(text);
    }

    /// <param name="isPaper">A paper goes out in several lines, so a slash at its start excuses nothing.</param>
    public bool MaySay(string text, bool isPaper = false)
    {
        var isSystemCommand = !isPaper && ChatManners.IsToSystem(text);
        // Only "" is caught here, so blanks must be trimmed off beforehand, as Say does.
        if (text == "") return false;
        if (Match.CurrentPhase == Phase.PickNames && !userHasChosenName && !isSystemCommand) return Refuse("GUI_CHAT_CHOOSE_NAME");
        // Commands are not excepted: while the phase is Day, even a slash line from the living is
        // refused.
        if (Match is { CurrentPhase: Phase.Day, Me.IsAlive: true }) return Refuse("GUI_CHAT_BLOCKED");
        if (!isSystemCommand && StringUtils.ContainsLink(text)) return Refuse("GUI_CHAT_LINK_BLOCKED");
        // A typed slash line passes even for the blackmailed; Whisper checks for them again before
        // any words go out.
        if (!IsBlackmailed || Match.CurrentPhase == Phase.Defense || (text.StartsWith('/') && !isPaper)) return true;
        chat.Tell("GUI_CHAT_YOU_ARE_BLACKMAILED");
        return false;
    }

    static bool IsBlackmailed => Match.Me?.Tags.IsSet(PlayerTag.Blackmailed) == true;

    protected override void Start()
    {
        var service = Services.ChatService;
        Listen(Game.Heard<Server.UserChosenNameMessage>(), _ => userHasChosenName = true);
        Listen(service.OnUserWhispered, Whisper);
        Listen(service.OnIgnoreStatusChanged, Ignore);
        Listen(service.OnInvalidChatCommand, _ => chat.Box.TellCommands());
        Listen(service.OnDoNotSpam, type => chat.Hint($"GUI_DO_NOT_SPAM_{type}"));
    }

    /// <summary>
    /// A whisper of nothing but blanks is dropped without a hint.
    /// </summary>
    void Whisper(int position, string message)
    {
        if (IsBlackmailed) chat.Hint("GUI_BLACKMAILED_MESSAGING_DISALLOWED");
        else if (position == Match.Me?.Position) chat.Hint("GUI_CANNOT_WHISPER_SELF");
        else if (Match.PlayerAt(position) is null) chat.Box.TellCommands();
        else if (message.Trim() is not "" and var words) Services.ChatService.SendWhisper(position, words);
    }

    void Ignore(int position, bool isIgnored)
    {
        if (Match.PlayerAt(position) is not { } player) return;
        if (player == Match.Me) chat.Hint(isIgnored ? "GUI_CANNOT_IGNORE_SELF" : "GUI_CANNOT_UNIGNORE_SELF");
        else
        {
            Game.SetPlayerIgnored(player, isIgnored);
            chat.Hint(isIgnored ? "GUI_XHAS_BEEN_IGNORED" : "GUI_XHAS_BEEN_UNIGNORED", ("name", MatchMarkup.SeatName(player)));
        }
    }

    bool Refuse(string key)
    {
        PlaySound(CommonSound.Error);
        chat.Hint(key);
        return false;
    }
}
