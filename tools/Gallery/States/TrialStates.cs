using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

[BothLayouts]
public static class TrialStates
{
    public static void Defence(Rehearsal r) => r.Seat().FirstDay().Defense().Settle();

    public static void Judgement(Rehearsal r) => r.Seat().FirstDay().Defense().Judgement().Settle().Click("GuiltyButton");

    public static void LastWords(Rehearsal r) => Condemn(r).Pass(2, 0.5);

    public static void Execution(Rehearsal r) => Condemn(r).Pass(8, 0.5).Hear(new LynchUserMessage());

    // Logged in, because the line is tested when the time for last words runs out.
    static Rehearsal Condemn(Rehearsal r) =>
        r.LogIn().Seat().FirstDay().Defense().Judgement().Hear(new TrialGuiltyMessage { GuiltyVoteCount = 9, InnocentVoteCount = 3 });
}
