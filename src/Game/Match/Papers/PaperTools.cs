namespace Hollowmere.Game;

/// <summary>The buttons for the player's papers and the chat log.</summary>
public sealed partial class PaperTools : MatchPanel
{
    public PaperTools()
    {
        InitializeComponent();
        LastWillButton.Click += (_, _) => Desk.OpenLastWill();
        NotepadButton.Click += (_, _) => Desk.OpenNotepad();
        DeathNoteButton.Click += (_, _) => Desk.OpenDeathNote();
        ChatLogButton.Click += (_, _) =>
        {
            Desk.Paper?.Close(save: true);
            Desk.Chat.Log.Toggle();
        };
    }

    public Desk Desk { get; set; } = null!;

    protected override void Start() => KeepShowing(me => DeathNoteButton.IsVisible = me.CurrentRole!.NoteAvailable switch
    {
        Role.MurderNoteAvailability.Always => true,
        Role.MurderNoteAvailability.WithNecronomicon => me.Tags.IsSet(PlayerTag.Necronomicon),
        _ => false,
    });
}
