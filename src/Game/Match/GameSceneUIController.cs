using Avalonia.VisualTree;

namespace Hollowmere.Game;

/// <summary>
/// The match on screen. Each of its pieces follows the match by itself. Those that speak to others are made here, in the order in
/// which they need one another. The scene carries what is pressed in a list to the piece that does it.
/// </summary>
public partial class GameSceneUIController : MatchPanel
{
    readonly BurgerMenu menu = new();
    readonly MatchChat chat;
    readonly Desk desk;
    readonly AbilityController abilities;
    readonly OwnRoleController ownRole;
    DialogController? leaveQuestion;
    bool isMourning;

    public GameSceneUIController() : this(panels => new PhoneHud(panels)) { }

    protected GameSceneUIController(Func<HudPanels, HudLayout> layOut)
    {
        InitializeComponent();
        var log = new ChatLogController { HorizontalAlignment = HorizontalAlignment.Left };
        chat = new(log);
        desk = new(DeskTop, chat, DeathNotePrefabs);
        abilities = new(chat);
        var scales = new JudgementPanel(Courtroom, () => DeskTop.Children.Where(piece => piece != ActionPanel).Append(chat));
        var popups = new RolePopups(DeskTop);
        ownRole = new(abilities, scales, popups);
        var hud = layOut(new(
            menu, chat, log, ownRole, abilities.SingleTargetMenu, new(popups), new(desk, log), new(ActionPanel), ActionPanel));
        HudPlace.Child = hud;
        LayoutUpdated += (_, _) => hud.IsMiddleTaken = IsMiddleTaken;
        DeskTop.Children.Add(log);
        (ScalesPlace.Child, AbilitiesPlace.Child) = (scales, abilities);

        Graveside.Children.CollectionChanged += (_, _) => MakeWayForTheDead();
        OwnDeath.OnChanged.Listen(MakeWayForTheDead);
        ActionPanel.MiddleTakenDownTo = () => scales.IsVisible ? Bounds.Height : abilities.ReachesDownTo;
        ActionPanel.OnTargetEvent.Listen(HandleOnTargetEvent);
        // "Whisper" may be on the slip, and a press on a name leads there or to another's.
        chat.Box.ChoosesAListener = goal => ActionPanel.IsVisualAncestorOf(goal)
            || goal.FindAncestorOfType<Button>(includeSelf: true) is { Name: nameof(TargetMenuItemController.ActivationButton) };
    }

    public MurderNoteTypeDictionary DeathNotePrefabs { get; } = [];

    /// <summary>Whether something is to be seen in the middle of the stage that a wide chat would cover, or that would cover it.</summary>
    bool IsMiddleTaken => isMourning || Courtroom.IsVisible || Jail.HoldsPrisoner || Placard.IsVisible || abilities.ReachesDownTo > 0
        || DeskTop.Children.OfType<DeskPiece>().Any(piece => piece.Margin.Left < LargeHud.BigChatEdge);

    protected override void Start()
    {
        // The mourning hears of nightfall first, because the deaths that it breaks off then still belong to the day.
        StartAll(
            new Mourning(Graveside, chat, HeaderMessage), new GameSceneChatListener(chat, ownRole.AdviceFor),
            new PhaseHeaders(HeaderMessage), new PhaseMusic());
        // Until the town wakes, the pre-game scene stands in front and answers.
        After(Wait.Until(() => Match.CurrentPhase >= GameState.Phase.FirstDayTransition),
            () => StartAll(new ServerPopups(this), chat.Typed));
        KeepShowing(_ => ShowTraitorClock());
        Listen(Game.OnGamePhaseChanged, MakeWayForTheDead);
        Listen(menu.OnLeaveGame, LeaveGame);
        Listen(menu.OnRequestShowLeavingOverlay, ActivateLeavingOverlay);
        Listen(Game.OnFirstDayTransition, () =>
        {
            // The town has kept the will of whoever comes back.
            if (Services.LobbyService.CurrentLobby is not null) WillTemplate.Apply(Game, Root.Machine.Settings, Logger);
        });
        Listen(Game.OnGameOver, (_, _) =>
        {
            Curtain.FadeIn();
            leaveQuestion?.Close();
        });
        // Whoever died before the scene stood is not mourned any more.
        foreach (var dead in Match.Players.Where(player => player.DeathInfo is not null)) Game.SetPlayerInGraveyard(dead, true);
        Game.ReportEnabled();
        Run(ReportLoaded());
    }

