using System.Numerics;

namespace Hollowmere.Core;

public enum ActorPositions { Home, Town, Center, Hanging, Dead }

public enum ActorAnimation { Idle, FrontIdle, WalkingForward, WalkingBackward, ExecuteIdle, Execute, Dead, Afraid }

public enum CharacterGender { Male, Female }

/// <summary>One movie of an actor.</summary>
public sealed record ActorAnimationData(string Name, string FileName, Vector2 Scale)
{
    public int StartFrame { get; init; }
    public int EndFrame { get; init; }
    public int LoopTo { get; init; }
    public bool Looping { get; init; } = true;

    /// <summary>Stays loaded while another one plays.</summary>
    public bool Persistent { get; init; }
}

/// <summary>A character or pet at one seat: where it stands, in world units, and what it plays.</summary>
public class ActorData
{
    /// <summary>The seat.</summary>
    public int Position { get; init; }

    public Vector2 NamePlatePosition { get; init; }
    public Dictionary<ActorPositions, Vector3> Positions { get; } = [];
    public Dictionary<ActorAnimation, ActorAnimationData> Animations { get; } = [];
    public string DeathAnimationSound { get; init; } = "";

    /// <summary>Seconds that this actor's execution lasts longer.</summary>
    public float ExtraDeathAnimationTime { get; init; }
}

public sealed class CharacterData : ActorData
{
    public CharacterGender Gender { get; init; }

    /// <summary>Has a death sound of its own.</summary>
    public bool SpecialDeath { get; init; }
}
