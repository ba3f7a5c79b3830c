using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

/// <summary>Prompts a match of fifteen to any phase: <c>r.Seat(RoleIds.Doctor).FirstDay().Night().Dawn(0).Voting()</c>.</summary>
public static class MatchScript
{
    public const int MySeat = 2, Accused = 8;

    public static readonly string[] Names =
    [
        "Anselm", "Wilma", "Oda", "Ilse", "Maren", "Korbin", "Jost", "Greta", "Bram", "Lene", "Old Bartholomew", "Tobias",
        "Hedda", "Fenna", "Rasmus",
    ];

    /// <summary>As long as a name may be.</summary>
    public static readonly string[] LongNames =
    [
        "Anselm Haferkorn", "Wilhelmine Adler", "Odalind Brookman", "Ilse Wintermeier", "Maren Lindenbaum", "Korbinian Hollow",
        "Jost van der Aal", "Greta Pumpernick", "Bartholomewthorn", "Lene Butterworth", "Zebulon Hawthorn", "Tobias Nightcape",
        "Hedda Marchbanks", "Fenwick Mosswood", "Rasmus Underhill",
    ];

    /// <summary>The messages that open a match. The town is not built until the players' looks are known too.</summary>
    public static BaseMessage[] Seats(int mode = 1, string[]? names = null) =>
    [
        new PickNamesMessage { PlayerCount = Names.Length, GameMode = mode },
        .. (names ?? Names).Select((name, seat) => new NamesAndPositionsMessage { Position = seat, PlayerName = name }),
    ];

    /// <summary>All that a server says before the roles are dealt.</summary>
    public static BaseMessage[] Opening(int mode = 1, string[]? names = null) => [.. Seats(mode, names), .. Looks()];

    public static BaseMessage[] Looks() =>
    [
        new DeathAnimationsChosenMessage { DeathAnimations = BySeat(seat => seat % 8) },
        new CharactersChosenMessage { Characters = BySeat(seat => seat * 5 % 12) },
        new HousesChosenMessage { Houses = BySeat(seat => seat % 5) },
        new PetsChosenMessage { Pets = BySeat(seat => seat / 2 % 6).Where(pet => pet.Key % 2 == 0).ToDictionary() },
    ];

    /// <summary>Opens a match and deals the role, with the game scene alone on stage.</summary>
    public static Rehearsal Seat(this Rehearsal r, int role = RoleIds.Investigator, int mode = 1, string[]? names = null)
    {
        r.OpenUnseen().Hear(Opening(mode, names)).Until(() => r.IsShowing(Scene.Game));
        r.Window.Theatre.Scenes.Unload(scene => scene.Tag is Scene.PreGame);
        return r.Hear(new RoleAndPositionMessage { Position = MySeat, RoleId = role }).DealRoleList();
    }

    /// <summary>Like <see cref="Seat"/>, but with an empty stage behind the HUD, which is several times quicker.</summary>
    public static Rehearsal SeatWithoutTown(this Rehearsal r, int role = RoleIds.Investigator)
    {
        // The pets come last, and the town is built when they have come.
        r.OpenUnseen().Hear(Opening()[..^1]).Until(() => r.IsShowing(Scene.Game));
        r.Window.Theatre.Scenes.Unload(scene => scene.Tag is Scene.PreGame);
        return r.RemoveTown().Hear(new RoleAndPositionMessage { Position = MySeat, RoleId = role });
    }

    public static Rehearsal RemoveTown(this Rehearsal r)
    {
        r.Window.UpdateLayout();
        foreach (var town in r.All<GameSceneWorldController>().ToList()) ((Panel)town.Parent!).Children.Remove(town);
        return r;
    }

    public static Rehearsal DealRoleList(this Rehearsal r) => r.Hear(new RoleListMessage
    {
        Roles =
        [
            .. r.Services.GameService.ActiveGameRules.RoleLists.Values.First(list => list.Count == GameState.MostSeats)
                .Select(role => role.Id),
        ],
    });

    public static Rehearsal FirstDay(this Rehearsal r) => r.Hear(new FirstDayTransitionMessage()).Walk().Hear(new StartFirstDayMessage());

    /// <param name="atDusk">What the server tells while night falls: the jail, a duel.</param>
    public static Rehearsal Night(this Rehearsal r, params BaseMessage[] atDusk) =>
        r.Hear([new StartNightTransitionMessage(), .. atDusk]).Walk().Hear(new StartNightMessage());

    public static Rehearsal Dawn(this Rehearsal r, params int[] dead) =>
        r.Hear(new StartDayTransitionMessage { DeadPositions = [.. dead] }).Walk().Hear(new StartDayMessage());

    public static Rehearsal Discussion(this Rehearsal r) => r.Hear(new StartDiscussionMessage());

    public static Rehearsal Voting(this Rehearsal r, int seconds = 30) => r.Hear(new StartVotingMessage { TimeRemainingSeconds = seconds });

    public static Rehearsal Votes(this Rehearsal r, int against, params int[] voters) =>
        r.Hear([.. voters.Select(voter => new UserVotedMessage { SourcePosition = voter, TargetPosition = against, VoteCount = 1 })]);

    public static Rehearsal Defense(this Rehearsal r, int seat = Accused) =>
        r.Hear(new StartDefenseTransitionMessage { Position = seat }).Walk().Hear(new StartDefenseMessage());

    public static Rehearsal Judgement(this Rehearsal r) => r.Hear(new StartJudgementMessage());

    /// <summary>Waits until everybody has got where they are going.</summary>
    public static Rehearsal Walk(this Rehearsal r) => r.Pass(6, frameSeconds: 0.5);

    static Dictionary<int, int> BySeat(Func<int, int> choose) => Enumerable.Range(0, Names.Length).ToDictionary(seat => seat, choose);
}
