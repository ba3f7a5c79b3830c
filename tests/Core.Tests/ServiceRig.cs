namespace Hollowmere.Core.Tests;

/// <summary>All services of one client on a hand-stepped clock. Without a profile it has no server: the test plays that part.</summary>
public sealed class ServiceRig : IDisposable
{
    public static readonly DateTime Start = new(2026, 3, 1, 12, 0, 0);

    readonly TemporaryFolder folder = new();
    readonly CancellationTokenSource lifetime = new();

    public ServiceRig(
        SharedInfoProfile? profile = null, Clock? clock = null, StoredSettings? settings = null, PlatformConfig? config = null)
    {
        Clock = clock ?? new(Start);
        Settings = settings ?? new();
        var log = new Log(Clock);
        log.OnLine.Listen(LogLines.Add);
        config ??= new() { DataDirectory = folder.Path };
        Around = new(profile ?? new() { PublicKey = TestKey.Public, IsPractice = true }, config, Clock, log, Settings, new(1), Scenes)
        {
            Socket = profile is null ? new DummySocketService() : null,
        };
        Services = new StandardServiceLocator(Around);
        Network.OnMessageSent.Listen(Sent.Add);
        Network.OnAnyMessage.Listen(Heard.Add);
        Clock.OnPoll.Listen(Network.Poll, lifetime.Token);
        Scenes.Clock = Clock;
    }

    public Clock Clock { get; }
    public StoredSettings Settings { get; }
    public Surroundings Around { get; }
    public IServiceLocator Services { get; }
    public INetworkService Network => Services.NetworkService;
    public SceneList Scenes { get; } = new();

    public List<Client.BaseMessage> Sent { get; } = [];
    public List<Server.BaseMessage> Heard { get; } = [];
    public List<LogLine> LogLines { get; } = [];
    public IEnumerable<LogLine> Errors => LogLines.Where(line => line.Level >= LogLevel.Error);

    public void Hear(params Server.BaseMessage[] messages) => Array.ForEach(messages, Network.Hear);

    /// <summary>Sends a message to a real server, and steps the clock until the answer has come.</summary>
    public T Ask<T>(Client.BaseMessage message) where T : Server.BaseMessage
    {
        var before = Heard.Count;
        Network.SendMessage(message);
        Clock.PassUntil(() => Heard.Skip(before).Any(heard => heard is T), what: $"{typeof(T).Name} answers {message.GetType().Name}");
        return Heard.Skip(before).OfType<T>().First();
    }

    public T Last<T>() where T : Server.BaseMessage => Heard.OfType<T>().Last();

    public void Dispose()
    {
        lifetime.Cancel();
        Network.Disconnect(muteNotification: true);
        folder.Dispose();
    }

    /// <summary>Keeps the names of the scenes that would be on the screen.</summary>
    public sealed class SceneList : ISceneLoader
    {
        public List<Scene> Shown { get; } = [];

        internal Clock Clock { get; set; } = null!;

        public void Load(Scene scene, Action loaded)
        {
            Clock.AtEndOfFrame(Shown.Clear);
            LoadAdditive(scene, loaded);
        }

        public void LoadAdditive(Scene scene, Action loaded) => Clock.AtEndOfFrame(() =>
        {
            Shown.Add(scene);
            loaded();
        });

        public void Unload(Scene scene) => Clock.AtEndOfFrame(() => Shown.Remove(scene));
    }
}
