namespace Hollowmere.Game;

/// <summary>A pet follows its owner out, home and to the trial, and mourns.</summary>
public sealed class PetController(TownSet set, ActorData data) : LWFActorController(set, data)
{
    protected override int SeatOrder => Sorting.Pets[Seat];
    protected override int OrderOnTheWayToTrial => Seat == 0 ? Sorting.FarthestWalkersPet : SeatOrder;
    protected override int OrderOnTrial => Sorting.AccusedPet;

    protected override void AwaitExecution() => PlayAnimation(ActorAnimation.FrontIdle, OrderOnTrial);
}
