using System.Collections;
using System.Linq.Expressions;
using System.Xml.Linq;
using Hollowmere.Protocol.Server;

namespace Hollowmere.Core.Tests;

/// <summary>A client with the shipped rules that writes down every event of its game service, as in "UserVoted 0 2".</summary>
public sealed class GameServiceRig : IDisposable
{
    readonly List<string> events = [];

    public GameServiceRig()
    {
        Client.Services.GameRulesService.Load(XDocument.Parse(Shipped.Text(GameRulesService.FileName)));
        Game.SetGameRules(Client.Services.GameRulesService.GetGameRules());
        foreach (var property in typeof(IGameService).GetProperties().Where(property => property.Name.StartsWith("On")))
            if (property.Name != nameof(Game.OnChangedLocally)) Record(property.Name[2..], property.GetValue(Game)!);
    }

    public ServiceRig Client { get; } = new();
    public IGameService Game => Client.Services.GameService;
    public GameState Match => Game.ActiveGameState;
    public Player Me => Match.Me!;

    /// <summary>Seven seats, the local player at seat 0.</summary>
    public GameServiceRig Deal(int roleId, int mode = GameModeIds.Classic, int? goal = null)
    {
        Hear(new PickNamesMessage { PlayerCount = 7, GameMode = mode }, new NamesAndPositionsMessage { Position = 6, PlayerName = "Oda" },
            new RoleAndPositionMessage { RoleId = roleId, TargetPosition = goal });
        return this;
    }

    /// <returns>The events that the messages raised.</returns>
    public string Hear(params BaseMessage[] messages)
    {
        Client.Hear(messages);
        return TakeEvents();
    }

    /// <summary>Writes down each such message that is passed on, too.</summary>
    public void ListenFor<T>() where T : BaseMessage, new() => Game.Heard<T>().Listen(_ => events.Add(typeof(T).Name));

    public string TakeEvents()
    {
        var raised = string.Join(", ", events);
        events.Clear();
        return raised;
    }

    public void Dispose() => Client.Dispose();

    static string Spell(object? value) => value switch
    {
        Player player => $"#{player.Position}",
        IList list => $"[{string.Join(' ', list.Cast<object>().Select(Spell))}]",
        RoleLotInfo lot => $"{lot.RoleId}:{lot.Lots}/{lot.TotalLots}",
        _ => $"{value}",
    };

    void Record(string name, object signal)
    {
        Action<object[]> write = values =>
            events.Add(name == "GamePhaseChanged" ? $"<{Match.CurrentPhase}>" : string.Join(' ', values.Select(Spell).Prepend(name)));
        var values = signal.GetType().GetGenericArguments().Select(Expression.Parameter).ToArray();
        var boxed = Expression.NewArrayInit(typeof(object), values.Select(value => Expression.Convert(value, typeof(object))));
        var listener = Expression.Lambda(Expression.Invoke(Expression.Constant(write), boxed), values).Compile(preferInterpretation: true);
        signal.GetType().GetMethod("Listen")!.Invoke(signal, [listener, CancellationToken.None, null]);
    }
}
