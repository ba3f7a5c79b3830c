namespace Hollowmere.PracticeServer;

// Asking, being asked, and answering a friend's lines in the friend's language.
public sealed partial class Regular
{
    // What it listens for, in this order; "friend.X" is the answer to "hear.X".
    static readonly string[] Subjects = ["bye", "thanks", "tip", "how", "play", "greeting"];

    /// <summary>How many regulars ask the same player to be friends while the town is open. None of them asks twice.</summary>
    const int MostRequests = 2;

    readonly HashSet<Account> asked = [];
    string? lastLine;

    public void Ask(Account player)
    {
        if (Account.Visitor is not null && regulars.Count(regular => regular.asked.Contains(player)) < MostRequests && asked.Add(player))
            Send(new Client.FriendAddMessage(player.Name));
    }

    void LearnFriendship()
    {
        On<Server.FriendRequestNotificationMessage>(news => news.notifications.ForEach(Consider));
        On<Server.AddFriendMessage>(news => Write(news.Friend.AccountId, _ => "friend.new"));
        On<Server.ConfirmFriendRequestMessage>(news => Write(news.AccountID, _ => "friend.new"));
        On<Server.FriendMessage>(line =>
        {
            if (line.IsSelfMessage || town.Accounts.Find(line.AccountId) is not { } friend) return;
            Account.Knows.Letters.Clear();
            if (PartyOrders.WantsAParty(line.Message, BotLines.For(friend)) && CanAskOut(friend)) AskOut(friend);
            else Write(friend.Id, lines => AnswerTo(line.Message, lines));
        });
    }

    void Consider(FriendRequest request) => Send(Shuns(town.Accounts.Find(request.AccountId))
        ? new Client.FriendDeclineMessage(request.AccountId)
        : new Client.FriendConfirmMessage(request.AccountId, request.UserName));

    bool Shuns(Account? other) => personality.ShunsNewcomers && other is { Matches.Played: 0 };

    /// <summary>Now and then it takes a liking to a player, and asks once the match has closed.</summary>
    void Meet(Match match)
    {
        var players = match.Village.Setup.Humans.OfType<Participant>().Select(player => player.Account);
        if (random.Chance(0.25) && random.OneOf(players) is { } liked) match.OnClosed.Listen(() => Soon(() => Ask(liked)));
    }

    static string AnswerTo(string line, BotLines lines) =>
        Subjects.FirstOrDefault(subject => Phrases.Says(line, lines[$"hear.{subject}"])) is { } heard ? $"friend.{heard}"
        : line.Contains('?') ? "friend.question" : "friend.talk";

    void Write(int friendId, Func<BotLines, string> topic)
    {
        if (town.Accounts.Find(friendId) is not { } friend) return;
        if (Status == ActivityStatus.AFK) Status = ActivityStatus.Online;
        var lines = BotLines.For(friend);
        Send(new Client.FriendMessage(friend.Name, LineFor(friend, topic(lines))));
    }

    /// <summary>A line that is neither the last one it said nor, if there is a choice, the last one of another regular.</summary>
    string LineFor(Account listener, string topic)
    {
        var lines = BotLines.For(listener)[topic];
        lastLine = random.Shuffled(lines)
            .MinBy(line => (line == lastLine, regulars.Any(regular => regular.lastLine == line)))!;
        return lastLine.Replace("{name}", listener.Name);
    }
}
