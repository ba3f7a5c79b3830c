using MessagePack;

namespace Hollowmere.Bench;

/// <summary>
/// Reads a match's frames, against MessagePack reading the same fields by its fastest road: generated code and numbered keys.
/// </summary>
public sealed class ParsingBenchmark : Benchmark
{
    const int Seats = 15, Days = 6, Repeats = 100;

    public override IEnumerable<Figure> Run()
    {
        var match = Match().ToList();
        var ours = match.Select(message => message.Serialize()[..^1]).ToArray();
        var theirs = match.Select(message => MessagePackSerializer.Serialize(Packed.Like(message))).ToArray();
        yield return Ratio($"Parsing the {ours.Length} frames of a match, against MessagePack",
            () => Read(ours, Server.BaseMessage.Parse), () => Read(theirs, frame => MessagePackSerializer.Deserialize<Packed>(frame)),
            atMost: 1, rounds: 200);
    }

    static void Read(byte[][] frames, Func<byte[], object?> parse)
    {
        for (var repeat = 0; repeat < Repeats; repeat++)
            foreach (var frame in frames) GC.KeepAlive(parse(frame));
    }

    static IEnumerable<Server.BaseMessage> Match()
    {
        for (var seat = 0; seat < Seats; seat++)
            yield return new Server.NamesAndPositionsMessage { Position = seat, PlayerName = $"Townsman {seat}" };
        for (var day = 0; day < Days; day++)
        {
            yield return new Server.StartNightMessage();
            yield return new Server.StartDayTransitionMessage { DeadPositions = [day, day + 6] };
            yield return new Server.StartDayMessage();
            yield return new Server.TellJanitorTargetsWillMessage { Position = day,
                Will = "N1: watched the miller, nobody came.\nN2: kept at home." };
            yield return new Server.StartDiscussionMessage();
            for (var seat = day; seat < Seats; seat++)
            {
                yield return new Server.ChatBoxMessage { Position = seat, Text = "Where were you last night, and who saw you there?" };
                yield return new Server.ChatBoxMessage { Position = seat, Text = "Not I." };
                yield return new Server.UserVotedMessage { SourcePosition = seat, TargetPosition = day, VoteCount = 1 };
                yield return new Server.JudgementVotedMessage { Position = seat };
            }
            yield return new Server.LynchUserMessage();
        }
    }
}

[MessagePackObject]
[Union(0, typeof(Bare)), Union(1, typeof(Seat)), Union(2, typeof(Vote)), Union(3, typeof(Writing)), Union(4, typeof(Chat))]
[Union(5, typeof(SeatList))]
public abstract record Packed
{
    public static Packed Like(Server.BaseMessage message) => message switch
    {
        Server.SeatMessage one => new Seat(one.Position),
        Server.UserVotedMessage one => new Vote(one.SourcePosition, one.TargetPosition, one.VoteCount),
        Server.NamesAndPositionsMessage one => new Writing(one.Position, one.PlayerName),
        Server.TellJanitorTargetsWillMessage one => new Writing(one.Position, one.Will),
        Server.ChatBoxMessage one => new Chat(one.Position, one.Text),
        Server.StartDayTransitionMessage one => new SeatList(one.DeadPositions),
        _ => new Bare(),
    };

    [MessagePackObject] public sealed record Bare : Packed;
    [MessagePackObject] public sealed record Seat([property: Key(0)] int Position) : Packed;
    [MessagePackObject] public sealed record Vote([property: Key(0)] int Source, [property: Key(1)] int Target,
        [property: Key(2)] int Count) : Packed;
    [MessagePackObject] public sealed record Writing([property: Key(0)] int Position, [property: Key(1)] string Text) : Packed;
    [MessagePackObject] public sealed record Chat([property: Key(0)] int Position, [property: Key(1)] string Text) : Packed;
    [MessagePackObject] public sealed record SeatList([property: Key(0)] List<int> Positions) : Packed;
}
