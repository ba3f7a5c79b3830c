namespace Hollowmere.Core;

/// <summary>
/// Each of the other files follows one theme of the match. A handler looks up the seats and roles that its message names
/// before it changes anything: a look-up that fails abandons the handler, so the message is ignored and the match goes on.
/// </summary>
public partial class GameService : IGameService
{
    readonly INetworkService network;
    readonly Clock clock;
    readonly ServiceLogger logger;

    public GameService(INetworkService network, Clock clock, ServiceLogger logger)
    {
        (this.network, this.clock, this.logger) = (network, clock, logger);
        logger.Log("Constructing GameService...");
        FollowOpening();
        FollowPhases();
        FollowVotes();
        FollowDeaths();
        FollowRoleChanges();
        FollowTeams();
        FollowGoals();
        FollowFindings();
        FollowNightNotices();
        FollowTable();
        FollowEnding();
        KeepOwnMarks();
    }

    GameState Match => ActiveGameState;
    Player Me => Match.Me ?? throw new InvalidOperationException("There is no local player before the roles are dealt.");

    public override void FileNonCrashingBugReport(string? errorMsg, string functionName, string trace)
    {
        if (string.IsNullOrEmpty(errorMsg)) return;
        var description = $"{functionName}: Exception: {errorMsg}";
        logger.LogWarning(description);
        OnNonCrashingBugReport.Raise(DisconnectReason.None, description, trace);
    }

    protected void SetGamePhase(GameState.Phase phase)
    {
        (Match.CurrentPhase, Match.IsAccusedPardoned) = (phase, false);
        OnGamePhaseChanged.Raise();
    }

    void AtAnyTime<T>(Action<T> handle) where T : Server.BaseMessage, new() => Register(handle, () => true);

    void OnceSeated<T>(Action<T> handle) where T : Server.BaseMessage, new() => Register(handle, () => Match.Players.Count > 0);

    void InMatch<T>(Action<T> handle) where T : Server.BaseMessage, new() => Register(handle, () => Match.Me is not null);

    /// <summary>For a message that only names a seat, and changes nothing.</summary>
    void PassOn<T>(Signal<int> news) where T : Server.SeatMessage, new() => InMatch<T>(message => news.Raise(Seat(message.Position)));

    void Register<T>(Action<T> handle, Func<bool> isExpected) where T : Server.BaseMessage, new() => network.RegisterCallback<T>(message =>
    {
        try
        {
            if (isExpected()) handle(message);
            else ReportStray(message);
        }
        catch (UnknownToTheMatch unknown)
        {
            logger.LogWarning($"Ignoring {message.MessageType}: there is no {unknown.Message}.");
        }
    });

    void ReportStray(Server.BaseMessage message)
    {
        var (handler, bytes) = ($"OnServer{message.MessageType}", string.Concat(message.RawData.Select(value => $"{value} ")));
        FileNonCrashingBugReport(
            $"Error in {handler}. Possible stray message from previous game?  Raw data (dec): {bytes}", handler, Environment.StackTrace);
    }

    /// <summary>One bad entry of a list does not spoil the others.</summary>
    void ForEachKnown<T>(IEnumerable<T> entries, Action<T> handle)
    {
        foreach (var entry in entries)
        {
            try { handle(entry); }
            catch (UnknownToTheMatch unknown) { logger.LogWarning($"Skipping an entry of a list: there is no {unknown.Message}."); }
        }
    }

    Player PlayerAt(int position) => Match.PlayerAt(position) ?? throw new UnknownToTheMatch($"seat {position}");

    Player GetOrCreatePlayerAt(int position) =>
        position is >= 0 and < GameState.MostSeats ? Match.GetOrCreatePlayerAt(position) : PlayerAt(position);

    int Seat(int position) => PlayerAt(position).Position;

    int SeatOrAnonymous(int position) => position == GameState.Anonymous ? position : Seat(position);

    Role RoleOf(int id) => ActiveGameRules.Roles.GetValueOrDefault(id) ?? throw new UnknownToTheMatch($"role {id}");

    /// <summary>For a tag that at most one player wears.</summary>
    void MoveTag(PlayerTag tag, Player? wearer)
    {
        UnsetPlayerTagOnAllPlayers(tag);
        wearer?.Tags.Set(tag);
    }

    sealed class UnknownToTheMatch(string what) : Exception(what);
}
