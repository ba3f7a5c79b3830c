/*
 * Fills the match chat with talk, votes and notices by day and by night, and opens the chat log
 * narrowed to one seat. Quarrel is the shared scene of the two day states: it must get a rehearsal
 * that has reached dawn, because it goes on to discussion and voting.
 */
using Hollowmere.Protocol.Server;

namespace Hollowmere.Gallery;

public static class MatchChatStates
{
    public static void ByDay(Rehearsal r) => Quarrel(r.Seat().FirstDay().Night().Dawn());

    public static void ByNight(Rehearsal r) => r.Seat(RoleIds.Godfather)
        .Hear(new OtherMafiaMessage { Positions = [2, 5, 9], Roles = [RoleIds.Godfather, RoleIds.Mafioso, RoleIds.Framer] })
        .FirstDay().Night(new MafiaWasJailedMessage { Position = 9 })
        .Hear(new FullMoonNightMessage(), Says(5, "The baker asks too many questions."))
        .Hear(new MafiaTargetingMessage { TargetInfo = { Position = 5, Role = RoleIds.Mafioso, Target = 4, TargetBehavior = 1 } });

    public static void LogWithOneSeatMarked(Rehearsal r)
    {
        r.Seat(RoleIds.Mayor).FirstDay().Hear(Says(4, "Good morning, all."), Says(8, "Is it?"))
            .Night().Hear(new StringTableMessage { StringTableId = 81 });
        // Seat 5 has a line in Quarrel, so the filter has something to find; it is set after the
        // click has opened the log.
        Quarrel(r.Dawn()).Click("ChatLogButton").Find<ChatLogController>().PositionFilter = 5;
    }

    public static ChatBoxMessage Says(int seat, string text) => new() { Position = seat, Source = seat, Text = text };

    static Rehearsal Quarrel(Rehearsal r) => r.Discussion()
        .Hear(Says(4, "I watched the mill all night. Nobody came."), Says(11, "Then who left mud on my stairs?"))
        .Voting().Votes(against: 5, 3)
        .Hear(Says(5, "Ask 3, she was up late."), new PrivateMessage { SourceType = 2, Position = 4, Message = "Trust me." });
}
