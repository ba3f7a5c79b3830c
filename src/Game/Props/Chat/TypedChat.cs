namespace Hollowmere.Game;

/// <summary>
/// The gate for all that the player says in a chat. It decides what may pass, answers commands, and tells the player why when something
/// may not. In a match there is more to heed: see <see cref="TypedMatchChat"/>.
/// </summary>
/// <param name="say">Sends a line to those who hear this chat. The chat service keeps back what is a command.</param>
/// <param name="muting">Who can be muted here, if anybody.</param>
public class TypedChat(ChatController chat, Action<string> say, Muting? muting = null) : Listener
{
    protected ChatController Chat => chat;

    public void Say(string text)
    {
        text = text.Trim();
        if (!LetPass(text)) return;
        if (muting is not null && ChatService.ReadIgnore(text) is var (name, isIgnored)) Ignore(muting, name, isIgnored);
        else say(text);
    }

    /// <summary>Lets this pass, which has no blanks around it, or tells the player why it may not be said now.</summary>
    /// <param name="isPaper">Whether a paper is read out. It is no command, even if it begins with a slash.</param>
    public virtual bool LetPass(string text, bool isPaper = false)
    {
        if (StringUtils.ContainsLink(text) && (isPaper || !IsToSystem(text))) return Refuse("GUI_CHAT_LINK_BLOCKED");
        return text != "";
    }

    /// <summary>Whether a line is a moderator's command, which may hold links. Who is a moderator is the server's to check.</summary>
    protected static bool IsToSystem(string text) => text.StartsWith("/system ", StringComparison.OrdinalIgnoreCase);

    protected override void Start()
    {
        Listen(chat.OnChatInput, Say);
        Listen(Services.ChatService.OnInvalidChatCommand, _ => TellCommands());
        Listen(Services.ChatService.OnUserWhispered, Whisper);
        Listen(Services.ChatService.OnIgnoreStatusChanged, Ignore);
        Listen(Services.ChatService.OnDoNotSpam, type => chat.Tell(MatchMarkup.Numbered("GUI_DO_NOT_SPAM_", type)));
    }

    protected virtual void TellCommands()
    {
        chat.AddMessage($"<b>{l10n("GUI_LOBBY_HELP")}</b>", ChatStyle.SystemMessage);
        int[] commands = muting is null ? [1] : [1, 3, 4];
        foreach (var number in commands) chat.AddMessage(l10n($"GUI_LOBBY_COMMAND_INSTRUCTION{number}"), ChatStyle.SystemMessage);
    }

    // Only in a match has everybody a seat.

    protected virtual void Whisper(int position, string message) => TellCommands();

    protected virtual void Ignore(int position, bool isIgnored) => TellCommands();

    protected bool Refuse(string key)
    {
        PlaySound(CommonSound.Error);
        chat.Tell(key);
        return false;
    }

    protected void RefuseToIgnoreSelf(bool isIgnored) => chat.Tell(isIgnored ? "GUI_CANNOT_IGNORE_SELF" : "GUI_CANNOT_UNIGNORE_SELF");

    /// <summary>The answer comes from the service, which is asked by buttons too.</summary>
    void Ignore(Muting muting, string typedName, bool isIgnored)
    {
        var name = muting.Members().FirstOrDefault(member => UserName.Same(member, typedName), typedName);
        if (UserName.Same(name, Services.UserService.UserInfo.Username)) RefuseToIgnoreSelf(isIgnored);
        else if (name != "") (isIgnored ? muting.Mute : muting.Unmute)(name);
    }
}

/// <summary>Mutes those around a player by their names.</summary>
public sealed record Muting(Func<IEnumerable<string>> Members, Action<string> Mute, Action<string> Unmute);
