using Hollowmere.Protocol.Server;

namespace Hollowmere.Game.Tests;

/// <summary>No message may cause an error, wherever and whenever it comes.</summary>
public class StrayMessageTests
{
    const int Unknown = 99;

    /// <summary>The first seat that is none, unknown things at a known seat, and what is known but comes out of order.</summary>
    static readonly Nonsense[] Kinds = [new(GameState.MostSeats, 1), new(MatchScript.MySeat, Unknown), new(1, 1)];

    static readonly Dictionary<string, Action<Rehearsal>> Places = new()
    {
        ["login"] = r => r.Open(),
        ["home"] = r => r.LogIn(),
        ["lobby"] = r => LobbyStates.Enter(r, GameModeIds.Custom, players: 6, isHost: true, RoleIds.Doctor),
        ["pre-game"] = r => r.LogIn().Hear(MatchScript.Opening()).Until(() => r.IsShowing(Scene.Game)),
        ["day"] = r => r.LogIn().Seat().FirstDay(),
        ["night"] = r => r.LogIn().Seat(RoleIds.Godfather).Night(),
        ["results"] = EndGameStates.Victory,
    };

    static readonly ILookup<bool, BaseMessage> Messages = Kinds.SelectMany(kind => kind.Messages()).ToLookup(ChangesTheScene);

    readonly List<string> faults = [];

    public static TheoryData<string> PlaceNames => [.. Places.Keys];

    [AvaloniaTheory, MemberData(nameof(PlaceNames))]
    public void No_message_breaks_a_scene(string place)
    {
        using var r = Rehearse(Places[place]);
        var scene = r.Window.Theatre.Scenes.Scenes.Last();
        foreach (var poll in Messages[false].Chunk(25)) Hear(r, poll);

        Assert.Same(scene, r.Window.Theatre.Scenes.Scenes.Last());
        ExpectNoHarm(r);
    }

    /// <summary>All in one poll, so that they come after a scene has been asked for and before it is there.</summary>
    [AvaloniaFact]
    public void No_message_breaks_a_change_of_scene()
    {
        using var r = Rehearse(Places["home"]);
        var shown = new HashSet<object?>();
        foreach (var change in Messages[true].GroupBy(message => message.MessageType))
        {
            Hear(r, [.. change, .. Messages[false]]);
            ExpectNoHarm(r.Pass(3, frameSeconds: 1));
            shown.Add(r.Window.Theatre.Scenes.Scenes.Last().Tag);
        }
        Assert.Superset(new HashSet<object?> { Scene.Login, Scene.Home, Scene.Lobby, Scene.Game, Scene.EndGame }, shown);
    }

    [Fact]
    public void No_kind_of_message_is_left_out() => Assert.Empty(
        BaseMessage.Classes.OfType<Type>().Except(Messages.SelectMany(group => group).Select(message => message.GetType())));

    Rehearsal Rehearse(Action<Rehearsal> goThere)
    {
        var r = new Rehearsal();
        // Nobody looks, and the picture that goes with each bug report is quickly taken.
        (r.Window.MinWidth, r.Window.MinHeight, r.Window.Width, r.Window.Height) = (0, 0, 64, 36);
        r.Clock.OnFailure.Listen(failure => faults.Add($"{failure}"));
        goThere(r);
        return r;
    }

    void Hear(Rehearsal r, BaseMessage[] poll)
    {
        foreach (var message in poll)
        {
            try { r.Services.NetworkService.Hear(message); }
            catch (Exception failure) { faults.Add($"{message.GetType().Name} {Convert.ToHexString(message.Serialize())}: {failure}"); }
        }
        r.Pass(0.5, frameSeconds: 0.5);
        // Left open, the popups would pile up by the hundred.
        while (r.Window.Theatre.Scenes.Front is Modal { Children: [Controller popup] }) popup.Close();
    }

    void ExpectNoHarm(Rehearsal r)
    {
        Assert.True(faults.Count == 0, string.Join("\n\n", faults.Distinct()));
        Assert.All(r.All<GameSceneWorldController>(), town => Assert.NotEmpty(town.Households));
    }

    static bool ChangesTheScene(BaseMessage message) => message.MessageType is MessageType.LoadHomePage or MessageType.CreateLobby
        or MessageType.PickNames or MessageType.AfterGameScreenData or MessageType.ReturnToHome or MessageType.Disconnected
        or MessageType.AcceptedPartyInvite or MessageType.LoginResult;
}
