using System.Xml.Linq;

namespace Hollowmere.Baker;

/// <summary>What some moves, one upon the other, make of a rig: the joints of one movie, its length and its box.</summary>
sealed class Act
{
    readonly OrderedDictionary<string, Joint> joints = [];

    /// <param name="names">The moves, beginning with the rig. Each brings those that it lists under "with" before itself.</param>
    public Act(string names, Costume costume, IReadOnlyDictionary<string, XElement> repertoire)
    {
        var moves = Gather(names).Distinct().ToList();
        Frames = (int?)Last("frames") ?? 1;
        Rate = (int?)Last("rate") ?? 24;
        Box = [.. ((string)Last("box")!).Split(',').Select(int.Parse)];
        foreach (var move in moves)
            foreach (var change in move.Elements())
            {
                var id = (string)change.Attribute("id")!;
                var joint = joints.GetValueOrDefault(id) ?? new(id, DepthOf(move));
                joints[id] = joint.With(change, Frames);
            }

        Depth DepthOf(XElement move) => (string?)move.Attribute("depth") is { } depth ? Enum.Parse<Depth>(depth, ignoreCase: true)
            : move == moves[0] ? Depth.Figure : Depth.Front;

        XAttribute? Last(string name) => moves.Attributes(name).LastOrDefault();

        IEnumerable<XElement> Gather(string? list) => costume.Fill(list)
            .Select(name => repertoire.GetValueOrDefault(name) ?? throw new InvalidDataException($"There is no move '{name}'."))
            .SelectMany(move => Gather((string?)move.Attribute("with")).Append(move));
    }

    public int Frames { get; }
    public int Rate { get; }

    /// <summary>Left, top, width and height of all that the movie shows.</summary>
    public int[] Box { get; }

    /// <summary>From the back to the front.</summary>
    public IEnumerable<Joint> Joints => joints.Values.Where(IsShown).OrderBy(joint => joint.Depth).SelectMany(joint => joint.Copied());

    bool IsShown(Joint joint) => !joint.IsHidden && (joint.On is null || IsShown(joints[joint.On]));
}
