namespace Hollowmere.Stage;

/// <summary>What the player is in the middle of typing. It belongs to the field it began in, and without that field to nobody.</summary>
sealed class Sentence
{
    /// <summary>After this long without a key, a player has looked up and seen where the keyboard is.</summary>
    const double PauseSeconds = 2;

    /// <summary>A paper that goes this soon after a click or a key that is no letter was closed by it.</summary>
    const double ClosingSeconds = 0.6;

    TextBox? field;
    bool spansLines;
    double strayUntil, writtenAt, touchedAt = double.NegativeInfinity;

    /// <summary>The sentence has no field: its letters, its spaces and its Enter go nowhere.</summary>
    public bool IsAstray => Now < strayUntil;

    static double Now => Frames.Clock.Time;

    public bool IsIn(Control control) => field == control;

    /// <param name="target">Null if there is none: then the rest is lost as well, until the player pauses.</param>
    public void GoOnIn(TextBox? target)
    {
        if (target is null) strayUntil = Now + PauseSeconds;
        else (field, spansLines, writtenAt, touchedAt) = (target, target.AcceptsReturn, Now, double.NegativeInfinity);
    }

    /// <summary>
    /// What is typed after a pause answers what one sees by then. Only who has a paper before them may look elsewhere for long and write on,
    /// and others would read it, unless a popup has come.
    /// </summary>
    /// <param name="holder">The field in which a letter would land now.</param>
    public void Follow(Control? holder, bool isPopupInFront)
    {
        if (field is not null && field != holder)
        {
            field = null;
            var goesOn = Now - writtenAt < PauseSeconds || (spansLines && !isPopupInFront);
            if (goesOn && Now - touchedAt > ClosingSeconds) GoOnIn(null);
            else End();
        }
        // Whoever has a paper before them is about to write in it.
        if (field is null && !IsAstray && holder is TextBox { AcceptsReturn: true, IsReadOnly: false } paper) GoOnIn(paper);
    }

    /// <summary>In a paper Enter only begins the next line.</summary>
    public void HandleEnter()
    {
        if (!spansLines || (field is null && !IsAstray)) End();
        else if (IsAstray) GoOnIn(null);
    }

    /// <summary>
    /// The player has clicked, or pressed Escape or a shortcut. That ends the sentence, but not in a paper: one votes, and writes on in the
    /// will.
    /// </summary>
    public void Interrupt()
    {
        if (field is not null && spansLines) touchedAt = Now;
        else End();
    }

    public void End() => (field, spansLines, strayUntil) = (null, false, 0);
}
