using Avalonia.LogicalTree;
using static Hollowmere.Core.GameState;

namespace Hollowmere.Game;

/// <summary>The start of a match: names are picked, the role is dealt, and the game scene behind this one takes over.</summary>
public sealed partial class PreGameSceneController : UIController
{
    const int UsualRevealSeconds = 25;
    const double SecondsUntilHoist = 1.3, SecondsFromHoistToUnload = 1.7;

    readonly ServerPopups popups;

    /// <summary>
    /// Ends this scene's chat at the first dawn. The match's own chat takes over then, and two would carry out each command twice.
    /// </summary>
    readonly CancellationTokenSource talk = new();
    Control? covered;
    bool hasLots, isRevealed, isLeaving;

    public PreGameSceneController()
    {
        InitializeComponent();
        popups = new(this);
    }

    static IGameService Game => Services.GameService;

    static GameState Match => Game.ActiveGameState;

    protected override void Start()
    {
        AudioController.StopMusic();
        AudioController.PlayMusic("Sound/Home/SelectionMusic", loop: false);
        PreloadSounds("Sound/Game/DiscussionMusic", "Sound/Common/FireSwitchLong", WaterWheelController.Tick);
        Root.CurrentLobbyGameModeId = -1;
        Listen(Game.OnLoadComplete, GameSceneLoadComplete);
        Listen(Game.Heard<Server.RoleLotsInfoMessage>(), _ => HandleServerOnRoleLotsInfo(Match.CachedRoleLotInfo));
        Listen(Game.OnRoleInfo, HandleServerOnRoleInfo);
        Listen(Game.Heard<Server.ScrollConsumedMessage>(), message => HandleServerOnScrollConsumed(message.ScrollId));
        Listen(Game.OnFirstDayTransition, HandleServerOnFirstDayTransition);
        if (!IsMobilePlatform) Listen(PickNamesPanel.OnNameTaken, () => FocusSoon(ChatBox.chatInput));
        StartAll(popups);
        Lifetime.Register(talk.Cancel);
        Listener[] talkers = [new PreGameSceneChatListener(ChatBox), new TypedMatchChat(ChatBox), new ModeratorChatListener(ChatBox)];
        foreach (var listener in talkers) listener.Start(talk.Token);
        // The panels start after their scene.
        After(Wait.Frame, CatchUp);
    }

    void CatchUp()
    {
        if (!hasLots && Match.CachedRoleLotInfo.Count > 0) HandleServerOnRoleLotsInfo(Match.CachedRoleLotInfo);
        // Whoever comes back to a match under way has no name to pick and no time to lose.
        if (Match.CurrentPhase > Phase.FirstDayTransition) Services.ApplicationService.UnloadScene(Scene.PreGame);
        else if (Match.CurrentPhase == Phase.FirstDayTransition) HandleServerOnFirstDayTransition();
    }

    void GameSceneLoadComplete()
    {
        if (!LoadingPanel.IsVisible) return;
        Logger.Log("Hiding LoadingPanel.");
        LoadingPanel.IsVisible = false;
        PickNamesPanel.SetFocusToNameInput();
        if (!isLeaving) SpareDrawingTheTown();
    }

    /// <summary>The toolkit would paint the whole town under every frame of the wheel.</summary>
    void SpareDrawingTheTown()
    {
        covered = this.FindLogicalAncestorOfType<SceneHost>()?.Scenes.FirstOrDefault(scene => scene != this);
        covered?.Opacity = 0;
        Lifetime.Register(() => covered?.Opacity = 1);
    }

    void HandleServerOnRoleLotsInfo(List<RoleLotInfo> lots)
    {
        if (isRevealed) return;
        var user = Services.UserService;
        RoleRevealPanel.SetRoleLotInfo(RoleLotEntry.ListOf(lots, Game.ActiveGameRules));
        foreach (var id in user.Selections.scrolls)
            if (id != UserSelections.NO_SCROLL && user.Inventory.OwnsItem(ItemType.Scroll, id) && ScrollData(id) is { } scroll)
                RoleRevealPanel.AddScroll(scroll);
        hasLots = true;
        HandleServerOnRoleInfo();
    }

    /// <summary>Lots and role come in either order; whichever is second starts the wheel.</summary>
    void HandleServerOnRoleInfo()
    {
        if (isRevealed) return;
        if (!hasLots || Match is not { CurrentPhase: Phase.RoleInfo, Me: { CurrentRole: { } role } me })
        {
            Logger.Log($"{(hasLots ? "Role info" : "Role Lot Info")} message has not been received yet. Skipping.");
            return;
        }
        isRevealed = true;
        Logger.Log("Role Info received. Hiding Pick Names panel.");
        RoleRevealPanel.Timer.ScheduleFor(RevealSeconds());
        RoleRevealPanel.SetSelectedRole(role);
        RoleRevealPanel.Show(me.CharacterId);
        RoleRevealPanel.SpinRoleWheel();
        NamesCloth.IsEnabled = false;
        // A moment later, so that the hall's pictures are there.
        After(0.2, () => Run(Hoist(NamesCloth, seconds: 0.6)));
    }

    int RevealSeconds()
    {
        if (Match.GameMode?.TimingProfile.TryGetValue(Timings.RoleInfo, out var seconds) == true) return seconds;
        Logger.Log($"GameMode data not received in time to properly set Role Reveal timer. Defaulting to {UsualRevealSeconds} seconds.");
        return UsualRevealSeconds;
    }

    void HandleServerOnScrollConsumed(int scrollId)
    {
        if (ScrollData(scrollId) is { } scroll) RoleRevealPanel.SetConsumedScroll(scroll);
    }

    void HandleServerOnFirstDayTransition()
    {
        if (isLeaving) return;
        isLeaving = true;
        talk.Cancel();
        covered?.Opacity = 1;
        popups.IsListening = SoundControlPanel.IsVisible = NamesCloth.IsEnabled = false;
        Logger.Log("Hiding RoleRevealPanel.");
        RoleRevealPanel.Hide();
        After(SecondsUntilHoist, () =>
        {
            PlaySound("Sound/Common/FireSwitchLong");
            Run(Hoist(Cloths, seconds: 0.9));
            // The town lies open, and whoever begins to speak is to be heard.
            StepBack();
        });
        After(SecondsUntilHoist + SecondsFromHoistToUnload, () => Services.ApplicationService.UnloadScene(Scene.PreGame));
    }

    static CustomizationScrollData? ScrollData(int id) => Services.CustomizationService.GetScrollData(id);

    static IEnumerable<Wait> Hoist(Control cloth, double seconds)
    {
        var rope = new TranslateTransform();
        cloth.RenderTransform = rope;
        yield return Wait.For(Clock.Over(seconds, t => rope.Y = -Math.Round(Theatre.StageSize.Height * Ease.In(t))));
        cloth.IsVisible = false;
    }
}
