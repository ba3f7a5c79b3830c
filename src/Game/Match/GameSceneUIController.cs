namespace Hollowmere.Game;

/// <summary>
/// The match on screen. Each of its pieces follows the match by itself; the scene introduces those that speak to one another,
/// and carries what is pressed in a list to the piece that does it.
/// </summary>
public partial class GameSceneUIController : MatchPanel
{
    public GameSceneUIController() : this(new PhoneHud()) { }

    protected GameSceneUIController(HudLayout hud)
    {
        InitializeComponent();
        HudPlace.Child = hud;
        DeskTop.Children.Add(hud.Log);
        (BurgerMenu, Chat, var ownRole, var roleList, var tools, var lists) = hud.Panels;
        Desk = new(DeskTop, Chat, DeathNotePrefabs);
        (Chat.Log, Chat.TraitorClock, Chat.AdviceFor) = (hud.Log, TraitorClock, ownRole.AdviceFor);
        (tools.Desk, tools.Log) = (Desk, hud.Log);
        (ownRole.Abilities, ownRole.Jail, ownRole.Scales) = (Abilities, Jail, Scales);
        ownRole.Popups = roleList.Popups = new(DeskTop);
        Mourning.Chat = Abilities.Chat = Chat;
        Mourning.Header = PhaseHeaders.Header = HeaderMessage;
        Scales.Courtroom = Courtroom;
        Scales.Neighbours = () => DeskTop.Children.Where(piece => piece != ActionPanel).Append(Chat);
        foreach (var list in lists) list.ActionPanel = ActionPanel;
        ActionPanel.MiddleTakenDownTo = () => Scales.IsVisible ? Bounds.Height : Abilities.ReachesDownTo;
        ActionPanel.OnTargetEvent.Listen(HandleOnTargetEvent);
    }

    public MurderNoteTypeDictionary DeathNotePrefabs { get; } = [];

    BurgerMenu BurgerMenu { get; }
    MatchChat Chat { get; }
    Desk Desk { get; }

    protected override void Start()
    {
        // Until the town wakes, the pre-game scene stands in front and answers the server.
        KeepShowing(_ =>
        {
            if (!ServerPopups.IsListening && Match.CurrentPhase >= GameState.Phase.FirstDayTransition) ServerPopups.IsListening = true;
        });
        Listen(BurgerMenu.OnLeaveGame, LeaveGame);
        Listen(BurgerMenu.OnRequestShowLeavingOverlay, ActivateLeavingOverlay);
        Listen(Game.OnFirstDayTransition, () => WillTemplate.Apply(Game, Root.Machine.Settings));
        Listen(Game.OnGameOver, (_, _) => Curtain.FadeIn());
        // Whoever died before the scene stood is not mourned any more.
        foreach (var dead in Match.Players.Where(player => player.DeathInfo is not null)) Game.SetPlayerInGraveyard(dead, true);
        Game.ReportEnabled();
        Run(ReportLoaded());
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
            case TargetEventType.Ability: Abilities.Choose(target); break;
            case TargetEventType.CancelAbility: Abilities.Cancel(); break;
            case TargetEventType.Taunt: Abilities.OfferTaunts(target); break;
            case TargetEventType.LastWill: Desk.ShowLastWill(target); break;
            case TargetEventType.DeathNote: Desk.ShowDeathNote(target); break;
            case TargetEventType.Whisper: Chat.Box.SetInput($"/whisper {number} "); break;
            case TargetEventType.Report: Report(target); break;
            case TargetEventType.Ignore: Services.ChatService.SendMessage($"/ignore {number}"); break;
            case TargetEventType.Unignore: Services.ChatService.SendMessage($"/unignore {number}"); break;
        }
    }

    /// <summary>While the match is undecided, it asks first.</summary>
    void LeaveGame()
    {
        if (Match.CurrentPhase == GameState.Phase.EndGame)
        {
            Game.LeaveGame();
            return;
        }
        var isFree = Match.Me is { IsAlive: false, CurrentRole.Faction: not Factions.Town };
        this.Ask(l10n("GUI_HUD_LEAVE"), l10n(isFree ? "GUI_LEAVE_EARLY_ALLOWED" : "GUI_LEAVE_EARLY_NOT_ALLOWED"), () =>
        {
            ActivateLeavingOverlay();
            Game.LeaveGame();
        });
    }

    void ActivateLeavingOverlay() => ShowPopup(new LeavingOverlayController());

    void Report(Player culprit)
    {
        var name = ("player", (object?)Markup.Defuse(culprit.Name));
        if (Game.IsPlayerAlreadyReported(culprit.Position))
        {
            this.Tell(l10n("GUI_REPORT_PLAYER_REPORTED_ALREADY_TITLE"), l10n("GUI_REPORT_PLAYER_REPORTED_ALREADY", name));
            return;
        }
        var form = ShowPopup(new ReportPlayerController(culprit.Name, culprit.Position));
        form.OnSubmitted.Listen(_ =>
        {
            Game.ReportPlayer(form.Report);
            Chat.Hint("GUI_REPORT_FILED_AGAINST_PLAYER", name);
        });
    }
}
