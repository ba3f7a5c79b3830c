namespace Hollowmere.Game;

/// <summary>The player's papers, and those found on the dead. Asking for one's own while it lies there saves it and puts it away.</summary>
public sealed class Desk(Panel top, MatchChat chat)
{
    const double Left = 404, Middle = 490, Right = 594;

    PaperController? myLastWill, notepad, myDeathNote, otherLastWill, otherDeathNote;

    static Player? Me => GlobalServiceLocator.Instance!.GameService.ActiveGameState.Me;

    public static bool HasDeathNote(Player me) => me.CurrentRole?.NoteAvailable switch
    {
        Role.MurderNoteAvailability.Always => true,
        Role.MurderNoteAvailability.WithNecronomicon => me.Tags.IsSet(PlayerTag.Necronomicon),
        _ => false,
    };

    public void ToggleLastWill() => Toggle(ref myLastWill, Left, me => new LastWillController(me, readOnly: false));

    public void ToggleNotepad() => Toggle(ref notepad, Right, _ => new NotepadController(notepad?.Text ?? ""));

    public void ToggleDeathNote() => Toggle(ref myDeathNote, Middle, me =>
        !HasDeathNote(me) ? null
        : me.CurrentRole!.NoteType == DeathNoteType.Jailor ? new JailorDeathNoteController(me.MurderNote)
        : new DeathNoteController(me.MurderNote));

    public void ShowLastWill(Player dead)
    {
        otherLastWill?.PutAway();
        otherLastWill = Lay(new LastWillController(dead, readOnly: true), Right - 50);
    }

    public void ShowDeathNote(Player dead)
    {
        otherDeathNote?.PutAway();
        otherDeathNote = Lay(new DeathNoteController(dead), Left + 20);
    }

    void Toggle(ref PaperController? paper, double left, Func<Player, PaperController?> make)
    {
        if (paper is { IsOpen: true }) paper.PutAway();
        else if (Me is { } me && make(me) is { } fresh) paper = Lay(fresh, left);
        Arrange();
    }

    /// <summary>A will is written from the notes, so the two lie side by side.</summary>
    void Arrange()
    {
        if (myLastWill is LastWillController { IsOpen: true } will) will.MakeWayFor(notepad is { IsOpen: true } ? notepad : null);
    }

    PaperController Lay(PaperController paper, double left)
    {
        paper.Chat = chat;
        paper.LayOn(top, left);
        paper.OnClosed.Listen(Arrange);
        return paper;
    }
}
