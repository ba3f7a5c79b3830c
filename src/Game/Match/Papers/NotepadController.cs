namespace Hollowmere.Game;

/// <summary>The player's own notes. They never leave this machine, so there is nothing to seal: every letter is kept at once.</summary>
public sealed class NotepadController : PaperController
{
    const int LongestNotes = 2000;

    public NotepadController(string notes) : base("GUI_NOTES_TITLE", l10n("GUI_NOTES_ABOUT"), notes, readOnly: false)
    {
        (Input.MaxLength, Input.PlaceholderText) = (LongestNotes, l10n("GUI_NOTES_HINT"));
        (SealButton.IsVisible, CloseButton.Content) = (false, l10n("GUI_PAPER_CLOSE"));
    }

    protected override bool IsChanged => false;
}
