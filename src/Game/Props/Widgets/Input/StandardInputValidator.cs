/*
 * Holds a name to the rules set by the switches, in two passes: one for a single character on its
 * way in, one for the whole text once it has changed. Both use the same Forbidden pattern and
 * report through Complain, which marks the field, fills the label if there is one and starts a
 * timer. EndComplaint takes all that back, when the time is up or when the next character is
 * checked.
 */
using System.Text.RegularExpressions;

namespace Hollowmere.Game;

/// <summary>The rules of a field for names: letters, and what else is allowed. The label says for a moment what was wrong.</summary>
public sealed class StandardInputValidator(TextBox input, RichText? validationResultTextDisplay = null) : InputValidator(input)
{
    const string Space = "GUI_INPUT_VALIDATION_SPACE", LeadingSpace = "GUI_INPUT_VALIDATION_LEADING_SPACE";
    const string DoubleSpace = "GUI_INPUT_VALIDATION_DBL_SPACE", Capitals = "GUI_INPUT_VALIDATION_CONSEC_UCASE";
    const string Invalid = "GUI_INPUT_VALIDATION_INVALID_CHARACTER";
    const double ComplaintSeconds = 2;

    /// <summary>
    /// The timer of the complaint now on show; null means there is none to take back.
    /// </summary>
    Routine? complaint;

    /// <summary>The letters of the player's language, not only a to z.</summary>
    public bool UseLocalized { get; init; }
    public bool UpperCaseOnly { get; init; }
    public bool AllowConsecutiveUpperCase { get; init; }
    public bool AllowDigits { get; init; }
    public bool AllowSpaces { get; init; }
    public bool AllowLeadingSpaces { get; init; }
    public bool AllowDoubleSpaces { get; init; }
    public bool AllowDots { get; init; }

    /// <summary>
    /// Under UpperCaseOnly this must be false, or the second of two wanted capitals would be
    /// lowered.
    /// </summary>
    bool LowersCapitals => !UpperCaseOnly && !AllowConsecutiveUpperCase;

    /// <summary>
    /// Matches one character outside the allowed set. The letters land inside the square brackets,
    /// so they must be written as the content of a regex class.
    /// </summary>
    string Forbidden => "[^" + Words.GetValidInputCharacters(!UseLocalized, UpperCaseOnly)
        + (AllowSpaces ? " " : "") + (AllowDigits ? "0-9" : "") + (AllowDots ? "." : "") + "]";

    protected override char HandleOnValidateInput(string text, int pos, char ch)
    {
        EndComplaint();
        // At either end of the text ElementAtOrDefault gives '\0', which counts as neither a space
        // nor a capital.
        char[] neighbours = [text.ElementAtOrDefault(pos - 1), text.ElementAtOrDefault(pos)];
        if (UpperCaseOnly) ch = char.ToUpperInvariant(ch);
        // The first match wins, so a forbidden space gets its own message before Invalid can claim
        // it. Only a capital is mended instead of refused: 'B' put at 1 into "Al" goes in as 'b'.
        var (fault, result) = ch switch
        {
            ' ' when !AllowSpaces => (Space, Refused),
            ' ' when !AllowLeadingSpaces && pos == 0 => (LeadingSpace, Refused),
            ' ' when !AllowDoubleSpaces && neighbours.Contains(' ') => (DoubleSpace, Refused),
            _ when Regex.IsMatch($"{ch}", Forbidden) => (Invalid, Refused),
            _ when LowersCapitals && char.IsUpper(ch) && neighbours.Any(char.IsUpper) => (Capitals, char.ToLowerInvariant(ch)),
            _ => ((string?)null, ch),
        };
        if (fault is not null) Complain([fault]);
        return result;
    }

    protected override void HandleOnValueChanged(string text)
    {
        List<string> faults = [];
        var wanted = UpperCaseOnly ? text.ToUpperInvariant() : text;
        // What is forbidden goes first: taking it out can bring two spaces or two capitals together.
        var clean = Regex.Replace(wanted, Forbidden, "");
        // Looks at wanted, because clean has already lost its forbidden spaces.
        if (!AllowSpaces && wanted.Contains(' ')) faults.Add(Space);
        if (!AllowDoubleSpaces) Mend(Regex.Replace(clean, "  +", " "), DoubleSpace);
        if (!AllowLeadingSpaces) Mend(clean.TrimStart(' '), LeadingSpace);
        // Capitals are taken in pairs from the left, so "ABCD" becomes "AbCd".
        if (LowersCapitals)
            Mend(Regex.Replace(clean, @"\p{Lu}{2}", pair => $"{pair.Value[0]}{char.ToLowerInvariant(pair.Value[1])}"), Capitals);
        if (clean != text) Correct(clean);
        // Compared with wanted, not text: raising "abc" to "ABC" corrects the field without a
        // complaint.
        if (clean != wanted) Complain(faults);

        void Mend(string mended, string fault)
        {
            if (mended != clean) faults.Add(fault);
            clean = mended;
        }
    }

    void Complain(List<string> faults)
    {
        // Stops the earlier timer, which would otherwise cut the new message short.
        EndComplaint();
        Beep();
        Input.Classes.Add("wrong");
        validationResultTextDisplay?.Text = string.Join(' ', faults.Select(Words.GetLocalizedString));
        validationResultTextDisplay?.IsVisible = true;
        complaint = Frames.Clock.After(ComplaintSeconds, EndComplaint);
    }

    void EndComplaint()
    {
        if (complaint is null) return;
        complaint.Stop();
        complaint = null;
        Input.Classes.Remove("wrong");
        validationResultTextDisplay?.IsVisible = false;
    }
}
