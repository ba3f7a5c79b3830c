namespace Hollowmere.Core.Tests;

/// <summary>
/// A practice town and any number of clients, over real sockets, on one hand-stepped clock. An error in any log fails the test.
/// </summary>
public sealed class TownRig : IDisposable
{
    public const string Password = "open sesame";

    /// <summary>Quick to start, and the same in every run.</summary>
    public static readonly TownOptions Quick =
        new() { Seed = 1, PrivateKey = TestKey.Private, HashRounds = 1, ServesFiles = false, HasRegulars = false };

    readonly List<ServiceRig> clients = [];

    public TownRig(TownOptions? options = null)
    {
        var log = new Log(Clock);
        log.OnLine.Listen(LogLines.Add);
        Town = new(Clock, log, options ?? Quick);
    }

    public Clock Clock { get; } = new(ServiceRig.Start);
    public PracticeTown Town { get; }

    /// <summary>The lines of the town's own log.</summary>
    public List<LogLine> LogLines { get; } = [];

    /// <summary>A client that knows the way to the town and the rules of the game, but is not connected.</summary>
    public ServiceRig NewClient()
    {
        var client = new ServiceRig(Town.Profile with { }, Clock);
        client.Services.GameRulesService.Load(System.Xml.Linq.XDocument.Parse(Shipped.Text(GameRulesService.FileName)));
        client.Services.GameService.SetGameRules(client.Services.GameRulesService.GetGameRules());
        client.Services.LobbyService.SetGameRules(client.Services.GameRulesService.GetGameRules());
        client.Services.UserService.SetGameRules(client.Services.GameRulesService.GetGameRules());
        clients.Add(client);
        return client;
    }

    public ServiceRig Connect()
    {
        var client = NewClient();
        client.Network.Connect();
        Clock.PassUntil(() => client.Network.IsConnected);
        return client;
    }

    /// <summary>A new client, at home under this name.</summary>
    public ServiceRig LogIn(string name, string password = Password)
    {
        var client = Connect();
        client.Ask<Server.LoadHomePageMessage>(Login(name, password));
        Settle();
        return client;
    }

    public static Client.LoginMessage Login(string name, string password = Password) =>
        new(name, password, Client.LoginType.Mobile, Client.Platform.ANDROID, 1, "", "");

    public Account AccountOf(string name) => Town.Accounts.Find(name) ?? throw new KeyNotFoundException($"The town knows no {name}.");

    /// <summary>
    /// Removes from the logs the failures that a test has brought about, so that they no longer fail it, and counts them.
    /// </summary>
    public int TakeFailures()
    {
        clients.ForEach(client => client.LogLines.RemoveAll(IsFailure));
        return LogLines.RemoveAll(IsFailure);

        static bool IsFailure(LogLine line) => line.Level == LogLevel.Exception;
    }

    /// <summary>Lets a few frames pass, in which all that was sent is answered.</summary>
    public void Settle() => Clock.Pass(0.1);

    public void Dispose()
    {
        clients.ForEach(client => client.Dispose());
        Town.Dispose();
        Assert.Empty(LogLines.Where(line => line.Level >= LogLevel.Error).Concat(clients.SelectMany(client => client.Errors)).Distinct());
    }
}
