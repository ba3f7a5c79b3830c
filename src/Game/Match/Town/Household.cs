/*
 * Passes the turns of day, trial and death on to a seat's character, pet and house as actions with
 * a duration and a delay. The puppets run those actions themselves, so the calls return at once.
 * Whether the player is alive decides between walking, lying dead and leaving the stage. A taunt
 * runs beside all this on a lifetime of its own, which ClearTaunt ends.
 */
namespace Hollowmere.Game;

/// <summary>All that the town shows of one seat.</summary>
public sealed class Household(TownSet set, Player player, GameCharacterController character, PetController? pet, HouseController house)
{
    /// <summary>Pets are the first to go in and the last to come out, unless all are put in their places at once.</summary>
    const float Dawdle = 1;

    CancellationTokenSource? taunt;

    public Player Player => player;
    public GameCharacterController Character => character;
    public PetController? Pet => pet;
    public HouseController House => house;

    /// <summary>Shines around the player's own house.</summary>
    public Limelight HomeLight => field ??= new(set, "pictures/town/home-light.webp", house.Sill, house.Order - 1);

    /// <summary>
    /// In these two deaths the pet is retired before the execution, and Execute must not call it
    /// back.
    /// </summary>
    bool PetWatchesTheEnd => player.DeathAnimation is not (DeathAnimation.Drowning or DeathAnimation.BlastOff);

    public void WakeUp(float duration)
    {
        ClearTaunt();
        house.TransitionToDay(duration);
        // For the buried only the house changes: no corpse is shown.
        if (!player.IsAlive && player.Tags.IsSet(PlayerTag.Buried)) return;
        character.DoAction(player.IsAlive ? ActorAction.WalkFromHouse : ActorAction.ShowCorpse, duration, 0);
        // The pet starts 1 second late, but a duration of 0 also cuts its delay to 0.
        if (player.IsAlive) pet?.DoAction(ActorAction.WalkFromHouse, duration, Math.Min(duration, Dawdle));
    }

    public void GoToBed(float duration)
    {
        if (player.IsAlive)
        {
            character.DoAction(ActorAction.WalkToHouse, duration, Dawdle);
            pet?.DoAction(ActorAction.WalkToHouse, duration, 0);
            return;
        }
        character.Retire();
        pet?.Retire();
    }

    public void GoToTrial(float duration)
    {
        ClearTaunt();
        character.DoAction(ActorAction.WalkToCenter, duration, 0);
        pet?.DoAction(ActorAction.WalkToCenter, duration, Math.Min(duration, Dawdle));
    }

    public void GoFree(float duration)
    {
        character.DoAction(ActorAction.WalkFromCenter, duration, 0);
        pet?.DoAction(ActorAction.WalkFromCenter, duration, 0);
    }

    public void AwaitExecution()
    {
        character.DoAction(ActorAction.ExecuteIdle, 0, 0);
        if (!PetWatchesTheEnd) pet?.Retire();
    }

    public void Execute()
    {
        character.DoAction(ActorAction.Execute, 0, 0);
        if (PetWatchesTheEnd) pet?.DoAction(ActorAction.Execute, 0, 0);
    }

    public void LieInState()
    {
        // Without this, an action still waiting out its delay would later replace the corpse.
        character.Halt();
        character.DoAction(ActorAction.ShowCorpse, 0, 0);
    }

    /// <summary>Its last frame stays until the next taunt, the seat's trial, or the turn of day and night.</summary>
    public void ShowTaunt(TauntData data, TauntData.PositionInfo place)
    {
        ClearTaunt();
        taunt = CancellationTokenSource.CreateLinkedTokenSource(set.Lifetime);
        // Ending this lifetime drops a movie still loading as well as one that plays.
        var own = set with { Lifetime = taunt.Token };
        own.When(LWFLoader.GetLWFData(data.Path + (player.IsAlive ? "/Taunt" : "/Dead")), movie =>
        {
            var sprite = own.AddMovie();
            (sprite.Position, sprite.Scale) = (TownSet.Flat(place.Position), place.Scale);
            // In front of both puppet and house: seat 5 gives max(640, 651) + 1 = 652.
            sprite.Order = Math.Max(Sorting.Characters[player.Position], Sorting.Houses[player.Position] + 1) + 1;
            sprite.LWF.Looping = false;
            sprite.LWF.LoadLWF(movie);
            sprite.LWF.OnMovieFrame.Listen(playing =>
            {
                // A body already hidden is left alone, so the taunt's end does not bring it back.
                if (playing.CurrentFrame != data.RemoveCharacterFrame || !character.IsBodyVisible) return;
                character.IsBodyVisible = false;
                own.Lifetime.Register(() => character.IsBodyVisible = character.NameTag.IsVisible);
            });
            if (data.SoundFile != "") set.Audio.PlaySoundEffect(data.SoundFile);
        });
    }

    public void ClearTaunt()
    {
        // Cancelling runs the registered callbacks, so it comes before disposal; the null lets
        // this be called again.
        taunt?.Cancel();
        taunt?.Dispose();
        taunt = null;
    }
}
