namespace Hollowmere.Game;

/// <summary>The buttons for the player's papers and the chat log, and on the large screen their keys.</summary>
public sealed partial class PaperTools : MatchPanel
{
    readonly (Button Button, Key Shortcut, Action Toggle)[] tools;

    public PaperTools(Desk desk, ChatLogController log)
    {
        InitializeComponent();
        tools =
        [
            (LastWillButton, Key.L, desk.ToggleLastWill), (DeathNoteButton, Key.D, desk.ToggleDeathNote),
            (NotepadButton, Key.N, desk.ToggleNotepad), (ChatLogButton, Key.C, log.Toggle),
        ];
        foreach (var tool in tools) tool.Button.Click += (_, _) => tool.Toggle();
    }

    protected override void Start() => KeepShowing(me =>
    {
        DeathNoteButton.IsVisible = Desk.HasDeathNote(me);
        DeathNoteLabel.Text = l10n(me.CurrentRole!.NoteType == DeathNoteType.Jailor ? "GUI_JAILOR_NOTE_TITLE" : "GUI_TOOL_DEATH_NOTE");
        if (IsMobilePlatform) return;
        foreach (var tool in tools) ToolTip.SetTip(tool.Button, l10n("GUI_HUD_SHORTCUT", ("key", tool.Shortcut)));
    });

    protected override bool HandleShortcut(Key key)
    {
        if (IsMobilePlatform || Match.CurrentPhase is < GameState.Phase.FirstDay or GameState.Phase.EndGame) return false;
        var toggle = Array.Find(tools, tool => tool.Shortcut == key).Toggle;
        toggle?.Invoke();
        return toggle is not null;
    }
}
