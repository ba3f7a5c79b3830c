using System.Numerics;
using System.Xml.Linq;

namespace Hollowmere.Core;

public enum TauntPhase { Day, Night, Dead }

public sealed class TauntData(XElement taunt)
{
    static readonly Dictionary<string, TauntPhase> Phases =
        new() { ["day"] = TauntPhase.Day, ["night"] = TauntPhase.Night, ["dead"] = TauntPhase.Dead };

    public int Id { get; } = Whole(taunt, "id");

    /// <summary>Its movie.</summary>
    public string Path { get; } = taunt.Required("File").Value;

    public string Name { get; } = taunt.Required("Name").Value;
    public string SoundFile { get; } = taunt.Required("SoundFile").Value;
    public int TargetAllowed { get; } = Whole(taunt, "TargetAllowed");

    /// <summary>1 by day, 2 by night, 3 both.</summary>
    public int TimeAllowed { get; } = Whole(taunt, "TimeAllowed");

    /// <summary>The frame at which the target's character is hidden; 0 or less for never.</summary>
    public int RemoveCharacterFrame { get; } = Whole(taunt, "RemoveCharacterAt");

    /// <summary>Where the movie plays in each phase: one place for each seat.</summary>
    public Dictionary<TauntPhase, List<PositionInfo>> Positions { get; } = taunt.Elements("PositionData")
        .Where(places => Phases.ContainsKey(places.AttributeText("phase")))
        .ToDictionary(places => Phases[places.AttributeText("phase")], places => places.Elements("Position").Select(Place).ToList());

    public bool IsDayTaunt() => TimeAllowed is 1 or 3;

    public bool IsNightTaunt() => TimeAllowed is 2 or 3;

    static int Whole(XElement taunt, string name) => StringUtils.TryParseNullable(taunt.Required(name).Value) ?? 0;

    static PositionInfo Place(XElement place)
    {
        return new(new(SceneUtilities.WorldVectorFromDesignCoordinates(Number("X"), Number("Y")), 1),
            new(Number("ScaleX"), Number("ScaleY")));

        float Number(string name) => XmlFields.Tame((float)place.Required(name));
    }

    public sealed record PositionInfo(Vector3 Position, Vector2 Scale);
}

/// <summary>An offer of the taunt menu.</summary>
public sealed record TauntItem(Player target, TauntData data, int quantity);