    /// <summary>
    /// What the player has opened sinks to the stage's edge while a death is told, and comes back when all have been. An ability's questions
    /// would lie over the gravestone, and are hidden for as long.
    /// </summary>
    void MakeWayForTheDead()
    {
        // In the morning the next stone may follow at once.
        var isMourning = Graveside.Children.Count > 0 || OwnDeath.IsVisible
            || Match is { IsMourning: true, CurrentPhase: GameState.Phase.Day };
        if (isMourning == this.isMourning) return;
        this.isMourning = isMourning;
        abilities.IsVisible = !isMourning;
        foreach (var piece in DeskTop.Children.OfType<DeskPiece>()) piece.Sink(isMourning);
    }

    void ShowTraitorClock()
    {
        if (!Match.HasTraitor || Match.CurrentPhase < GameState.Phase.FirstDayTransition) return;
        TraitorClock.SetColor(Match.GetTraitorColorRole(Game.ActiveGameRules).Color);
        if (Match.DaysLeftToFindTraitor is { } days) TraitorClock.UpdateClock(days);
        if (Match.IsTraitorDead) TraitorClock.HideClock();
        else TraitorClock.ShowClock();
    }

    static IEnumerable<Wait> ReportLoaded()
    {
        do yield return Wait.Frame;
        while (Match.GameMode is null);
        Game.ReportLoadComplete();
    }

    void HandleOnTargetEvent(TargetEvent pressed)
    {
        var (target, number) = (pressed.Target, pressed.Target.Position + 1);
        switch (pressed.EventType)
        {
            case TargetEventType.Vote: Game.VoteForPlayer(target.Position); break;
            case TargetEventType.CancelVote: Game.CancelVoteForPlayer(); break;
            case TargetEventType.Ability: abilities.Choose(target); break;
            case TargetEventType.CancelAbility: abilities.Cancel(); break;
            case TargetEventType.Taunt: abilities.OfferTaunts(target); break;
            case TargetEventType.LastWill: desk.ShowLastWill(target); break;
            case TargetEventType.DeathNote: desk.ShowDeathNote(target); break;
            case TargetEventType.Whisper: chat.Box.Begin($"/whisper {number} "); break;
            case TargetEventType.Report: Report(target); break;
            case TargetEventType.Ignore: Services.ChatService.SendMessage($"/ignore {number}"); break;
            case TargetEventType.Unignore: Services.ChatService.SendMessage($"/unignore {number}"); break;
        }
    }

    /// <summary>Leaves the match. While that is undecided, the player is asked first.</summary>
    void LeaveGame()
    {
        if (Match.CurrentPhase == GameState.Phase.EndGame)
        {
            Game.LeaveGame();
            return;
        }
        leaveQuestion = this.Ask(l10n("GUI_HUD_LEAVE"), WhatLeavingMeans, () =>
        {
            // The will of whoever goes is read at their grave.
            desk.PutAllAway();
            ActivateLeavingOverlay();
            Game.LeaveGame();
        });
    }

    static string WhatLeavingMeans()
    {
        var isAllowed = Match.Me is { IsAlive: false } me && me.CurrentRole?.Faction != Factions.Town;
        return l10n(isAllowed ? "GUI_LEAVE_EARLY_ALLOWED" : "GUI_LEAVE_EARLY_NOT_ALLOWED", ("cost", Leaving.Cost()));
    }

    void ActivateLeavingOverlay() => ShowPopup(new LeavingOverlayController());

    void Report(Player culprit)
    {
        var name = ("player", (object?)Markup.Defuse(culprit.Name));
        if (Game.IsPlayerAlreadyReported(culprit.Position))
        {
            this.Tell(l10n("GUI_REPORT_PLAYER_REPORTED_ALREADY_TITLE"), l10n("GUI_REPORT_PLAYER_REPORTED_ALREADY", name),
                DialogDetails.IconType.DEFAULT);
            return;
        }
        var form = ShowPopup(new ReportPlayerController(culprit.Name, culprit.Position));
        form.OnSubmitted.Listen(_ =>
        {
            Game.ReportPlayer(form.Report);
            chat.Hint("GUI_REPORT_FILED_AGAINST_PLAYER", name);
        });
    }
}
