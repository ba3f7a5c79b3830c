namespace Hollowmere.Game;

/// <summary>The note that a killer leaves with a victim.</summary>
public sealed class DeathNoteController : PaperController
{
    const int LongestNote = 200;

    /// <summary>The player's own note, to write.</summary>
    public DeathNoteController()
        : base("GUI_DEATH_NOTE_TITLE_OWN", AboutOwn("GUI_DEATH_NOTE_ABOUT_OWN"), Match.Me!.MurderNote, readOnly: false)
    {
        (Input.MaxLength, Input.PlaceholderText) = (LongestNote, l10n("GUI_DEATH_NOTE_HINT"));
        SendToChatButton.IsVisible = false;
    }

    /// <summary>The note that was found on a victim, to read.</summary>
    public DeathNoteController(Player victim)
        : base(victim.DeathNoteType == DeathNoteType.Jailor ? "GUI_JAILOR_NOTE_TITLE" : "GUI_DEATH_NOTE_TITLE",
            l10n("GUI_DEATH_NOTE_ABOUT_FOUND", ("name", Markup.Defuse(victim.Name))),
            victim.DeathNoteType == DeathNoteType.Jailor ? JailorDeathNoteController.Reason(victim.DeathNote) : victim.DeathNote,
            readOnly: true) =>
        SealImage.IsVisible = victim.DeathNoteType == DeathNoteType.Jailor;

    protected override void Save()
    {
        Game.SetMurderNote(Text);
        Chat.Hint("GUI_DEATH_NOTE_SAVED");
    }
}
