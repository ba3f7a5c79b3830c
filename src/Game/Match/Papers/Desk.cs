using Avalonia.Markup.Xaml.Templates;

namespace Hollowmere.Game;

/// <summary>The papers on which a killer writes the note for a victim: a new one for each showing.</summary>
public sealed class MurderNoteTypeDictionary : SerializableDictionary<DeathNoteType, Template>;

/// <summary>The player's papers, and those found on the dead. Asked for again, a paper is put away, and one's own is saved.</summary>
public sealed class Desk(Panel top, MatchChat chat, MurderNoteTypeDictionary deathNotes)
{
    /// <summary>A sheet that lies on another leaves its heading in sight; those at the right also clear the big ability button.</summary>
    const double Top = 146, Step = 46;

    readonly List<PaperController> open = [];
    PaperController? myLastWill, notepad, myDeathNote;
    (Player Dead, PaperController Paper)? foundLastWill, foundDeathNote;

    static Player? Me => Services.GameService.ActiveGameState.Me;

    public static bool HasDeathNote(Player me) => me.CurrentRole?.NoteAvailable switch
    {
        Role.MurderNoteAvailability.Always => true,
        Role.MurderNoteAvailability.WithNecronomicon => me.Tags.IsSet(PlayerTag.Necronomicon),
        _ => false,
    };

    public void ToggleLastWill() => Toggle(ref myLastWill, me => new LastWillController(me, readOnly: false) { Chat = chat });

    public void ToggleNotepad() => Toggle(ref notepad, _ => new NotepadController(notepad?.Text ?? "") { Chat = chat });

    public void ToggleDeathNote() => Toggle(ref myDeathNote, NewDeathNote);

    public void ShowLastWill(Player dead) =>
        Show(ref foundLastWill, dead, () => new LastWillController(dead, readOnly: true) { Chat = chat });

    public void ShowDeathNote(Player dead) => Show(ref foundDeathNote, dead, () => new DeathNoteController(dead) { Chat = chat });

    /// <summary>Saves what is being written.</summary>
    public void PutAllAway() => open.ToList().ForEach(paper => paper.PutAway());

    PaperController? NewDeathNote(Player me)
    {
        if (!HasDeathNote(me) || deathNotes[me.CurrentRole!.NoteType].Build() is not PaperController note) return null;
        note.Chat = chat;
        return note;
    }

    void Toggle(ref PaperController? paper, Func<Player, PaperController?> make)
    {
        if (paper is { IsOpen: true }) paper.PutAway();
        else if (Me is { } me && make(me) is { } fresh) paper = Lay(fresh);
    }

    /// <summary>
    /// Opens a paper that was found on the dead, in place of one that was found on somebody else. If it is open already, it is put away.
    /// </summary>
    void Show(ref (Player Dead, PaperController Paper)? found, Player dead, Func<PaperController> make)
    {
        var isAgain = found is { Paper.IsOpen: true } open && open.Dead == dead;
        found?.Paper.PutAway();
        found = isAgain ? null : (dead, Lay(make()));
    }

    PaperController Lay(PaperController paper)
    {
        open.Add(paper);
        Arrange();
        paper.LayOn(top, paper.Margin.Left);
        paper.OnClosed.Listen(() =>
        {
            open.Remove(paper);
            Arrange();
        });
        return paper;
    }

    /// <summary>Lays several sheets in two columns, because a will is written from the notes, and notes from a found will.</summary>
    void Arrange()
    {
        var (left, right) = DeskPiece.Edges;
        var column = (right - left) / 2;
        var isPhone = Services.ApplicationService.IsMobilePlatform;
        // Beside a wide chat there is room for one.
        var leftOfOne = !isPhone && Services.UserService.Preferences.BigChatEnabled.Value ? LargeHud.BigChatEdge : left;
        if (open is [var only]) only.Place(leftOfOne, Top, isPhone ? 412 : 374, isAlone: true);
        else
            foreach (var (index, paper) in open.Index())
                paper.Place(left + index % 2 * column, Top + (index + 1) / 2 * Step, column, isAlone: false);
    }
}
