namespace Hollowmere.Game;

/// <summary>The buttons for the player's papers and the chat log, and on the large screen their keys.</summary>
public sealed partial class PaperTools : MatchPanel
{
    readonly (Button Button, Key Shortcut, Action Toggle)[] tools;

    public PaperTools()
    {
        InitializeComponent();
        tools =
        [
            (LastWillButton, Key.L, () => Desk.ToggleLastWill()), (DeathNoteButton, Key.D, () => Desk.ToggleDeathNote()),
            (NotepadButton, Key.N, () => Desk.ToggleNotepad()), (ChatLogButton, Key.C, () => Log.Toggle()),
        ];
        foreach (var tool in tools) tool.Button.Click += (_, _) => tool.Toggle();
    }

    public Desk Desk { get; set; } = null!;
    public ChatLogController Log { get; set; } = null!;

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
