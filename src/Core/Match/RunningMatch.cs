namespace Hollowmere.Core;

/// <summary>
/// The running match, as the small classes share it that each follow one of its themes: its state, its rules, and the server's messages.
/// A theme registers for all its messages, also for those that change nothing: whoever listens finds them here.
/// </summary>
sealed class RunningMatch(IGameService game, INetworkService network, ServiceLogger logger)
{
    readonly Dictionary<Type, object> heard = [];

    public GameState State => game.ActiveGameState;
    public GameRules Rules => game.ActiveGameRules;
    public Player Me => State.Me ?? throw new InvalidOperationException("There is no local player before the roles are dealt.");

    /// <summary>Raised after its theme has taken the message in.</summary>
    public Signal<T> Heard<T>() where T : Server.BaseMessage, new() => heard.GetValueOrDefault(typeof(T)) as Signal<T>
        ?? throw new InvalidOperationException($"No theme of the match registers for {typeof(T).Name}.");

    /// <summary>Registers for a message that comes once the roles are dealt, as most do. An earlier one belongs to another match.</summary>
    public void OnceDealt<T>(Action<T>? takeIn = null) where T : Server.BaseMessage, new() =>
        Register(takeIn, () => State.Me is not null);

    public void OnceSeated<T>(Action<T>? takeIn = null) where T : Server.BaseMessage, new() =>
        Register(takeIn, () => State.Players.Count > 0);

    /// <summary>Registers for a message that may come before the seats that it names, or after the match.</summary>
    public void AtAnyTime<T>(Action<T>? takeIn = null) where T : Server.BaseMessage, new() => Register(takeIn, hasBegun: null);

    public Player PlayerAt(int position) => State.PlayerAt(position) ?? throw new UnknownToTheMatch($"seat {position}");

    public Player GetOrCreatePlayerAt(int position) =>
        position is >= 0 and < GameState.MostSeats ? State.GetOrCreatePlayerAt(position) : PlayerAt(position);

    public Role RoleOf(int id) => Rules.Roles.GetValueOrDefault(id) ?? throw new UnknownToTheMatch($"role {id}");

    /// <summary>The role that a promotion by this message leads to.</summary>
    public Role ConversionFor(Server.BaseMessage promotion) =>
        Rules.RoleConversions.GetValueOrDefault((int)promotion.MessageType) ?? throw new UnknownToTheMatch("conversion for it");

    /// <summary>Handles each entry of a list, and skips those that name an unknown seat or role.</summary>
    public void ForEachKnown<T>(IEnumerable<T> entries, Action<T> handle)
    {
        foreach (var entry in entries)
        {
            try { handle(entry); }
            catch (UnknownToTheMatch unknown) { logger.LogWarning($"Skipping an entry of a list: there is no {unknown.Message}."); }
        }
    }

    /// <summary>
    /// Hands the message to its theme, then to all listeners. The theme must look up the seats and roles that it names before it changes
    /// anything: if one is unknown, the message is dropped, nobody hears of it, and the match goes on.
    /// </summary>
    void Register<T>(Action<T>? takeIn, Func<bool>? hasBegun) where T : Server.BaseMessage, new()
    {
        var news = new Signal<T>();
        heard.Add(typeof(T), news);
        network.RegisterCallback<T>(message =>
        {
            if (hasBegun?.Invoke() == false)
            {
                ReportStray(message);
                return;
            }
            try
            {
                if (hasBegun is not null) CheckSeats(message);
                takeIn?.Invoke(message);
            }
            catch (UnknownToTheMatch unknown)
            {
                logger.LogWarning($"Ignoring {message.MessageType}: there is no {unknown.Message}.");
                return;
            }
            news.Raise(message);
        });
    }

    void CheckSeats(Server.BaseMessage message)
    {
        foreach (var seat in message.Seats)
            if (seat != GameState.Anonymous) PlayerAt(seat);
    }

    void ReportStray(Server.BaseMessage message)
    {
        var handler = $"OnServer{NameInReports(message.MessageType)}";
        var bytes = string.Concat(message.RawData.Select(value => $"{value} "));
        game.FileNonCrashingBugReport(
            $"Error in {handler}. Possible stray message from previous game?  Raw data (dec): {bytes}", handler, Environment.StackTrace);
    }

    /// <summary>Those who read the reports know a few messages by older names.</summary>
    static string NameInReports(Server.MessageType message) => message switch
    {
        Server.MessageType.MafiaTargeting => "FactionTargeting",
        Server.MessageType.MafiosoPromotedTellMafia => "MafiosoPromotedUpdateMafia",
        Server.MessageType.MafiaPromotedTellMafia => "MafiaPromotedUpdateMafia",
        Server.MessageType.VampireVisitedMessage => "VampireVisited",
        Server.MessageType.TraitorPlayer => "Traitor",
        _ => $"{message}",
    };

    sealed class UnknownToTheMatch(string what) : Exception(what);
}
