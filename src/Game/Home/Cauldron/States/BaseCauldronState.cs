using static Hollowmere.Game.CauldronConstants;

namespace Hollowmere.Game;

/// <summary>What one state hands on to the next.</summary>
/// <param name="AwardDisplayControllerClone">The last prize, which stays up until a new brew begins.</param>
public readonly record struct CauldronStateContext(CauldronWitch Witch, CauldronAwardDisplayController? AwardDisplayControllerClone = null);

/// <summary>
/// A scene of the cauldron's show. It begins to load its panels when it is built, and plays its <see cref="Perform"/> when it is
/// entered. That ends by building the next state, which takes over once it has loaded.
/// </summary>
public abstract partial class BaseCauldronState(CauldronViewController controller, CauldronStateContext context) : IState
{
    public const string KILL_CAULDRON_TOKEN = "KillCauldron";

    readonly List<CauldronPanel> panels = [];

    /// <summary>
    /// Ends with this state, or at the latest when the view is left, even if the state was still loading and has never been entered.
    /// </summary>
    readonly CancellationTokenSource life = CancellationTokenSource.CreateLinkedTokenSource(controller.Lifetime);

    protected static AudioController Audio => ApplicationRoot.ApplicationContext.AudioController;

    /// <summary>The brew as the server last described it. Every status overwrites it, so a state copies what it needs for longer.</summary>
    protected static Cauldron Cauldron => Services.CauldronService.CurrentCauldron;

    protected static bool IsFull => Cauldron.Progress == Cauldron.ProgressTarget;

    protected CauldronViewController View => controller;
    protected CauldronStateContext Context { get; set; } = context;
    protected CauldronWitch Witch => Context.Witch;
    protected ServiceLogger Logger => ApplicationRoot.ApplicationContext.Machine.Log.For(GetStateName(this));
    protected IState? NextState { get; set; }

    /// <summary>Whether the show starts over from here when the wait for the next potion has ended.</summary>
    protected virtual bool ReturnsAfterCooldown => false;

    public virtual void Enter()
    {
        Logger.Log($"Entered {GetStateName(this)}");
        View.Shelf.Show(Cauldron.Progress, ShelfFlask.Look.Empty);
        Run(Perform());
    }

    public IState? Advance(double time)
    {
        if (NextState?.IsLoaded() == true) return NextState;
        return ReturnsAfterCooldown ? AdvanceToStateOnCooldownExpResponseReceived() : null;
    }

    public void Exit()
    {
        Logger.Log($"Exiting {GetStateName(this)}");
        life.Cancel();
        panels.ForEach(panel => panel.Remove());
    }

    public bool IsLoaded() => panels.All(panel => panel.IsSettled);

    public virtual IState? Interrupt<T>(T interruptData) =>
        $"{interruptData}" == KILL_CAULDRON_TOKEN ? new ShutdownState(View, Context) : null;

    public string GetStateName(IState state) => state.GetType().Name;

    protected virtual IEnumerable<Wait> Perform() => [];

    protected Routine Run(IEnumerable<Wait> steps) => Frames.Clock.Run(steps, life.Token);

    /// <summary>Adds a tile, which is removed when this state ends.</summary>
    protected CauldronPanel AddPanel(string name, string id, string filter = "")
    {
        var panel = View.AddPanel(name, id, filter);
        panels.Add(panel);
        panel.Loader.OnActivate.Listen((_, click) =>
        {
            if (panel.IsUp) HandleXmlAssetActivation(click);
        });
        return panel;
    }

    protected static Wait Say(CauldronPanel balloon)
    {
        balloon.Loader.UpdateTextToken("{NUM_DAYS}", $"{Cauldron.DailyPotionsRemaining}");
        balloon.Loader.UpdateTextToken("{BREW_TYPE}", CauldronViewController.GetCauldronName());
        foreach (var potion in Services.ShopService.GetCommonData(Shop.CategoryType.Potion)?.Values ?? [])
            balloon.Loader.UpdateTextToken($"{{PRICE_{potion.PaidProductId}}}", Wares.Figures(potion.PaidCurrency));
        return balloon.PopIn();
    }

    protected void PlayWitchIdleAnimation()
    {
        if (Cauldron.Progress == 0 || Cauldron.IsComplete) Witch.PlayEmptyIdle();
        else Witch.PlayStirring();
    }

    /// <summary>
    /// Starts the witch's movie and sound. Only the state with which a visit begins calls it: later ones find her already moving.
    /// </summary>
    protected void SetTheScene()
    {
        PlayWitchIdleAnimation();
        Witch.PlayBubblingSound();
    }

    protected static IEnumerable<Wait> Pour(CauldronPanel pouring)
    {
        pouring.CueSound(PotionFrames.POTION_APPEAR, CauldronSound.PotionAppear);
        pouring.CueSound(PotionFrames.POTION_OPEN, CauldronSound.PotionOpen);
        pouring.CueSound(PotionFrames.POTION_POURING, CauldronSound.PotionPouring);
        pouring.CueSound(PotionFrames.POTION_CLOSE, CauldronSound.PotionClose);
        yield return pouring.PlayOnce();
        pouring.IsVisible = false;
    }

    protected IState AfterPouring() => Cauldron.CauldronType == DEFAULT_BREW ? new ComeBackNonSpecializedState(View, Context, false)
        : IsFull ? new CollectState(View, Context, false)
        : new ComeBackSpecializedState(View, Context);

    protected IState NextAward(List<ProductItem> awards) =>
        awards.Count > 0 ? new AwardState(View, Context, awards) : new ComeBackAllDoneState(View, Context);

    WarmupState? AdvanceToStateOnCooldownExpResponseReceived()
    {
        if (Services.CauldronService.CooldownTimeRemaining > 0) return null;
        if (Cauldron.DataUpdatedByCooldownExpFlag != Cauldron.COOLDOWN_RESPONSE_RECEIVED) return null;
        Logger.Log($"Cauldron Cooldown Expired - advancing to {nameof(WarmupState)}");
        Cauldron.DataUpdatedByCooldownExpFlag = Cauldron.COOLDOWN_UNSET;
        Cauldron.ForgetPotionChoice();
        Witch.Interrupt();
        NextState?.Exit();
        Context.AwardDisplayControllerClone?.Remove();
        return new(View, new(Witch));
    }
}
