namespace Hollowmere.Game;

/// <summary>The buttons for the player's papers and the chat log.</summary>
public sealed partial class PaperTools : MatchPanel
{
    public PaperTools()
    {
        InitializeComponent();
        LastWillButton.Click += (_, _) => Hud.Desk.OpenLastWill();
        NotepadButton.Click += (_, _) => Hud.Desk.OpenNotepad();
        DeathNoteButton.Click += (_, _) => Hud.Desk.OpenDeathNote();
        ChatLogButton.Click += (_, _) =>
        {
            Hud.Desk.Paper?.Close(save: true);
            Hud.Chat.Log.Toggle();
        };
    }

    protected override void Start() => KeepShowing(me => DeathNoteButton.IsVisible = me.CurrentRole!.NoteAvailable switch
    {
        Role.MurderNoteAvailability.Always => true,
        Role.MurderNoteAvailability.WithNecronomicon => me.Tags.IsSet(PlayerTag.Necronomicon),
        _ => false,
    });
}
