namespace Hollowmere.Core.Tests;

/// <summary>A human in a <see cref="MatchRig"/>. Unless told otherwise, a real client's services follow the match for them.</summary>
public sealed class Guest(string accountName = "eve", bool hasClient = true) : IParticipant
{
    MatchRig rig = null!;
    int accused;

    public string AccountName => accountName;
    public Outfit Outfit { get; } = new(Character: 3, House: 1, Pet: 0, DeathAnimation: 0);
    public string UsualName { get; init; } = "";
    public IReadOnlyList<int> Scrolls { get; init; } = [];
    public int? WishedRole { get; init; }

    /// <summary>Votes as the last voter did, and always for guilty. Otherwise a guest does only what the test does for them.</summary>
    public bool GoesAlong { get; init; }

    /// <summary>How long a message is under way, there or back.</summary>
    public double LineSeconds { get; init; }

    public int Taunts { get; set; }
    public List<int> SpentScrolls { get; } = [];
    public List<EndGameResult> Results { get; } = [];

    /// <summary>The roles for which a result was booked.</summary>
    public List<int> RolesPlayed { get; private set; } = [];

    public ServiceRig? Rig { get; private set; }
    public List<Server.BaseMessage> Heard { get; } = [];

    /// <summary>The moment at which each of <see cref="Heard"/> came.</summary>
    public List<double> Times { get; } = [];

    public IGameService Game => Rig!.Services.GameService;
    public GameState State => Game.ActiveGameState;
    public int Position => All<Server.RoleAndPositionMessage>().Single().Position;
    public IEnumerable<Notice> Notices => All<Server.StringTableMessage>().Select(notice => (Notice)notice.StringTableId);
    public IEnumerable<string> Lines => All<Server.ChatBoxMessage>().Select(line => line.Text);

    public IEnumerable<T> All<T>() => Heard.OfType<T>();

    public void Enter(MatchRig match)
    {
        rig = match;
        if (!hasClient) return;
        Rig = new(clock: match.Clock);
        Rig.Services.GameService.SetGameRules(MatchRig.Rules);
        Rig.Services.UserService.SetGameRules(MatchRig.Rules);
        Rig.Hear(new Server.UserInformationMessage { Username = accountName });
        Rig.Network.OnMessageSent.Listen(Do);
    }

    public void Do(Client.BaseMessage message) => Carry(() => rig.Match.Receive(this, message));

    public void Say(string line) => Do(new Client.ChatMessage(line));

    public void Send(Server.BaseMessage message)
    {
        var frame = message.Serialize()[..^1];
        Heard.Add(Server.BaseMessage.Parse(frame)!);
        Times.Add(rig.Clock.Time);
        if (Rig is { } client) Carry(() => client.Network.Hear(frame));
        if (GoesAlong) rig.Clock.AtEndOfFrame(() => GoAlongWith(message));
    }

    public void SpendScroll(int roleId) => SpentScrolls.Add(roleId);

    public bool SpendTaunt(int tauntId) => Taunts-- > 0;

    public MatchReward Settle(GameMode mode, EndGameResult result, List<int> roles)
    {
        Results.Add(result);
        RolesPlayed = roles;
        return new(RatingChange: 0, MeritPoints: 10);
    }

    void Carry(Action deliver)
    {
        if (LineSeconds == 0) deliver();
        else rig.Clock.After(LineSeconds, deliver);
    }

    void GoAlongWith(Server.BaseMessage message)
    {
        if (message is Server.StartVotingMessage) accused = -1;
        if (message is Server.StartJudgementMessage) Do(new Client.VoteGuiltyMessage());
        if (message is not Server.UserVotedMessage vote || vote.TargetPosition == accused) return;
        accused = vote.TargetPosition;
        Do(new Client.VoteTargetMessage(accused));
    }
}
