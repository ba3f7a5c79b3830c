using System.Net.Sockets;
using System.Security.Cryptography;

namespace Hollowmere.PracticeServer;

/// <summary>
/// The ground on which every theme of the town stands: time, chance, accounts, the gate, and the messages that come through it.
/// It knows none of the themes.
/// </summary>
public abstract class TownBase : IDisposable
{
    const double SecondsBetweenSaves = 5;

    readonly CancellationTokenSource lifetime = new();
    readonly Dictionary<Type, Signal<Visitor, Client.BaseMessage>> handlers = [];
    readonly Lazy<GameRules> rules;

    protected TownBase(Clock clock, Log log, TownOptions options)
    {
        (Clock, Options, Logger, Random) = (clock, options, log.For("PracticeTown"), new(options.Seed));
        rules = new(() => GameRulesService.ReadShipped(log.For("PracticeRules")));
        var content = options.Content ?? ContentFolder.Find();
        var key = Task.Run(() => options.PrivateKey ?? TownSocket.OwnKey(options.DataFolder));
        (OnLoggingIn, OnArrived, OnLeft, OnMessage) = (new(clock.Guard), new(clock.Guard), new(clock.Guard), new(clock.Guard));
        Catalogues = new(content);
        Accounts = new(options, Logger);
        Backstage = new(this);
        Shelf = options.ServesFiles ? OpenShelf(content) : null;
        Socket = OpenSocket(key);
    }

    public Clock Clock { get; }
    public ServiceLogger Logger { get; }
    public Random Random { get; }
    public TownOptions Options { get; }
    public GameRules Rules => rules.Value;
    public Catalogues Catalogues { get; }

    /// <summary>Ends when the town closes.</summary>
    public CancellationToken Lifetime => lifetime.Token;

    public AccountBook Accounts { get; }
    public Backstage Backstage { get; }
    public TownSocket Socket { get; }

    /// <summary>The HTTP side, unless the options do without it.</summary>
    public ContentShelf? Shelf { get; }

    /// <summary>Those who are logged in, in the order in which they connected.</summary>
    public IEnumerable<Visitor> Visitors => Socket.Connections.Where(visitor => visitor.IsLoggedIn);

    /// <summary>A login has been accepted: now is the time to send what the client must know before it shows its home page.</summary>
    public Signal<Visitor> OnLoggingIn { get; }

    /// <summary>The client has been sent to its home page.</summary>
    public Signal<Visitor> OnArrived { get; }

    /// <summary>A visitor who was logged in has gone, for whatever reason. Never raised from within a send.</summary>
    public Signal<Visitor> OnLeft { get; }

    /// <summary>Every message of those who are logged in, after its own handlers. A match takes what its players send from here.</summary>
    public Signal<Visitor, Client.BaseMessage> OnMessage { get; }

    /// <summary>The game that a brand stands for, until somebody chooses another.</summary>
    public GameMode ClassicOf(PermissionLevel brand) =>
        Rules.GameModes[brand == PermissionLevel.Vethra ? GameModeIds.VethraClassic : GameModeIds.Classic];

    public void TellAll(Server.BaseMessage message)
    {
        foreach (var visitor in Visitors) visitor.Send(message);
    }

    /// <summary>
    /// Handles a message of those who are logged in. A message may have several handlers; each decides whether it is meant.
    /// </summary>
    public void On<T>(Action<Visitor, T> handler) where T : Client.BaseMessage => Hear<T>((visitor, message) =>
    {
        if (visitor.IsLoggedIn) handler(visitor, message);
    });

    /// <summary>Handles a message whether or not its sender is logged in.</summary>
    public void OnFromAnybody<T>(Action<Visitor, T> handler) where T : Client.BaseMessage =>
        Hear<T>((visitor, message) => AtTheGate(visitor, () => handler(visitor, message)));

    /// <summary>
    /// Answers a question exactly once, whatever happens, because a client takes such answers in the order in which it has asked.
    /// </summary>
    /// <param name="refusal">Sent if the answer stumbles.</param>
    public void Answer(Visitor visitor, Server.BaseMessage refusal, Func<Server.BaseMessage> answer)
    {
        var reply = refusal;
        Clock.Guard(() => reply = answer());
        visitor.Send(reply);
    }

    /// <returns>What the deed returns; false if it stumbles.</returns>
    public bool Succeeds(Func<bool> deed)
    {
        var isDone = false;
        Clock.Guard(() => isDone = deed());
        return isDone;
    }

    /// <summary>Whoever stands at the gate can only wait for the answer. If it fails, the line ends, and the client says so.</summary>
    internal void AtTheGate(Visitor visitor, Action deed) => Clock.Guard(() =>
    {
        try { deed(); }
        catch
        {
            visitor.Close();
            throw;
        }
    });

    /// <summary>
    /// Says goodbye, so that nobody looks for the fault in their own network, or for their match. On this machine another window takes the
    /// town over; other machines find it closed.
    /// </summary>
    public void Dispose()
    {
        if (lifetime.IsCancellationRequested) return;
        var reason = Options.IsAmongOurselves ? Backstage.KeeperHasGone : Backstage.Closing;
        foreach (var visitor in Visitors.ToList()) Backstage.ThrowOut(visitor.Account, reason);
        lifetime.Cancel();
        Socket.Dispose();
        Shelf?.Dispose();
        Accounts.Save();
        GC.SuppressFinalize(this);
    }

    internal void Handle(Visitor visitor, Client.BaseMessage message)
    {
        var isFromTown = visitor.IsLoggedIn;
        if (!visitor.IsGone) handlers.GetValueOrDefault(message.GetType())?.Raise(visitor, message);
        if (isFromTown && visitor.IsLoggedIn) OnMessage.Raise(visitor, message);
    }

    /// <summary>Begins to let visitors in, once the themes stand.</summary>
    protected void Open()
    {
        Clock.OnPoll.Listen(Socket.Poll, Lifetime);
        Clock.Every(() => SecondsBetweenSaves, () => Accounts.Save(), Lifetime);
    }

    void Hear<T>(Action<Visitor, T> handler) where T : Client.BaseMessage
    {
        if (!handlers.TryGetValue(typeof(T), out var signal)) handlers[typeof(T)] = signal = new(Clock.Guard);
        signal.Listen((visitor, message) => handler(visitor, (T)message));
    }

    ContentShelf OpenShelf(ContentFolder content)
    {
        try { return new(content, Options.FilePort); }
        catch (SocketException failure) { throw TownSocket.CannotListen(Options.FilePort, failure); }
    }

    TownSocket OpenSocket(Task<RSA> key)
    {
        try { return new(this, key.GetAwaiter().GetResult()); }
        catch
        {
            Shelf?.Dispose();
            throw;
        }
    }
}
