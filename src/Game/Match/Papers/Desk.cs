namespace Hollowmere.Game;

/// <summary>Holds one paper at a time. Asking for the paper that lies there puts it away; whatever is put away is saved first.</summary>
public sealed class Desk : MatchPanel
{
    object? shown;
    NotepadController? notepad;

    public MatchChat Chat { get; set; } = null!;

    public PaperController? Paper => Content as PaperController;

    public void OpenLastWill() => Show(typeof(LastWillController), me => new LastWillController(me, readOnly: false));

    public void OpenNotepad() => Show(typeof(NotepadController), _ => notepad = new(notepad?.Text ?? ""));

    public void OpenDeathNote() => Show(typeof(DeathNoteController), me =>
        me.CurrentRole?.NoteType == DeathNoteType.Jailor
            ? new JailorDeathNoteController(me.MurderNote) : new DeathNoteController(me.MurderNote));

    /// <summary>The will that was found on one of the dead.</summary>
    public void ShowLastWill(Player dead) => Show((typeof(LastWillController), dead), _ => new LastWillController(dead, readOnly: true));

    public void ShowDeathNote(Player dead) => Show((typeof(DeathNoteController), dead), _ => new DeathNoteController(dead));

    protected override void Start()
    {
        Listen(Game.OnFirstDayTransition, ApplyLastWillTemplate);
        // The verdict is given in the middle of the stage, and must not be missed behind a paper.
        Listen(Game.OnStartJudgement, () => Paper?.Close(save: true));
    }

    void Show(object which, Func<Player, PaperController> make)
    {
        var isOpen = Paper is not null && which.Equals(shown);
        Paper?.Close(save: true);
        if (isOpen || Match.Me is not { } me) return;
        Chat.Log.IsVisible = false;
        var paper = make(me);
        paper.Chat = Chat;
        (shown, Content) = (which, paper);
    }

    static void ApplyLastWillTemplate()
    {
        if (Match.Me is { CurrentRole: { } role, MyLastWill: "" } me
            && WillTemplate.For(me.Name, role, Game.ActiveGameRules, Root.Machine.Settings) is { } will) Game.SetLastWill(will);
    }
}
