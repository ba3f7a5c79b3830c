/*
 * Reads one seat's places and scales from the XML and writes them into an actor. AllOf yields the
 * seat elements in order, and the index in that order is the seat number. Fill uses the same
 * number, from the actor's Position, to choose the facing, so Position must be set before Fill is
 * called.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Core;

/// <summary>What characters and pets alike have for each seat: the walk from the house to the square and back.</summary>
sealed class ActorSeat(XElement position)
{
    /// <summary>
    /// Indexed by seat. BackwardFaces swaps top and bottom: seat 5 walks forward as "BottomRight"
    /// and backward as "TopRight". Both tables must stay equally long.
    /// </summary>
    static readonly string[] ForwardFaces =
    [
        "Top", "TopRight", "TopRight", "Right", "Right", "BottomRight", "BottomRight", "Bottom",
        "Bottom", "BottomRight", "BottomRight", "Right", "Right", "TopRight", "TopRight",
    ];

    static readonly string[] BackwardFaces =
    [
        "Bottom", "BottomRight", "BottomRight", "Right", "Right", "TopRight", "TopRight", "Top",
        "Top", "TopRight", "TopRight", "Right", "Right", "BottomRight", "BottomRight",
    ];

    readonly Spot town = new(position, "Idle"), home = new(position, "WalkForward");
    readonly Vector2 backwardScale = position.PairOf("WalkBackwardScaleX", "WalkBackwardScaleY");

    /// <summary>
    /// Further elements are dropped, since the tables have no facing for them.
    /// </summary>
    public static IEnumerable<XElement> AllOf(XElement actor) =>
        actor.Elements("PositionData").Elements("Position").Take(ForwardFaces.Length);

    /// <summary>
    /// Seat 0 gets "TopIdle", "TopWalking" and "BottomWalking" from the folder. Entries that the
    /// actor already has under these keys are replaced.
    /// </summary>
    public void Fill(ActorData actor, string folder, bool persistent)
    {
        var (forward, backward) = (ForwardFaces[actor.Position], BackwardFaces[actor.Position]);
        actor.Positions[ActorPositions.Home] = home.Place;
        actor.Positions[ActorPositions.Town] = town.Place;
        actor.Animations[ActorAnimation.Idle] = Movie(forward + "Idle", town.Scale);
        actor.Animations[ActorAnimation.WalkingForward] = Movie(forward + "Walking", home.Scale);
        actor.Animations[ActorAnimation.WalkingBackward] = Movie(backward + "Walking", backwardScale);

        ActorAnimationData Movie(string name, Vector2 scale) => new(name, $"{folder}/{name}", scale) { Persistent = persistent };
    }
}

/// <summary>The four elements that share a prefix: DeadX, DeadY, DeadScaleX, DeadScaleY.</summary>
readonly struct Spot(XElement parent, string prefix)
{
    /// <summary>
    /// Both values are read on construction, so a bad number fails the load and not a later lookup.
    /// </summary>
    public Vector3 Place { get; } = parent.PlaceOf(prefix + "X", prefix + "Y");
    public Vector2 Scale { get; } = parent.PairOf(prefix + "ScaleX", prefix + "ScaleY");
}
