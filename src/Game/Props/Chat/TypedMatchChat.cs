using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>
/// The same in a match: a name is needed first, the phase and a blackmailer have a say, and commands find a neighbour by number or name.
/// </summary>
/// <param name="log">Keeps what is worth reading again.</param>
public sealed class TypedMatchChat(ChatController chat, ChatController? log = null) : TypedChat(chat, Services.ChatService.SendMessage)
{
    bool hasAnybodyChosenName;

    /// <summary>What was said last, if it was a typed line: only the server knows whether anybody may hear it.</summary>
    string lastLine = "";

    static IGameService Game => Services.GameService;

    static GameState Match => Game.ActiveGameState;

    static bool IsBlackmailed => Match.Me?.Tags.IsSet(PlayerTag.Blackmailed) == true;

    /// <summary>Remembers the line, too, and gives back one that can soon be said.</summary>
    public override bool LetPass(string text, bool isPaper = false)
    {
        if (Chat.IsHushed) return false;
        lastLine = isPaper || text.StartsWith('/') ? "" : text;
        if (Match.CurrentPhase == Phase.PickNames && !hasAnybodyChosenName && text != "" && !IsToSystem(text))
            return Refuse("GUI_CHAT_CHOOSE_NAME");
        // This phase is only the morning, while the deaths are told.
        if (Match is { CurrentPhase: Phase.Day, Me.IsAlive: true })
        {
            if (!isPaper) Chat.GiveBack(text);
            return Refuse("GUI_CHAT_BLOCKED");
        }
        if (!base.LetPass(text, isPaper)) return false;
        if (!IsBlackmailed || Match.CurrentPhase == Phase.Defense || (text.StartsWith('/') && !isPaper)) return true;
        Chat.Tell("GUI_CHAT_YOU_ARE_BLACKMAILED");
        log?.Tell("GUI_CHAT_YOU_ARE_BLACKMAILED");
        return false;
    }

    protected override void Start()
    {
        base.Start();
        Listen(Game.Heard<Server.UserChosenNameMessage>(), _ => hasAnybodyChosenName = true);
        // What one trial has left unsaid is not meant for the next, nor for the night. What was said too early in the morning can wait.
        Listen(Game.Heard<Server.TrialNotGuiltyMessage>(), _ => Chat.DropGivenBack());
        Listen(Game.OnNightTransition, _ => Chat.DropGivenBack());
        Listen(Game.Heard<Server.StringTableMessage>(), refusal =>
        {
            if ((Notice)refusal.StringTableId == Notice.OnlyTheAccusedSpeaks) Chat.GiveBack(lastLine);
        });
    }

    protected override void TellCommands()
    {
        string[] help =
            ["GUI_GAME_CHAT_HELP", "GUI_GAME_CHAT_CMD", "GUI_GAME_CHAT_WHISPER", "GUI_GAME_CHAT_IGNORE", "GUI_GAME_CHAT_UNIGNORE"];
        foreach (var key in help) Chat.Tell(key);
    }

    protected override void Whisper(int position, string message)
    {
        if (IsBlackmailed) Chat.Tell("GUI_BLACKMAILED_MESSAGING_DISALLOWED");
        else if (position == Match.Me?.Position) Chat.Tell("GUI_CANNOT_WHISPER_SELF");
        else if (Match.PlayerAt(position) is null) TellCommands();
        else if (message.Trim() is not "" and var words) Services.ChatService.SendWhisper(position, words);
    }

    protected override void Ignore(int position, bool isIgnored)
    {
        if (Match.PlayerAt(position) is not { } player) return;
        if (player == Match.Me)
        {
            RefuseToIgnoreSelf(isIgnored);
            return;
        }
        Game.SetPlayerIgnored(player, isIgnored);
        Chat.Tell(isIgnored ? "GUI_XHAS_BEEN_IGNORED" : "GUI_XHAS_BEEN_UNIGNORED", ("name", MatchMarkup.SeatName(player)));
    }
}
