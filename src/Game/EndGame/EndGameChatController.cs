/*
 * Turns what happens in the lobby into lines of one chat panel. Start subscribes to the services'
 * events, starts the listeners for typed and moderator chat, tells of the player's own arrival and
 * then runs the countdown. Events that carry a seat are resolved to a member through data, which
 * is read once at construction, so the match data must be there by then.
 */
using static Hollowmere.Game.ChatManners;

namespace Hollowmere.Game;

/// <summary>The chat after a match, and the countdown to its end. It listens from the start, so that no line is missed.</summary>
public sealed partial class EndGameChatController : UIController
{
    /// <summary>Our count ends this long before the server's.</summary>
    const int SecondsEarly = 8;

    readonly EndGameData data = Services.GameService.ActiveEndGameData;

    public EndGameChatController() => InitializeComponent();

    protected override void Start()
    {
        Logger.Log("Starting EndGameChatListener.");
        var game = Services.GameService;
        Listen(game.Heard<Server.AfterGameScreenChatMessage>(), line => HandleOnAfterGameScreenChat(line.Position, line.Message));
        // Any status but Joined is told as leaving, Disconnected included.
        Listen(game.OnEndGamePartyMemberStatusChanged, (seat, status) =>
            TellOf(seat, status == EndGamePartyMemberStatus.Joined ? "GUI_END_GAME_HAS_JOINED" : "GUI_END_GAME_HAS_LEFT"));
        Listen(game.OnUserDisconnected, player => TellOf(player.Position, "GUI_XHAS_LEFT_THE_GAME"));
        Listen(game.OnUserLeftGame, player => TellOf(player.Position, "GUI_XHAS_LEFT_THE_GAME"));
        Listen(game.OnEndGamePlayerReported, report =>
            Chat.Tell("GUI_REPORT_FILED_AGAINST_PLAYER", ("player", Markup.Defuse(report.PlayerName))));
        Listen(Services.FriendService.OnAddFriendRequest, isSent =>
        {
            if (isSent && Services.FriendService.AskedEachOther is { } friend)
                Chat.Tell("GUI_FRIEND_MUTUAL", ("name", Markup.Defuse(friend.UserName)));
            else Chat.Tell(isSent ? "GUI_END_GAME_FRIEND_ASKED" : "GUI_END_GAME_FRIEND_REFUSED");
        });
        StartAll(new TypedChat(Chat, Services.ChatService.SendMessage), new ModeratorChatListener(Chat));
        TellOf(Services.UserService.UserInfo.Username, "GUI_END_GAME_HAS_JOINED");
        // With 68 seconds from the server the count starts at 60, and with 8 or fewer the closing
        // line comes at once.
        Run(CountDown(Clock.Time + data.EndGameTimeSeconds - SecondsEarly));
    }

    /// <summary>
    /// Gives the text key for a second worth announcing, else null. The arm for 60 must precede the
    /// one for multiples of 30: 90 gives minutes, 60 the single minute, 45 nothing, and 4 seconds.
    /// </summary>
    static string? AnnouncementAt(int seconds) => seconds switch
    {
        60 => "GUI_MINUTE_LEFT",
        > 60 when seconds % 30 == 0 => "GUI_MINUTES_LEFT",
        <= 5 or 10 or 15 or 20 or 25 or 30 => "GUI_SECONDS_LEFT",
        _ => null,
    };

    IEnumerable<Wait> CountDown(double end)
    {
        while (Left() is > 0 and var seconds)
        {
            if (AnnouncementAt(seconds) is { } key)
                Announce(TimeUtils.ConvertToDHMSwLargestTwoElements(seconds, false, false) + l10n(key));
            // Sleeps until the rounded number changes, so that a number is announced once, however
            // many frames it lasts.
            yield return Wait.Until(() => Left() != seconds);
        }
        Announce(l10n("GUI_CLOSING_END_GAME_LOBBY"));

        // Reckoned from the clock each time, so delays between frames do not add up; 59.6 counts
        // as 60.
        int Left() => (int)Math.Round(end - Clock.Time);
    }

    void HandleOnAfterGameScreenChat(int seat, string message)
    {
        if (!IsFitToShow(message) || data.GetPlayerInfo(seat) is not { } member) return;
        Chat.AddUserMessage(member.OriginalName, message.Trim(), ChatStyle.UserChat);
        PlaySound(CommonSound.Chat);
    }

    /// <summary>
    /// A seat that the match data does not know is passed over in silence.
    /// </summary>
    void TellOf(int seat, string key)
    {
        if (data.GetPlayerInfo(seat) is { } member) TellOf(member.AccountName, key);
    }

    /// <summary>Some of these texts say "%x%", others "%name%".</summary>
    void TellOf(string account, string key) =>
        Chat.AddMessage(l10n(key, ("x", BoldName(account)), ("name", BoldName(account))), ChatStyle.SystemMessage);

    void Announce(string line) => Chat.AddMessage($"<b>{line}</b>", ChatStyle.ServerMessage);
}
