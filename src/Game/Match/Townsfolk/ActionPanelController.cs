using static Hollowmere.Game.TargetEventType;

namespace Hollowmere.Game;

/// <summary>The slip that unfolds beside a selected row, with the buttons that are seldom needed.</summary>
public sealed partial class ActionPanelController : MatchPanel
{
    readonly (TargetEventType Action, Button Button)[] buttons;
    Player? player;

    public ActionPanelController()
    {
        InitializeComponent();
        buttons =
        [
            (Whisper, WhisperAction), (LastWill, LastWillAction), (DeathNote, DeathNoteAction), (Taunt, TauntAction),
            (Ignore, IgnoreAction), (Unignore, UnignoreAction), (Report, ReportAction),
        ];
        foreach (var (action, button) in buttons) button.Click += (_, _) => OnTargetEvent.Raise(new(action, player!));
    }

    public Signal<TargetEvent> OnTargetEvent { get; } = new();

    public bool HasKeyboard => buttons.Any(each => each.Button.Classes.Contains(":focus-visible"));

    public void SetTarget(Target? target)
    {
        (player, IsVisible) = (target?.Player, target is not null);
        if (target is null) return;
        foreach (var (action, button) in buttons) button.IsVisible = target.Offers(action);
        LastWillAction.IsEnabled = !string.IsNullOrWhiteSpace(target.Player.LastWill);
        LastWillAction.Content = l10n(LastWillAction.IsEnabled ? "GUI_LAST_WILL" : "GUI_NO_LAST_WILL");
        NameLabel.Text = MatchMarkup.SeatName(target.Player);
        CauseOfDeathLabel.IsVisible = target.Player.DeathInfo is not null;
        if (target.Player.DeathInfo is { } death) CauseOfDeathLabel.Text = $"{l10n("GUI_CAUSE_OF_DEATH")}: {CauseOf(death)}";
    }

    public void TakeKeyboard() => After(Wait.EndOfFrame, () =>
        buttons.Select(each => each.Button).FirstOrDefault(button => button.IsVisible && button.IsEnabled)?.Focus(NavigationMethod.Tab));

    static string CauseOf(PlayerDeathInfo death)
    {
        if (death.WasLynched) return l10n("GUI_HANGED");
        var killers = death.How.Select(Game.ActiveGameRules.Killers.GetValueOrDefault).Where(killer => killer is { Name.Length: > 0 })
            .Select(killer => MatchMarkup.Coloured($"<b>{killer!.Name}</b>", killer.NameColor)).Distinct().ToList();
        return killers.Count > 0 ? string.Join(", ", killers) : l10n("GUI_SUICIDE");
    }
}
