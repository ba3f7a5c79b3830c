namespace Hollowmere.Stage;

/// <summary>What the player is in the middle of typing. It belongs to the field it began in, and without that field to nobody.</summary>
sealed class Sentence
{
    /// <summary>After this long without a key, a player has looked up and seen where the keyboard is.</summary>
    const double PauseSeconds = 2;

    /// <summary>A paper that goes this soon after a click was closed by it.</summary>
    const double ClosingSeconds = 0.6;

    TextBox? field;
    bool spansLines;
    double strayUntil, clickedAt = double.NegativeInfinity;

    /// <summary>It has no field: its letters, its blanks and its Enter go nowhere.</summary>
    public bool IsAstray => Now < strayUntil;

    static double Now => Frames.Clock.Time;

    public void GoOnIn(TextBox? target)
    {
        if (target is null) strayUntil = Now + PauseSeconds;
        else (field, spansLines, clickedAt) = (target, target.AcceptsReturn, double.NegativeInfinity);
    }

    public void Follow(Control? holder)
    {
        if (field is null || field == holder) return;
        field = null;
        if (Now - clickedAt > ClosingSeconds) GoOnIn(null);
        else End();
    }

    /// <summary>In a paper Enter only begins the next line.</summary>
    public void HandleEnter()
    {
        if (!spansLines || (field is null && !IsAstray)) End();
        else if (IsAstray) GoOnIn(null);
    }

    /// <summary>One votes, and writes on in the will.</summary>
    public void HandleClick()
    {
        if (field is not null && spansLines) clickedAt = Now;
        else End();
    }

    public void End() => (field, spansLines, strayUntil) = (null, false, 0);
}
