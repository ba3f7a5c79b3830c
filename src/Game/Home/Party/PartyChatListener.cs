/*
 * Turns party signals from the friend service into chat lines. Start subscribes to them; the
 * handlers filter what they get and write through Chat, which builds the chat on first use and
 * connects its typed lines to the party. Leaving the party empties the chat but keeps it for the
 * next one.
 */
using static Hollowmere.Game.ChatManners;
using static Hollowmere.Game.ChatStyle;
using static Hollowmere.Protocol.Server.HostSetPartyConfigsMessage;

namespace Hollowmere.Game;

/// <summary>Sends what is typed at the party's table, and writes down what happens there, also while the player looks elsewhere.</summary>
sealed class PartyChatListener : Listener
{
    /// <summary>
    /// Null until Chat is first read. Code that must not build a chat only to empty it asks this
    /// field instead.
    /// </summary>
    ChatController? chatController;

    /// <summary>Built at the first need: most visits home see no party.</summary>
    public ChatController Chat => chatController ??= NewChat();

    static IFriendService Friends => Services.FriendService;

    /// <summary>Whether a line is one to show.</summary>
    public static bool IsHeard(PartyChatMessageData line) =>
        !string.IsNullOrWhiteSpace(line.Message) && !Friends.IsMuted(line.From);

    protected override void Start()
    {
        Logger.Log("Starting PartyChatListener.");
        Listen(Friends.OnPartyChatMessage, HandleOnPartyChatMessage);
        Listen(Friends.OnPartyStatusChanged, HandleOnPartyStatusChanged);
        Listen(Friends.OnUpdateYouArePartyHost, TellOfOwnCrown);
        Listen(Friends.OnNewPartyHost, member =>
        {
            // The player's own promotion is left out, because OnUpdateYouArePartyHost reports it
            // through TellOfOwnCrown.
            if (member.IsHost && !member.IsMe) TellOf(member.Username, "GUI_IS_NOW_THE_HOST");
        });
        Listen(Friends.OnPartyMemberKicked, member => TellOf(member.Username, "GUI_KICKED_FROM_PARTY"));
        Listen(Friends.OnPartyMemberHasInvitePower, member =>
        {
            if (member.HasInvitePowers) TellOf(member.Username, "GUI_HAS_INVITE_POWER");
        });
        Listen(Friends.OnPartyMemberInviteUpdated, HandleOnPartyMemberInviteUpdated);
        Listen(Friends.OnHostSetPartyConfigs, HandleOnHostSetPartyConfigs);
        Listen(Friends.OnPartyMemberIgnored, (name, isMuted) => Chat.TellOfMute(name, isMuted));
        Logger.Log("PartyChatListener listeners added.");
        Lifetime.Register(() => Logger.Log("PartyChatListener listeners removed."));
    }

    /// <summary>
    /// Muting gets the member names through a lambda, so that it can ask for the members of the
    /// moment and not those at building time. The typing side is tied to this listener's Lifetime.
    /// </summary>
    ChatController NewChat()
    {
        var chat = new ChatController { IsKeyboardHome = true };
        var muting = new Muting(
            () => Friends.PartyMembers.Select(member => member.Username), Friends.MutePartyMember, Friends.UnmutePartyMember);
        new TypedChat(chat, Services.ChatService.SendPartyMessage, muting).Start(Lifetime);
        return chat;
    }

    /// <summary>
    /// Blank lines and those of muted senders drop out before the sound, so they are not heard
    /// either.
    /// </summary>
    void HandleOnPartyChatMessage(PartyChatMessageData line)
    {
        if (!IsHeard(line)) return;
        PlaySound(CommonSound.Chat);
        Chat.AddUserMessage(line.From, line.Message.Trim(), UserChat);
    }

    /// <summary>
    /// On joining, only a host gets a line. On leaving, inParty is false, so no host line is
    /// written whatever IAmPartyHost still says.
    /// </summary>
    void HandleOnPartyStatusChanged(bool inParty)
    {
        TellOfOwnCrown(inParty && Friends.IAmPartyHost);
        if (inParty) return;
        Logger.Log("Clearing old party chats.");
        chatController?.Clear();
        // A line that was begun for these guests is not to be finished before the next ones.
        chatController?.DropLine();
    }

    void HandleOnPartyMemberInviteUpdated(PartyMemberInvite invite)
    {
        Logger.Log("Entered PartyChatListener.HandleOnPartyMemberInviteUpdated. "
            + $"Member: <b>{invite.Username}</b> | Status: <b>{invite.Status}</b>");
        // Other statuses, such as Pending or Denied, write nothing here.
        switch (invite.Status)
        {
            case PartyMemberInviteStatus.Accepted: TellOf(invite.Username, "GUI_JOINED_THE_PARTY"); break;
            case PartyMemberInviteStatus.Left: TellOf(invite.Username, "GUI_LEFT_THE_PARTY", ErrorMessage); break;
            case PartyMemberInviteStatus.Locale: Chat.Complain(About(invite.Username, "GUI_USER_LOCALE_DIFFERS")); break;
        }
    }

    /// <summary>
    /// A result other than the two refusals leaves no line. A refused brand gives four complaints,
    /// from the keys ending in FAIL, FAIL2, FAIL3 and FAIL4.
    /// </summary>
    void HandleOnHostSetPartyConfigs(Server.HostSetPartyConfigsMessage answer)
    {
        if (answer.Result == ModeRefused)
            Chat.Complain($"{l10n("GUI_PARTY_GAME_MODE_FAIL")} {answer.GameMode} Brand: {answer.Brand} Result: {answer.Result}");
        else if (answer.Result == BrandRefused)
            foreach (var number in (string[])["", "2", "3", "4"]) Chat.Complain(l10n($"GUI_PARTY_SWITCH_BRAND_FAIL{number}"));
    }

    void TellOfOwnCrown(bool isHost)
    {
        if (isHost) Chat.AddMessage(l10n("GUI_YOU_ARE_NOW_THE_HOST"), ServerMessage);
    }

    void TellOf(string name, string key, string style = ServerMessage) => Chat.AddMessage(About(name, key), style);

    /// <summary>
    /// TrimStart lets a translation begin with a space without doubling the one written here.
    /// </summary>
    static string About(string name, string key) => $"{BoldName(name)} {l10n(key).TrimStart()}";
}
