namespace Hollowmere.Game;

/// <summary>
/// The match on screen. Its pieces are put together in the markup, and each follows the match by itself;
/// the scene only carries what is pressed in the list of townsfolk to the piece that does it.
/// </summary>
public sealed partial class GameSceneUIController : MatchPanel
{
    public GameSceneUIController()
    {
        InitializeComponent();
        Mourning.Chat = Abilities.Chat = Desk.Chat = Chat;
        Mourning.Header = PhaseHeaders.Header = HeaderMessage;
        Scales.Courtroom = Courtroom;
        PaperTools.Desk = Desk;
        (OwnRole.Abilities, OwnRole.Jail, OwnRole.Book) = (Abilities, Jail, RoleCard);
        Chat.AdviceFor = OwnRole.AdviceFor;
        TargetMenu.OnTargetEvent.Listen(HandleOnTargetEvent);
    }

    protected override void Start()
    {
        // Until the town wakes, the pre-game scene stands in front and answers the server.
        KeepShowing(_ =>
        {
            if (!ServerPopups.IsListening && Match.CurrentPhase >= GameState.Phase.FirstDayTransition) ServerPopups.IsListening = true;
        });
        Game.OnGameEnabled.Raise();
        Run(ReportLoaded());
    }

    static IEnumerable<Wait> ReportLoaded()
    {
        do yield return Wait.Frame;
        while (Match.GameMode is null);
        Game.OnLoadComplete.Raise();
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
            case TargetEventType.Whisper: BeginWhisper(number); break;
            case TargetEventType.Report: Report(target); break;
            case TargetEventType.Ignore: Services.ChatService.SendMessage($"/ignore {number}"); break;
            case TargetEventType.Unignore: Services.ChatService.SendMessage($"/unignore {number}"); break;
        }
    }

    void BeginWhisper(int seatNumber)
    {
        Chat.Box.SetInput($"/whisper {seatNumber} ");
        Chat.TakeKeyboard();
    }

    void Report(Player culprit)
    {
        var name = ("player", (object?)Markup.Defuse(culprit.Name));
        if (Game.IsPlayerAlreadyReported(culprit.Position))
        {
            var title = l10n("GUI_REPORT_PLAYER_REPORTED_ALREADY_TITLE");
            ShowDialog(title, l10n("GUI_REPORT_PLAYER_REPORTED_ALREADY", name), DialogDetails.Preset.OK).AutoClose();
            return;
        }
        var form = ShowPopup(new ReportPlayerController(culprit.Name, culprit.Position));
        form.OnSubmitted.Listen(position =>
        {
            var description = form.GetDetails().ReplaceLineEndings("\r");
            Game.ReportPlayer(
                new() { Position = position, PlayerName = culprit.Name, Reason = form.GetReason(), Description = description });
            Chat.Confirm(l10n("GUI_REPORT_FILED_AGAINST_PLAYER", name), alsoLog: false);
        });
    }
}
