using System.Numerics;

namespace Hollowmere.Game;

/// <summary>A player's puppet, with a name tag.</summary>
public sealed class GameCharacterController : LWFActorController
{
    /// <summary>On trial and on the bier the name lies at the feet, where it hides nothing of the play.</summary>
    static readonly Vector2 AtTheFeet = new(0, -0.32f);

    Routine? fade;

    public GameCharacterController(TownSet set, CharacterData data) : base(set, data)
    {
        SpecialDeath = data.SpecialDeath;
        NameTag = new(set, SeatOrder, () => Position + NameOffset);
    }

    public NameTag NameTag { get; }
    public bool SpecialDeath { get; }

    protected override int SeatOrder => Sorting.Characters[Seat];
    protected override int OrderOnTheWayToTrial => Seat == 0 ? Sorting.FarthestWalker : SeatOrder;
    protected override int OrderOnTrial => Sorting.Accused;

    Vector2 NameOffset => CurrentAnimation is ActorAnimation.Idle or ActorAnimation.WalkingForward or ActorAnimation.WalkingBackward
        ? ActorData.NamePlatePosition - PlaceOf(ActorPositions.Town)
        : AtTheFeet;

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        NameTag.IsVisible = visible;
    }

    public void FadeNameTo(float alpha, float duration)
    {
        var start = NameTag.Alpha;
        fade?.Stop();
        fade = Set.Run(Frames.Clock.Over(duration, share => NameTag.Alpha = float.Lerp(start, alpha, (float)share)));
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
}
