namespace Hollowmere.Core.Tests;

/// <summary>
/// A match without a town, on a hand-stepped clock. Every message passes through its bytes; a warning in any log fails the test.
/// </summary>
public sealed class MatchRig : IDisposable
{
    const double Step = 0.25, LongestMatch = 3 * 3600;

    public static readonly GameRules Rules = GameRulesService.ReadShipped(new Log(new()).For("Rules"));

    static readonly Catalogues Catalogues = new(ContentFolder.Find());

    readonly CancellationTokenSource lifetime = new();

    /// <summary>The mode's own role list, with bots in the seats that the guests leave.</summary>
    public MatchRig(int modeId, int seed, params Guest[] guests) : this(SetupOf(modeId, guests), seed) { }

    public MatchRig(MatchSetup setup, int seed = 1)
    {
        Guests = [.. setup.Humans.Cast<Guest>()];
        Guests.ForEach(guest => guest.Enter(this));
        Match = new(setup, Clock, new(seed), lifetime.Token);
    }

    public Clock Clock { get; } = new(ServiceRig.Start);
    public Match Match { get; }
    public List<Guest> Guests { get; }

    public Guest this[int guest] => Guests[guest];

    public static MatchSetup SetupOf(int modeId, params Guest[] guests)
    {
        var mode = Rules.GameModes[modeId];
        // The host of a custom mode is taken to have asked for a few townsfolk, and for anything at all.
        var anything = Enumerable.Repeat(mode.PermissionLevel == PermissionLevel.Vethra ? RoleIds.VethraAny : RoleIds.Any, 6)
            .Concat([RoleIds.Sheriff, RoleIds.Doctor, RoleIds.Jailor, RoleIds.Lookout]);
        return new(Rules, Catalogues, mode, [.. mode.RoleList?.Select(role => role.Id) ?? anything.Append(RoleIds.Godfather)], guests);
    }

    /// <summary>No bots: a guest for each of these roles, in this order, at the first day.</summary>
    public static MatchRig Cast(int[] roles, Func<MatchSetup, MatchSetup>? options = null)
    {
        var guests = roles.Select((role, index) => new Guest($"guest{index}") { WishedRole = role }).ToList();
        var setup = new MatchSetup(Rules, Catalogues, Rules.GameModes[GameModeIds.VethraCustom], roles, guests);
        var rig = new MatchRig(options?.Invoke(setup) ?? setup);
        rig.Until<Server.StartFirstDayMessage>();
        return rig;
    }

    /// <summary>Steps until a guest who is still there hears the next such message.</summary>
    public T Until<T>(Guest? guest = null) where T : Server.BaseMessage
    {
        var heard = (guest ?? Guests[^1]).Heard;
        var next = heard.Count;
        Clock.PassUntil(HasCome, LongestMatch, Step, typeof(T).Name);
        return (T)heard[next];

        bool HasCome()
        {
            while (next < heard.Count && heard[next] is not T) next++;
            return next < heard.Count;
        }
    }

    public void Pass(double seconds) => Clock.Pass(seconds, Step);

    /// <summary>Everybody else accuses and condemns this guest, at the next vote.</summary>
    public void Hang(Guest accused, Guest? abstaining = null)
    {
        Until<Server.StartVotingMessage>();
        foreach (var guest in Guests) guest.Do(new Client.VoteTargetMessage(accused.Position));
        Until<Server.StartJudgementMessage>();
        foreach (var guest in Guests.Where(guest => guest != abstaining)) guest.Do(new Client.VoteGuiltyMessage());
        Until<Server.WhoDiedAndHowMessage>();
    }

    public void Dispose()
    {
        lifetime.Cancel();
        Guests.ForEach(guest => guest.Rig?.Dispose());
        Assert.Empty(Guests.SelectMany(guest => guest.Rig?.LogLines ?? []).Where(line => line.Level >= LogLevel.Warning).Distinct());
    }
}
