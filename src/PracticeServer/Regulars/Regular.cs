namespace Hollowmere.PracticeServer;

/// <summary>
/// A bot with an account. To the town it is a visitor like any other: it hears what a client would hear (<see cref="On"/>) and answers
/// with what a client would send (<see cref="Send"/>). Each theme that it knows is a file of its own.
/// </summary>
public sealed partial class Regular
{
    readonly TownBase town;
    readonly RegularThemes themes;
    readonly IReadOnlyList<Regular> regulars;
    readonly BotPersonality personality;
    readonly Random random;
    readonly Signal<Server.BaseMessage> onHeard = new();
    double staysUntil;

    internal Regular(
        TownBase town, RegularThemes themes, IReadOnlyList<Regular> regulars, Account account, BotPersonality personality, Random random)
    {
        (this.town, this.themes, this.regulars) = (town, themes, regulars);
        (Account, this.personality, this.random) = (account, personality, random);
        LearnFriendship();
        LearnParties();
        if (personality.NeverLeaves || random.Chance(0.8)) Come();
        StayFor(random.Between(30, 120));
        town.Clock.Every(() => 1, Live, town.Lifetime);
    }

    public Account Account { get; }

    /// <summary>At home, and bound by nothing: it may go, or take a seat in a lobby.</summary>
    internal bool IsFree => themes.Activities.IsAtHome(Account) && Party is null;

    ActivityStatus Status { get => themes.Activities.Of(Account); set => themes.Activities.Set(Account, value); }

    public void Come()
    {
        if (Account.Visitor is not null || Account.IsBanned || Account.SuspendedUntil > town.Clock.UtcNow) return;
        Account.Visitor = new(Account, onHeard.Raise, new(town.Clock));
        // A regular may have been thrown out of a match, in which its seat has played on.
        FollowSeat();
        themes.Friendships.HandOverMail(Account);
        if (personality.CountsItsVisits) Soon(CountVisit);
    }

    public void Go()
    {
        if (Account.Visitor is not { } visitor) return;
        visitor.Close();
        Account.Visitor = null;
        town.OnLeft.Raise(visitor);
    }

    /// <summary>The handler runs after a moment's thought, never from within the town's own sending.</summary>
    void On<T>(Action<T> handle) where T : Server.BaseMessage => onHeard.Listen(heard =>
    {
        if (heard is T message) Soon(() => handle(message));
    });

    void Send(Client.BaseMessage message)
    {
        if (Account.Visitor is { } visitor) town.Handle(visitor, message);
    }

    /// <summary>Acts after a moment's thought, and stays in town for a while: nobody walks off in the middle of a conversation.</summary>
    void Soon(Action action)
    {
        StayFor(60);
        town.Clock.After(random.Between(1.5, 3.5), action, town.Lifetime);
    }

    void StayFor(double seconds) => staysUntil = Math.Max(staysUntil, town.Clock.Time + seconds);

    void Live()
    {
        // Whoever is thrown out is seen off by the socket, but a regular has none.
        if (Account.Visitor is { IsGone: true }) Go();
        else if (Status is ActivityStatus.InLobby or ActivityStatus.InGame) FollowSeat();
        else if (town.Clock.Time >= staysUntil) Wander();
    }

    void Wander()
    {
        StayFor(random.Between(40, 150));
        if (Status == ActivityStatus.Offline) Come();
        else if (!IsFree) LeaveIfLonely();
        else if (FriendToAskOut() is { } friend) AskOut(friend);
        else if (!personality.NeverLeaves && random.Chance(0.3)) Go();
        else Status = random.GetItems([ActivityStatus.Online, ActivityStatus.Active, ActivityStatus.AFK], 1)[0];
    }

    /// <summary>Takes its status from the ordinary bot that plays under its name in lobbies and matches.</summary>
    void FollowSeat()
    {
        var before = Status;
        var match = themes.Matches.WithBot(Account.Name);
        Status = match is not null ? ActivityStatus.InGame
            : themes.Lobbies.HaveBot(Account.Name) ? ActivityStatus.InLobby : ActivityStatus.Online;
        if (match is not null && before == ActivityStatus.InLobby) Meet(match);
        StayFor(30);
    }

    void CountVisit()
    {
        if (!IsFree) return;
        Account.MustChangeName = true;
        Send(new Client.NameChangeMessage($"{Account.Name[..^1]}{(Account.Name[^1] - '0' + 1) % 10}"));
    }
}
