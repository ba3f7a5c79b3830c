using System.Numerics;

namespace Hollowmere.Game;

public enum ActorAction { WalkFromHouse, WalkToHouse, WalkToCenter, WalkFromCenter, ExecuteIdle, Execute, ShowCorpse }

/// <summary>A puppet of one seat: it plays one of its movies at a time, and goes between its five places.</summary>
public abstract class LWFActorController
{
    readonly MovieSprite body;
    readonly Dictionary<ActorAnimation, Task<Movie>> movies = [];
    readonly List<Routine> delayed = [];
    Routine? action, loading;

    protected LWFActorController(TownSet set, ActorData data)
    {
        (Set, ActorData, body) = (set, data, set.AddMovie());
        foreach (var animation in data.Animations.Where(animation => animation.Value.Persistent)) Preload(animation.Key);
        PlaceAt(ActorPositions.Home);
    }

    public ActorData ActorData { get; }
    public ActorAnimation CurrentAnimation { get; private set; }
    public Vector2 Position => body.Position;

    public bool IsBodyVisible { get; set => body.LWF.Visible = field = value; }

    protected TownSet Set { get; }
    protected int Seat => ActorData.Position;
    protected abstract int SeatOrder { get; }
    protected abstract int OrderOnTheWayToTrial { get; }
    protected abstract int OrderOnTrial { get; }

    /// <summary>Every door looks towards the audience, so a walker must be in front of the house.</summary>
    int OrderAtTheDoor => Math.Max(SeatOrder, Sorting.Houses[Seat] + 2);

    public virtual void SetVisible(bool visible) => IsBodyVisible = visible;

    public Vector2 PlaceOf(ActorPositions place) => TownSet.Flat(ActorData.Positions[place]);

    /// <summary>Plays a movie. Until it has come, the one before it plays on.</summary>
    /// <param name="facing">1 to the right, -1 to the left, 0 as the catalogue has it.</param>
    public void PlayAnimation(ActorAnimation animation, int? sorting = null, int facing = 0)
    {
        var data = ActorData.Animations[animation];
        var scale = facing == 0 ? data.Scale : data.Scale with { X = facing * Math.Abs(data.Scale.X) };
        CurrentAnimation = animation;
        body.Order = sorting ?? SeatOrder;
        if (!IsBodyVisible) body.LWF = new();
        SetVisible(true);
        loading?.Stop();
        loading = Set.When(Preload(animation), movie =>
        {
            (body.LWF, body.Scale) = (new() { Visible = IsBodyVisible }, scale);
            body.LWF.Play(data.StartFrame, data.EndFrame, data.LoopTo, data.Looping);
            body.LWF.LoadLWF(movie);
            // Neighbours in the same costume must not blink in step.
            if (animation == ActorAnimation.Idle) body.LWF.GoTo(1 + Seat * 13 % movie.Frames);
        });
    }

    /// <summary>Of two actions, the one whose delay ends later stops the other.</summary>
    public void DoAction(ActorAction kind, float duration, float delay)
    {
        delayed.RemoveAll(routine => !routine.IsRunning);
        delayed.Add(Set.After(delay, () =>
        {
            action?.Stop();
            action = Set.Run(Steps(kind, duration));
        }));
    }

    /// <summary>Ends the action under way, and those that still wait.</summary>
    public void Halt()
    {
        delayed.ForEach(routine => routine.Stop());
        action?.Stop();
    }

    /// <summary>Leaves the stage, and lets go of the movies that only a trial or a funeral needs.</summary>
    public void Retire()
    {
        Halt();
        loading?.Stop();
        body.LWF = new();
        SetVisible(false);
        DestroyNonpersistentAnimations();
    }

    protected virtual void StandTrial() => PlayAnimation(ActorAnimation.FrontIdle, OrderOnTrial);

    /// <summary>Told true at the first step towards the gallows, and false after the last one back.</summary>
    protected virtual void SetOnTrial(bool isOnTrial) { }

    protected abstract void AwaitExecution();

    protected virtual void Execute() => PlayAnimation(ActorAnimation.Execute, OrderOnTrial);

    public void PlaceAt(ActorPositions place) => body.Position = PlaceOf(place);

    protected Task<Movie> Preload(ActorAnimation animation) => movies.TryGetValue(animation, out var movie)
        ? movie
        : movies[animation] = LWFLoader.GetLWFData(ActorData.Animations[animation].FileName);

    void DestroyNonpersistentAnimations()
    {
        foreach (var animation in movies.Keys.Where(animation => !ActorData.Animations[animation].Persistent).ToList())
            movies.Remove(animation);
    }

    IEnumerable<Wait> Steps(ActorAction kind, float duration)
    {
        switch (kind)
        {
            case ActorAction.WalkFromHouse:
                SetOnTrial(false);
                yield return Walk(OrderAtTheDoor, ActorPositions.Home, ActorPositions.Town);
                PlayAnimation(ActorAnimation.Idle);
                break;
            case ActorAction.WalkToHouse:
                yield return Walk(OrderAtTheDoor, ActorPositions.Town, ActorPositions.Home);
                SetVisible(false);
                break;
            case ActorAction.WalkToCenter:
                SetOnTrial(true);
                yield return Walk(OrderOnTheWayToTrial, ActorPositions.Town, ActorPositions.Center);
                StandTrial();
                Preload(ActorAnimation.Execute);
                break;
            case ActorAction.WalkFromCenter:
                DestroyNonpersistentAnimations();
                yield return Walk(OrderOnTheWayToTrial, ActorPositions.Center, ActorPositions.Town);
                SetOnTrial(false);
                PlayAnimation(ActorAnimation.Idle);
                break;
            case ActorAction.ExecuteIdle:
                PlaceAt(ActorPositions.Hanging);
                AwaitExecution();
                break;
            case ActorAction.Execute:
                PlaceAt(ActorPositions.Hanging);
                Execute();
                break;
            case ActorAction.ShowCorpse:
                PlaceAt(ActorPositions.Dead);
                PlayAnimation(ActorAnimation.Dead);
                break;
        }

        Wait Walk(int order, ActorPositions from, ActorPositions to)
        {
            var (start, way) = (PlaceOf(from), PlaceOf(to) - PlaceOf(from));
            PlayAnimation(GaitFor(way), order, facing: Math.Sign(way.X));
            return Wait.For(Frames.Clock.Over(duration, share => body.Position = start + way * (float)share, atLeisure: true));
        }
    }

    /// <summary>One of a seat's two walks shows the back. Not every house lies outside the ring, so the way decides which fits.</summary>
    ActorAnimation GaitFor(Vector2 way)
    {
        var goesAway = way.Y > Math.Abs(way.X) / 3;
        var forwardShowsTheBack = ActorData.Animations[ActorAnimation.WalkingForward].FileName.Contains("/Bottom");
        return goesAway == forwardShowsTheBack ? ActorAnimation.WalkingForward : ActorAnimation.WalkingBackward;
    }
}
