/*
 * Holds the state of one hinged piece while the moves of an act are laid upon it. Act makes a bare
 * joint at the first mention of an id and passes it through With for each change, in order, so
 * that a later move builds on what the earlier ones left. When all are applied, Copied yields the
 * joints that MovieWriter turns into layers. The record is not altered: With returns a new one.
 */
using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Baker;

/// <summary>Under and Over are loose things like shadows and smoke; the three between them are paper and share one cut edge.</summary>
enum Depth { Under, Back, Figure, Front, Over }

/// <summary>A piece of paper that turns about a pin. Every move that names it adds to it.</summary>
sealed record Joint(string Id, Depth Depth)
{
    /// <summary>
    /// 100 % on both axes, where Size and Fade begin.
    /// </summary>
    static readonly Vector2 Full = new(100);

    public string? On { get; init; }
    public string? Art { get; init; }
    public string? Tint { get; init; }
    public string? Copies { get; init; }
    public bool IsHidden { get; init; }
    public Vector2? Pin { get; init; }
    public Track Move { get; init; } = Track.Constant(default);
    public Track Reach { get; init; } = Track.Constant(default);
    public Track Turn { get; init; } = Track.Constant(default);
    public Track Size { get; init; } = Track.Constant(Full);
    public Track Fade { get; init; } = Track.Constant(Full);

    /// <summary>
    /// Plain words replace the earlier value, and an absent one leaves it. Tracks are combined
    /// instead, so "at" can place a joint and "move" can stir it around that place.
    /// </summary>
    public Joint With(XElement change, int frames)
    {
        return this with
        {
            Depth = Text("depth") is { } depth ? Enum.Parse<Depth>(depth, ignoreCase: true) : Depth,
            On = Text("on") ?? On,
            Art = Text("art") ?? Art,
            Tint = Text("tint") ?? Tint,
            Copies = Text("copies") ?? Copies,
            IsHidden = (bool?)change.Attribute("hide") ?? IsHidden,
            Pin = Text("pin") is { } pin ? Track.Vector(pin) : Pin,
            Move = Add(Add(Move, "at"), "move"),
            Reach = Add(Reach, "reach"),
            Turn = Add(Turn, "turn"),
            Size = Scale(Size, "size"),
            Fade = Scale(Fade, "fade"),
        };

        string? Text(string name) => (string?)change.Attribute(name);
        Track Add(Track track, string name) => Text(name) is { } keys ? track.With(Read(keys), Vector2.Add) : track;
        // Percentages multiply: a size of 50 upon one of 80 gives 50 * 80 / 100 = 40.
        Track Scale(Track track, string name) => Text(name) is { } keys ? track.With(Read(keys), (a, b) => a * b / Full) : track;
        // A track of several keys starts again after each period: 10 in a movie of 24 frames makes
        // three rounds, from 0, 10 and 20.
        Track Read(string keys) =>
            (int?)change.Attribute("every") is { } period ? Track.Parse(keys).Repeated(period, frames) : Track.Parse(keys);
    }

    /// <summary>The joint itself, or one for each of its copies: "x,y,delay,turn,tint; …".</summary>
    public IEnumerable<Joint> Copied() => Copies is null ? [this] : Copies.Split(';').Select(copy =>
    {
        // The first four fields are required: "10,0,5,90" is shifted by 10, runs 5 frames late and
        // is turned by 90. Copies keep the Id, so whatever hangs on it follows the first of them.
        var words = copy.Split(',', StringSplitOptions.TrimEntries);
        var (offset, delay) = (new Vector2(float.Parse(words[0]), float.Parse(words[1])), int.Parse(words[2]));
        return this with
        {
            Move = Move.Delayed(delay).Map(place => place + offset),
            Reach = Reach.Delayed(delay),
            Turn = Turn.Delayed(delay).Map(angle => angle + new Vector2(float.Parse(words[3]))),
            Size = Size.Delayed(delay),
            Fade = Fade.Delayed(delay),
            Tint = words.ElementAtOrDefault(4) ?? Tint,
        };
    });
}
