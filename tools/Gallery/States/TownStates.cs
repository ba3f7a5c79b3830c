/*
 * Plays a match up to a chosen moment by letting the client hear server messages and passing time
 * between them. Build tells the seats, role and looks and shows the town, Gather goes on to the
 * first discussion, and Accuse puts a seat on trial. Their order matters, since each takes up the
 * match where the one before left it.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

public static class TownStates
{
    public static void WalkingOut(Rehearsal r)
    {
        Build(r);
        r.Hear(new FirstDayTransitionMessage()).Pass(1.2);
    }

    [BothLayouts]
    public static void Day(Rehearsal r) => Gather(r);

    public static void Blossom(Rehearsal r)
    {
        Gather(r);
        // Gather without a background uses 0, for which Build turns these effects off, so they are
        // switched on afterwards.
        r.Services.UserService.Preferences.EnvironmentalEffectsEnabled.Set(true);
    }

    public static void Taunts(Rehearsal r)
    {
        Gather(r, background: 1);
        r.Hear(Taunt(3, 0), Taunt(12, 1), Taunt(6, 2)).Pass(0.7);
    }

    public static void Trial(Rehearsal r)
    {
        Gather(r, background: 2);
        Accuse(r);
    }

    public static void Execution(Rehearsal r)
    {
        Gather(r);
        Accuse(r);
        r.Hear(new TrialGuiltyMessage()).Pass(2).Hear(new LynchUserMessage()).Pass(0.8);
    }

    [BothLayouts]
    public static void Night(Rehearsal r)
    {
        Gather(r, background: 3);
        r.Night();
    }

    public static void Morning(Rehearsal r)
    {
        Gather(r);
        // Seats 2 and 9 die, but only the role of seat 2 has been told when the state ends.
        r.Night().Hear(new StartDayTransitionMessage { DeadPositions = [2, 9] }).Pass(6, 0.1);
        r.Hear(new StartDayMessage(), new WhoDiedAndHowMessage { Position = 2, Role = RoleIds.Mayor }).Pass(2, 0.1);
    }

    /// <summary>What a server says before the players' looks: fifteen names, and our own role and seat.</summary>
    public static BaseMessage[] Opening =>
        [.. MatchScript.Seats(), new RoleAndPositionMessage { Position = MatchScript.MySeat, RoleId = RoleIds.Mayor }];

    /// <summary>The town by itself, with everybody still indoors.</summary>
    public static GameSceneWorldController Build(Rehearsal r, int background = 0, BaseMessage[]? told = null)
    {
        r.Open().Services.UserService.Selections.background = background;
        r.Services.UserService.Preferences.EnvironmentalEffectsEnabled.Set(background != 0);
        // What is told replaces the opening and the looks altogether, so a caller who passes it
        // must include the seats. The messages are heard before the town is constructed, which
        // therefore starts with the players known.
        r.Hear(told ?? [.. Opening, .. MatchScript.Looks()]).Settle();
        var town = new GameSceneWorldController();
        r.Show(new Panel { Children = { town, new Proscenium() } });
        return town;
    }

    public static GameSceneWorldController Gather(Rehearsal r, int background = 0)
    {
        var town = Build(r, background);
        r.Hear(new FirstDayTransitionMessage()).Pass(6, 0.1).Hear(new StartDiscussionMessage());
        return town;
    }

    public static Rehearsal Accuse(Rehearsal r, int seat = MatchScript.Accused) =>
        r.Hear(new StartDefenseTransitionMessage { Position = seat }).Pass(6, 0.1);

    public static TauntActivatedMessage Taunt(int seat, int id) => new() { Position = seat, TauntId = id };
}
