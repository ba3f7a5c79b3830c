/*
 * Plays a whole match on a simulated clock and keeps the bytes of what is sent to one passive
 * participant. Frames sets up the match with the listener in it, and passing time then drives the
 * match, which calls Send until the end message sets isOver.
 */
namespace Hollowmere.Bench;

/// <summary>All that one seat hears while the practice town's bots play a classic match around it. The same in every run.</summary>
sealed class RecordedMatch : IParticipant
{
    readonly List<byte[]> frames = [];
    bool isOver;

    public string AccountName => "listener";
    public Outfit Outfit { get; } = new(Character: 0, House: 0, Pet: 0, DeathAnimation: 0);
    public string UsualName => "";
    public IReadOnlyList<int> Scrolls => [];
    public int? WishedRole => null;

    /// <summary>Each without its closing zero.</summary>
    public static byte[][] Frames()
    {
        var (clock, listener) = (new Clock(), new RecordedMatch());
        var rules = GameRulesService.ReadShipped(new Log(clock).For("Rules"));
        var mode = rules.GameModes[GameModeIds.Classic];
        var setup = new MatchSetup(rules, new(ContentFolder.Find()), mode, [.. mode.RoleList!.Select(role => role.Id)], [listener]);
        _ = new Match(setup, clock, new(1), CancellationToken.None);
        // At most 10,800 simulated seconds pass, in steps of a quarter second.
        clock.PassUntil(() => listener.isOver, within: 3 * 3600, frameSeconds: 0.25);
        return [.. listener.frames];
    }

    public void Send(Server.BaseMessage message)
    {
        frames.Add(message.Serialize()[..^1]);
        // Once set it stays set, whatever messages follow the end.
        isOver |= message is Server.AfterGameScreenDataMessage;
    }

    public void SpendScroll(int roleId) { }

    public bool SpendTaunt(int tauntId) => false;

    public MatchReward Settle(GameMode mode, EndGameResult result, List<int> roles) => default;
}
