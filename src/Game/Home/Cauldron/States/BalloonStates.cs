namespace Hollowmere.Game;

/// <summary>The witch has one thing to say. Unless the state has a way on of its own, it lasts until the next potion is due.</summary>
public abstract class BalloonState : BaseCauldronState
{
    protected BalloonState(CauldronViewController controller, CauldronStateContext context, string filter) : base(controller, context) =>
        Balloon = AddPanel($"{filter}BalloonPanel", CauldronConstants.ASSET_Balloon, filter);

    protected CauldronPanel Balloon { get; }

    protected override bool ReturnsAfterCooldown => true;
}

/// <summary>A visit after the prizes have been given.</summary>
public sealed class WelcomeAllDoneState(CauldronViewController controller, CauldronStateContext context)
    : BalloonState(controller, context, "WelcomeAllDone")
{
    protected override IEnumerable<Wait> Perform()
    {
        PlayWitchIdleAnimation();
        yield return Say(Balloon);
    }
}

/// <summary>A visit while a specialised brew waits for its next day.</summary>
public sealed class BackSoSoonSpecializedState(CauldronViewController controller, CauldronStateContext context)
    : BalloonState(controller, context, "BackSoSoonSpecialized")
{
    protected override IEnumerable<Wait> Perform()
    {
        SetTheScene();
        yield return Say(Balloon);
    }
}

/// <summary>A specialised brew has had its potion for today.</summary>
public sealed class ComeBackSpecializedState(CauldronViewController controller, CauldronStateContext context)
    : BalloonState(controller, context, "ComeBackTomorrowSpecialized")
{
    protected override bool ReturnsAfterCooldown => !IsFull;

    protected override IEnumerable<Wait> Perform() => [Say(Balloon)];
}

/// <summary>A specialised brew is full.</summary>
public sealed class CollectState(CauldronViewController controller, CauldronStateContext context, bool isInitializingNew)
    : BalloonState(controller, context, "Collect")
{
    protected override bool ReturnsAfterCooldown => false;

    protected override IEnumerable<Wait> Perform()
    {
        if (isInitializingNew) SetTheScene();
        Say(Balloon);
        yield return Wait.Until(() => Cauldron.IsComplete);
        var awards = Cauldron.Awards;
        yield return Balloon.PopOut();
        NextState = NextAward(awards);
    }
}

/// <summary>After the last prize the pot is drained.</summary>
public sealed class ComeBackAllDoneState(CauldronViewController controller, CauldronStateContext context)
    : BalloonState(controller, context, "ComeBackAllDone")
{
    protected override IEnumerable<Wait> Perform()
    {
        Witch.Drain(whenEmpty: () => Say(Balloon));
        yield break;
    }
}
