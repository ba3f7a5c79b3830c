namespace Hollowmere.Game;

/// <summary>The talk after the play, and the count to its end. It listens from the splash on, so that no line is missed.</summary>
public sealed partial class EndGameChatController : UIController
{
    /// <summary>Our count ends this long before the server's.</summary>
    const int SecondsEarly = 8;

    readonly EndGameData data = Services.GameService.ActiveEndGameData;

    public EndGameChatController() => InitializeComponent();

    protected override void Start()
    {
        var game = Services.GameService;
        Listen(game.OnAfterGameScreenChat, HandleOnAfterGameScreenChat);
        Listen(game.OnEndGamePartyMemberStatusChanged, (seat, status) =>
            TellOf(seat, status == EndGamePartyMemberStatus.Joined ? "GUI_END_GAME_HAS_JOINED" : "GUI_END_GAME_HAS_LEFT"));
        Listen(game.OnUserDisconnected, player => TellOf(player.Position, "GUI_XHAS_LEFT_THE_GAME"));
        Listen(game.OnUserLeftGame, player => TellOf(player.Position, "GUI_XHAS_LEFT_THE_GAME"));
        Listen(game.OnEndGamePlayerReported, report =>
            Say("GUI_REPORT_FILED_AGAINST_PLAYER", ("player", Markup.Defuse(report.PlayerName))));
        Listen(Services.FriendService.OnAddFriendRequest, isSent =>
            Say(isSent ? "GUI_END_GAME_FRIEND_ASKED" : "GUI_END_GAME_FRIEND_REFUSED"));
        Listen(Services.ChatService.OnDoNotSpam, type => Say($"GUI_DO_NOT_SPAM_{type}"));
        Listen(Chat.OnChatInput, HandleOnChatInput);
        TellOf(Services.UserService.UserInfo.Username, "GUI_END_GAME_HAS_JOINED");
        Run(CountDown(Clock.Time + data.EndGameTimeSeconds - SecondsEarly));
    }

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
                Chat.AddMessage(TimeUtils.ConvertToDHMSwLargestTwoElements(seconds, false, false) + l10n(key), "server");
            yield return Wait.Until(() => Left() != seconds);
        }
        Chat.AddMessage(l10n("GUI_CLOSING_END_GAME_LOBBY"), "server");

        int Left() => (int)Math.Round(end - Clock.Time);
    }

    void HandleOnAfterGameScreenChat(int seat, string message)
    {
        var text = message.Trim();
        if (text == "" || StringUtils.ContainsLink(text) || data.GetPlayerInfo(seat) is not { } member) return;
        Chat.AddUserMessage(member.OriginalName, text, "user");
        PlaySound("Sound/Common/ChatboxSound");
    }

    void HandleOnChatInput(string text)
    {
        if (text.StartsWith("/system ", StringComparison.OrdinalIgnoreCase) || !StringUtils.ContainsLink(text))
        {
            Services.ChatService.SendMessage(text);
            return;
        }
        PlaySound("Sound/Common/Error");
        Say("GUI_CHAT_LINK_BLOCKED");
    }

    void TellOf(int seat, string key)
    {
        if (data.GetPlayerInfo(seat) is { } member) TellOf(member.AccountName, key);
    }

    void TellOf(string account, string key)
    {
        var name = $"<b>{Markup.Defuse(account)}</b>";
        Chat.AddMessage(l10n(key, ("x", name), ("name", name)), "system");
    }

    void Say(string key, params (string, object?)[] placeholders) => Chat.AddMessage(l10n(key, placeholders), l10nStyle(key));
}
