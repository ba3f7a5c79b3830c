using System.Numerics;

namespace Hollowmere.Game;

/// <summary>A player's puppet, with a name tag.</summary>
public sealed class GameCharacterController : LWFActorController
{
    static readonly Vector2 AtTheFeet = new(0, 0.04f), AtTheCheek = new(0.33f, 0.72f);

    /// <summary>
    /// Where each seat's tag has its tip, so that no tag lies on a neighbour: over the heads of the far row, beside those of the
    /// ring's sides (inward: the chat and the houses are outside), and under the feet of the near row.
    /// </summary>
    static readonly Vector2[] TagPivots =
    [
        new(0.5f, 0), new(0.7f, 0), new(0.85f, 0), new(0, 0.5f), new(0, 0.5f), new(0.7f, 1), new(0.8f, 1), new(0.6f, 1),
        new(0.4f, 1), new(0.2f, 1), new(0.3f, 1), new(1, 0.5f), new(1, 0.5f), new(0.15f, 0), new(0.3f, 0),
    ];

    Routine? fade;
    float nameAlpha = 1;

    public GameCharacterController(TownSet set, CharacterData data) : base(set, data)
    {
        SpecialDeath = data.SpecialDeath;
        NameTag = new(set, Seat, PlaceOfTag);
    }

    public NameTag NameTag { get; }
    public bool SpecialDeath { get; }

    protected override int SeatOrder => Sorting.Characters[Seat];
    protected override int OrderOnTheWayToTrial => Seat == 0 ? Sorting.FarthestWalker : SeatOrder;
    protected override int OrderOnTrial => Sorting.Accused;

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        NameTag.IsVisible = visible;
    }

    public void FadeNameTo(float alpha, float duration)
    {
        if (alpha == nameAlpha) return;
        nameAlpha = alpha;
        Set.Fade(ref fade, NameTag.Alpha, alpha, duration, share => NameTag.Alpha = share);
    }

    protected override void SetOnTrial(bool isOnTrial)
    {
        NameTag.IsForemost = isOnTrial;
        if (isOnTrial) Preload(ActorAnimation.Afraid);
    }

    protected override void StandTrial()
    {
        base.StandTrial();
        PlayAnimation(ActorAnimation.Afraid, OrderOnTrial);
        Preload(ActorAnimation.ExecuteIdle);
    }

    protected override void AwaitExecution()
    {
        PlayAnimation(ActorAnimation.ExecuteIdle, OrderOnTrial);
        // The sound is timed to the movie's frames, so it must not be late.
        Set.Audio.CacheSound(ActorData.DeathAnimationSound);
    }

    protected override void Execute()
    {
        base.Execute();
        Set.Audio.StopMusic();
        Set.Audio.PlaySoundEffect(ActorData.DeathAnimationSound);
    }

    (Vector2 Point, Vector2 Pivot) PlaceOfTag()
    {
        // On trial the name lies at the feet, where it hides nothing of the play.
        var isOnTrial = CurrentAnimation is ActorAnimation.Afraid or ActorAnimation.ExecuteIdle or ActorAnimation.Execute;
        var pivot = isOnTrial ? new(0.5f, 1) : TagPivots[Seat];
        var offset = pivot switch
        {
            { Y: 1 } => AtTheFeet,
            { X: 0 } => AtTheCheek,
            { X: 1 } => AtTheCheek with { X = -AtTheCheek.X },
            // The name plate stays there when its player lies below: lower down it would cover the neighbour's.
            _ => ActorData.NamePlatePosition - PlaceOf(ActorPositions.Town) - new Vector2(0, 0.2f),
        };
        return (Position + offset, pivot);
    }
}
